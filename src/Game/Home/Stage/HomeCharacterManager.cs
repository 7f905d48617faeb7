using Nerith.Figures;
using Nerith.UI;
using static Nerith.General.GameDefine;

namespace Nerith.Home;

/// <summary>Brings the heroines to their places on the stage, and controls their animators.</summary>
public sealed partial class HomeCharacterManager : Component, IUpdate
{
    const string INTERACT_ANIMATOR_NAME = "InteractMode", POSITION_ANIMATOR_NAME = "IsEvenPosition",
        REACTION_ANIMATOR_NAME = "Reaction";

    /// <summary>The reaction in which a heroine waves and greets.</summary>
    const string Greeting = "1";

    /// <summary>One for each place of the locator, also for an empty one.</summary>
    readonly List<CharacterController> listCharacterController = [];

    MapLocator? mapLocator { get => field.Alive(); set; }

    /// <summary>Whether the first party stands on the stage, and not the members that the player has chosen for it.</summary>
    public static bool AppliesFormation
    {
        get => Preferences.Game.GetInt(KEY_HOME_MEMBER_APPLY_FORMATION, 1) != 0;
        set => GamePlayerPrefs.Instance.SetInt(KEY_HOME_MEMBER_APPLY_FORMATION, value ? 1 : 0);
    }

    /// <summary>The player's own characters, place by place; an id below 1 leaves its place empty.</summary>
    /// <remarks>
    /// A party wears what the dress room has given it; members who were chosen for the home are shown as chosen.
    /// </remarks>
    public static List<int> UserPlacementList => AppliesFormation
        ? Dress([.. LocalUser.Instance.GetDeckCharactersByNumber(1).Select(static row => row.CharacterId)])
        : [.. LocalUser.Instance.HomeMemberCharacterList];

    /// <summary>
    /// Decides who stands at which place: the player's own characters where the first view shows them, and at the others
    /// guests whom the stage names. A guest whose heroine is among the player's own is replaced by another character whom
    /// the stage names.
    /// </summary>
    public static List<int> Cast(IReadOnlyList<int> own, IReadOnlyList<int> authored)
    {
        // The places are a ring. The first view shows the first three and, on the other side, the last.
        var taken = own.Take(authored.Count).Index()
            .ToDictionary(member => member.Index == 3 ? authored.Count - 1 : member.Index, static member => member.Item);
        var present = own.Select(HeroineOf).ToHashSet();
        var guests = authored.Where((_, index) => !taken.ContainsKey(index)).ToList();
        var spare = new Queue<int>(authored.Except(guests).Where(IsAbsent));
        return [.. authored.Select((id, index) => taken.TryGetValue(index, out var member) ? member : GuestFor(id))];

        bool IsAbsent(int characterId) => !present.Contains(HeroineOf(characterId));

        int GuestFor(int characterId)
        {
            if (IsAbsent(characterId))
                return characterId;
            return spare.TryDequeue(out var other) ? other : 0;
        }
    }

    /// <summary>Where the necks are of all heroines who stand on the stage now.</summary>
    public IEnumerable<Vector3> Necks =>
        from controller in Taken
        where controller.Node.ActiveInHierarchy
        let neck = controller.Figure?.Properties?.SK_Neck.Transform
        where neck is not null
        select neck.Position;

    public static string ControllerAddressOf(int heroineId) => AssetPath.ToAssetBundlePath(
        $"Graphics/Animations/PCs/Home/PC_{heroineId:D2}/PC_{heroineId:D2}_HomeController.controller");

    public CharacterController? Get(int charaID) =>
        listCharacterController.Find(controller => controller.CharacterId == charaID);

    /// <summary>
    /// Ends when all models stand at their places. <paramref name="onZoom"/> is called with every character who is focused.
    /// </summary>
    public Observable<Unit> LoadStart(MapLocator locator, Action<int>? onZoom)
    {
        mapLocator = locator;
        this.onZoom = onZoom;
        focusedCharaId = Nobody;
        handle?.Dispose();
        listCharacterController.Clear();
        var entries = locator.ListCharacterData;
        var guests = entries.ConvertAll(static entry => HeroineUtility.Dressed(entry.CharacterId));
        foreach (var (entry, id) in entries.Zip(Cast(UserPlacementList, guests)))
        {
            var controller = entry.CharacterPosParent.GetOrAdd<CharacterController>();
            entry.CharacterId = controller.CharacterId = HeroineOf(id) > 0 ? id : 0;
            entry.Collider?.Enabled = entry.CharacterId > 0;
            controller.SetOnClick(() => ZoomIn(controller));
            controller.SetOnClickZoom(_ => React(controller.Animator));
            listCharacterController.Add(controller);
        }
        return Taken.Select(static controller => controller.Change(controller.CharacterId)).Merge();
    }

    /// <summary>Gives every heroine her controller, with what she does at her place.</summary>
    public IEnumerator<Wait> LoadHomeAnimator()
    {
        yield return Wait.For(Taken.Where(static controller => controller.Figure is not null).Select(LoadController).Merge());
    }

