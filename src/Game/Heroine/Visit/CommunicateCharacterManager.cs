using Nerith.Home;
using Nerith.Motion;

namespace Nerith.UI;

/// <summary>Brings the heroine to the first place of the stage, and gives her the animator controller for visits.</summary>
public sealed class CommunicateCharacterManager : Component
{
    const string COMMUNICATE_CONTROLLER_PATH = "Assets/AssetBundle/Graphics/Animations/PCs/Communicate/PC_{0:000}.controller";

    /// <summary>The height of a heroine's eyes, as a share of her own.</summary>
    const float FaceShare = 0.9f;

    readonly AssetScope animatorControllers = new();
    readonly Subject<string> words = new();

    CommunicateCharacterController? place { get => field.Alive(); set; }

    /// <summary>Each line that the heroine says.</summary>
    public Observable<string> Words => words;

    public CommunicateCharacterController? Get(int characterId) => place?.CharacterId == characterId ? place : null;

    /// <summary>Loads a heroine to the first place of a stage, and ends when she stands there.</summary>
    public IEnumerator<Wait> LoadStart(int heroineId, MapLocator locator)
    {
        var entry = locator.ListCharacterData[0];
        entry.Collder?.Enabled = false;
        place = entry.CharacterPosParent.GetOrAdd<CommunicateCharacterController>();
        place.CharacterId = heroineId;
        place.Controller = entry.CharacterPosParent.GetOrAdd<CommunicateAnimatorController>();
        place.Controller.HeroineID = heroineId;
        place.Controller.Spoken = words.OnNext;
        yield return Wait.For(place.Change(heroineId));
        if (place?.Figure is not { } figure)
            yield break;
        place.LoadVoice();
        place.Controller.SetAnimator(figure.Animator);
        // However tall the heroine is, her face is in the same place of the picture.
        entry.Up?.Parent?.LocalPosition = new(0, figure.Height * FaceShare, 0);
        locator.OnAwake();
    }

    /// <summary>Loads the heroine's animator controller, and ends when she has it.</summary>
    public IEnumerator<Wait> LoadAnimator(int heroineId)
    {
        yield return Wait.For(animatorControllers.Load<AnimatorController>(string.Format(COMMUNICATE_CONTROLLER_PATH, heroineId))
            .Do(loaded => place?.Controller?.SetAnimatorController(loaded)));
    }

    public Observable<Unit> UnloadVoice() => place?.UnloadVoice() ?? Observable.ReturnUnit();

    protected override void OnDestroy()
    {
        animatorControllers.Dispose();
        place?.Clear();
    }
}
