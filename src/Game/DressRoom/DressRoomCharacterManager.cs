using Nerith.Figures;
using Nerith.Home;
using Nerith.UI;

namespace Nerith.DressRoom;

/// <summary>Brings a costume onto the turntable, and has the heroine answer each change with a pose and a word.</summary>
public sealed class DressRoomCharacterManager : Component
{
    const string MotionPath = "Assets/AssetBundle/Graphics/Animations/";
    const string ControllerPath = MotionPath + "PCs/DressRoom/PC_{0:D2}_DressRoomOverrideController.overrideController";

    /// <summary>The controller's clips that a costume may replace by its own pose and face.</summary>
    const string BaseMotionClipName = "PCF_00030", BaseFacialClipName = "PCF_00130";

    const float ReactionSeconds = 0.5f, LingerSeconds = 1, UsualNeckHeight = 1.2f;

    /// <summary>
    /// Reactions are drawn from the lower number up to one of the others, without that. The last reaction is only for
    /// costumes with lines of their own.
    /// </summary>
    [Authored] readonly int randomLower = 1, randomNoUnique = 3, randomExistUnique = 4;

    Routine? reaction, textBox;

    [Authored] public CharacterController CharacterController { get; } = null!;

    /// <summary>The screen whose text box shows what the heroine says.</summary>
    public DressRoomSelectView? View { get => field.Alive(); set; }

    /// <summary>Whether the heroine reacts to the next costume. She does not react to the one in which she comes in.</summary>
    public bool CharaChanged { get; set; }

    /// <summary>Loads a costume. Ends when the heroine stands there in it, or when it cannot be loaded.</summary>
    public IEnumerator<Wait> LoadStart(int characterId)
    {
        DestroyCharacter();
        CharacterController.CharacterId = characterId;
        yield return Wait.For(CharacterController.Change(characterId));
        if (CharacterController.Animator is { } animator)
            yield return Wait.For(CreateFacialController(animator, MasterData.GetMCharacter(characterId)!));
    }

    /// <summary>Has the heroine react to the costume that is about to be seen.</summary>
    public void SetCharacter()
    {
        if (CharaChanged)
            reaction = Run(SetReaction());
        CharaChanged = true;
    }

    public float GetNeckPosition() =>
        CharacterController.Figure?.Node.FindBelow("SK_Neck")?.Transform.Position.Y ?? UsualNeckHeight;

    /// <summary>Shows a line in place of the one before, and moves the heroine's lips to it.</summary>
    public void ShowTextBoxAction(MDressroomVoice line)
    {
        CharacterController.SetLipSyncText(line.Text);
        textBox?.Stop();
        textBox = Run(ShowTextBox(line));
    }

    void DestroyCharacter()
    {
        reaction?.Stop();
        textBox?.Stop();
        View?.HideTextBox();
        CharacterController.Clear();
    }

    IEnumerator<Wait> CreateFacialController(Animator animator, MCharacter costume)
    {
        AnimatorController? states = null;
        var address = string.Format(ControllerPath, costume.HeroineId);
        yield return Load<AnimatorController>(address, loaded => states = loaded.Override());
        if (states is null)
            yield break;
        states[BaseMotionClipName] = CharacterController.Figure!.IdleClip(IdlePlace.DressRoom);
        if (costume is { DressroomMotion.Length: > 0, DressroomFacialId: not 0 })
        {
            yield return Load<AnimationClip>(MotionPath + costume.DressroomMotion, clip => states[BaseMotionClipName] = clip);
            yield return Wait.For(FacialManager.Instance.LoadAnimationClip(costume.HeroineId,
                (FacialDefine.eFacialTags)costume.DressroomFacialId, clip => states[BaseFacialClipName] = clip));
        }
        CharacterController.ChangeAnimator(states);
        CharacterController.CreateFacialController();
        CharacterController.LoadVoice();
        animator.SetInt("CharacterId", costume.Id);
        animator.SetInt("HeroineId", costume.HeroineId);

        // What is loaded for a model is given back with it.
        Wait Load<T>(string address, Action<T> take) where T : class =>
            Wait.For(ResourceLoader.LoadFor<T>(animator, address).Do(onNext: take));
    }

    IEnumerator<Wait> SetReaction()
    {
        yield return Wait.Seconds(ReactionSeconds);
        var hasOwnWords = MasterData.GetMDressroomVoiceAll().Any(line => line.Param == CharacterController.CharacterId);
        var chosen = Chance.Game.Range(randomLower, hasOwnWords ? randomExistUnique : randomNoUnique);
        CharacterController.Animator?.SetInt("Reaction", chosen);
    }

    IEnumerator<Wait> ShowTextBox(MDressroomVoice line)
    {
        var read = Time.Now + SoundUtility.ReadingSeconds(line.Text);
        View?.ShowTextBox(line.Name, line.Text);
        yield return Wait.For(SoundUtility.UntilVoiceEnds());
        yield return Wait.Seconds(Math.Max(read - Time.Now, 0) + LingerSeconds);
        View?.HideTextBox();
    }
}