    public void InitAnimatorController()
    {
        foreach (var (i, controller) in listCharacterController.Index())
            controller.Animator?.SetBool(POSITION_ANIMATOR_NAME, i % 2 == 0);
        ActivateCharacters(isInit: true, Nobody);
    }

    /// <summary>
    /// Switches off heroines whom the camera does not see. Before this, all are drawn once behind the loading screen.
    /// </summary>
    public void BeginCulling()
    {
        foreach (var controller in Taken)
            controller.Node.GetOrAdd<FigureCulling>();
    }

    public Observable<Unit> UnloadVoice() => Taken.Select(static controller => controller.UnloadVoice()).ToList().Merge();

    /// <summary>Shows all at their pastimes, or one alone, who turns to the player.</summary>
    public void ActivateCharacters(bool isInit, int charaId)
    {
        foreach (var controller in Taken)
        {
            var isAlone = !isInit && controller.CharacterId == charaId;
            controller.StopLipSync();
            controller.Node.ActiveSelf = isInit || isAlone;
            controller.Animator?.SetBool(INTERACT_ANIMATOR_NAME, isAlone);
            controller.Animator?.SetTrigger(MapLocator.DEFAULT_ANIMATOR_NAME);
            controller.Figure?.IsAttentive = isAlone || controller.Node.Above<Pastime>() is not { IsAbsorbing: true };
        }
    }

    public void SetVisible() => listCharacterController.ForEach(static controller => controller.Node.ActiveSelf = true);

    /// <summary>Ends all close-ups.</summary>
    public void HomeCamera()
    {
        mapLocator?.HomeCamera();
        SetZoom(focusedCharaId, isCloseUp: false);
    }

    public void ZoomCamera(int charaID)
    {
        mapLocator?.ZoomCamera(charaID);
        SetZoom(charaID, isCloseUp: true);
    }

    public void SetOnClickZoomUI(int charaID, Action<int> action) => Get(charaID)?.SetOnClickZoomUI(action);

    /// <summary>Loads a character's model again after a change of costume. She keeps her animator controller.</summary>
    public Observable<Unit> ChangeDress(int charaID)
    {
        if (Get(charaID) is not { } controller)
            return Observable.ReturnUnit();
        var figure = controller.Figure;
        var led = controller.Animator?.Controller;
        return controller.Change(charaID).Where(_ => controller.Figure != figure).Do(_ =>
        {
            mapLocator?.OnAwake();
            Lead(controller, led);
        }).DefaultIfEmpty();
    }

    public void acceptMotion(int charaId)
    {
        if (MasterData.GetMCharacterTouchActionView(charaId) is { } row)
            Get(charaId)?.Animator?.SetTrigger($"{row.MotionTriggerNo}");
    }

    /// <summary>The heroine at the first place welcomes the player.</summary>
    public void Greet()
    {
        if (!HomeManager.Instance.IsIllustMode)
            listCharacterController.FirstOrDefault()?.Animator?.SetTrigger(Greeting);
    }

    public void Update()
    {
        if (mapLocator is null || HomeManager.Instance.IsIllustMode)
            return;
        foreach (var controller in listCharacterController)
            if (controller.Animator is { } animator)
                CountDown(animator);
        ReadPointer(Input.Primary);
    }

    IEnumerable<CharacterController> Taken =>
        listCharacterController.Where(static controller => controller.Alive()?.CharacterId > 0);

    static int HeroineOf(int characterId) => MasterData.GetMCharacter(characterId)?.HeroineId ?? 0;

    /// <summary>Two characters of one heroine keep their own clothes: places are told apart by their characters.</summary>
    static List<int> Dress(List<int> party) => party.ConvertAll(id =>
        party.Count(other => HeroineOf(other) == HeroineOf(id)) == 1 ? HeroineUtility.Dressed(id) : id);

    static Observable<AnimatorController> LoadController(CharacterController controller) =>
        ResourceLoader.LoadFor<AnimatorController>(controller, ControllerAddressOf(HeroineOf(controller.CharacterId)))
            .Do(loaded => Lead(controller, loaded));

    static void Lead(CharacterController controller, AnimatorController? states)
    {
        if (controller.Figure is not { } figure || states is null)
            return;
        controller.ChangeAnimator(states.Override());
        controller.Node.Above<Pastime>()?.Begin(figure);
        controller.CreateFacialController();
    }

    static void CountDown(Animator animator)
    {
        if (animator.GetBool("BlinkAction"))
            animator.SetInt("Blink", Math.Max(animator.GetInt("Blink") - 1, 0));
        animator.SetInt("IdleWait", animator.GetInt("IdleWait") - 1);
    }

    static void React(Animator? animator)
    {
        if (animator is not null && !animator.GetBool("IsAction"))
            animator.SetTrigger($"{animator.GetInt(REACTION_ANIMATOR_NAME)}");
    }

    /// <summary>In a close-up a heroine's look follows the locator's target, which lags behind the camera.</summary>
    void SetZoom(int charaID, bool isCloseUp)
    {
        foreach (var controller in Taken)
        {
            var isZoom = controller.CharacterId == charaID;
            controller.SetZoom(isZoom);
            controller.Figure?.LooksAt = isZoom && isCloseUp ? controller.Figure.Properties?.LookAtTarget : null;
        }
    }
}
