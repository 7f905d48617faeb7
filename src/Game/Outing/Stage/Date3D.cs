using Nerith.ADV;
using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Date;

/// <summary>
/// Shows the heroine on the stage that the last story has left. The camera frames her for each state: in the middle, or
/// to one side where the presents need room.
/// </summary>
public sealed class Date3D : Component, IUpdate
{
    /// <summary>
    /// Patterns of positions for camera and heroine (content/Scenario/Positions.txt), on a 3D stage and before a flat
    /// picture.
    /// </summary>
    const string DATE_LOCATOR_TYPE = "DATE", BeforePicture = "BG2D";

    const string DATE_POS_TAG = "C1";

    /// <summary>Degrees by which the camera turns to show the heroine on the left.</summary>
    const float Aside = 9;

    const float TurnSeconds = 0.2f, BackgroundScale = 1.3f, BonesSeconds = 0.7f, GreetingPause = 1;

    /// <summary>How far the heroine's head turns towards the player while she takes a present, from 0 to 1.</summary>
    const float AttentiveShare = 0.85f;

    [Authored] readonly DateShare share = null!;
    [Authored] readonly Camera camera3D = null!;
    [Authored] readonly PostProcessManage postProcess = null!;

    /// <summary>Parent of the flat background, if the last story has left one.</summary>
    [Authored] readonly Quadnode bgCanvas = null!;

    static readonly Vector2 AsideOfPicture = new(-1, 0);

    readonly CameraSettings cameraSettings = new();

    /// <summary>The last story has left the lens at the distance of whoever was in its picture.</summary>
    readonly FigureFocus focus = new();

    bool isCharacterLoading, isPlaced;
    float sinceGreeting = GreetingPause;

    public bool IsLoading => isCharacterLoading;

    public Camera Camera => camera3D;

    /// <summary>The outing's heroine on the stage; null before she is loaded.</summary>
    CharaModelInfo? Heroine => share.CharacterModel?.Find(CharacterModelName);

    string CharacterModelName => ScenarioExecutor.CharaModel(share.HeroineId);

    ScenarioLocator Locator => share.ScenarioLocator ?? ScenarioLocator.Instance;

    /// <summary>Whether a story has left a visible stage or background.</summary>
    public static bool HasScenery(ADVCmds host) => host.CommonUI.BG_UI.IsShown || host.MapModel.VisibleCast().Count > 0;

    public static string? GreetingRankEffect(DateResultRank rank) => rank switch
    {
        DateResultRank.D => "CMN_0000_Hit_Fire_Lv3",
        DateResultRank.C => "UI_03_General_A00_Card00",
        DateResultRank.B => "UI_03_General_A03_Card03",
        DateResultRank.A => "UI_03_General_A02_Card02",
        DateResultRank.S => "UI_03_General_A01_Card01",
        _ => null
    };

    public void Update()
    {
        sinceGreeting += Time.Delta;
        cameraSettings.Update(postProcess);
        if (share.CharacterModel is { } cast)
            focus.Update(camera3D, postProcess, cast);
        postProcess.UpdateTime(Time.Delta);
        share.CharacterModel?.Update();
        share.MapModel?.Update();
        share.BackGround?.Step();
    }

    /// <summary>
    /// Takes over the heroine, the stage and the background of a story that has ended. All other characters are removed.
    /// </summary>
    public void RentEventMacroModels(ADVCmds host)
    {
        share.CharacterModel = host.CharacterModel;
        share.MapModel = host.MapModel;
        share.BackGround = host.CommonUI.BG_UI;
        share.ScenarioLocator = host.Locator;
        var space = share.RentEventMacroParent;
        space.Position = host.StageRoot.Transform.Position;
        space.Rotation = host.StageRoot.Transform.Rotation;
        foreach (var cid in host.CharacterModel.ModelInfo.Keys.Where(cid => cid != CharacterModelName).ToList())
            host.CharacterModel.Delete(cid);
        Heroine?.Top.SetParent(space.Node, keepWorld: true);
        share.BackGround.Node.SetParent(bgCanvas.Node);
        MapModel.SetScenePostProcessVolume(Scenes.Active, cameraSettings);
        // The place is seen before the heroine is framed.
        if (host.CameraSettings is { Transform: { } seen, CurrentCamera.FieldOfView: var lens })
        {
            cameraSettings.MoveCamera(seen.LocalPosition, seen.LocalRotation, EasingPattern.Linear, 0);
            cameraSettings.ZoomCamera(lens, EasingPattern.Linear, 0);
        }
        focus.IsOn = true;
        isPlaced = false;
    }

    /// <summary>
    /// Returns the heroine, the stage and the background to the scenario scene for the next story, which starts behind a
    /// black screen.
    /// </summary>
    public void ReturnEventMacroModels()
    {
        if (share is not { ADVSceneManager: { } stories, CharacterModel: { } cast, MapModel: { } stages })
            return;
        Heroine?.Top.SetParent(ADVCmds.Reference!.StageRoot, keepWorld: true);
        share.BackGround?.Node.SetParent(ADVScenarioCommonUI.Reference!.GetCanvas(CanvasType.BG).Node);
        stories.ReturnFromDateScene(cast, stages);
        share.CharacterModel = null;
        share.MapModel = null;
        share.BackGround = null;
    }

    public void SetUpDateTop() => SetUp(turn: 0, Vector2.Zero);

    public void SetUpGreeting() => SetUpDateTop();

    public void SetUpDatePresent() => SetUp(Aside, AsideOfPicture);

    public void SetUpResultState() => SetUp(Aside, AsideOfPicture);

    /// <summary>Changes the heroine's expression.</summary>
    public void SetFacialMotion(eFacialTags tag) => Run(FacialManager.Instance.LoadAnimationClip(share.HeroineId, tag, clip =>
    {
        if (clip is not null)
            Heroine?.SimpleAnimatorController?.SetFace(clip, null);
    }));

    /// <summary>Switches the heroine to her own reactions to presents. Emits null if she is not on the stage.</summary>
    public Observable<PresentReactionAnimatorController?> PresentReaction() => Heroine?.Animator is not { } animator
        ? Observable.Return<PresentReactionAnimatorController?>(null)
        : DateDataUtility.LoadPresentReactionController(share.HeroineId).Select(controller =>
        {
            SetLedByStories(false);
            LookUp(true);
            animator.Controller = controller;
            return (PresentReactionAnimatorController?)animator.Node.GetOrAdd<PresentReactionAnimatorController>();
        });

    public void ReturnEventMacroAnimator()
    {
        if (Heroine is not { Animator: { } animator, SimpleAnimatorController: { } motion })
            return;
        animator.Node.Get<PresentReactionAnimatorController>()?.DestroyNow();
        animator.Controller = motion.AnimatorOverride;
        SetLedByStories(true);
        LookUp(false);
        motion.PlayBase(0);
    }

    /// <summary>Makes the heroine react to taps; null if she is not on the stage.</summary>
    public ModelTouch? AttachModelTouch() => HeroineUtility.AddTouchCollision(Heroine?.Model);

    /// <summary>Whether the last greeting was so recent that the next has to wait.</summary>
    public bool IsGreetingWaitTime() => sinceGreeting < GreetingPause;

    public void AnswerGreeting(DateResultRank rank)
    {
        sinceGreeting = 0;
        var answer = rank switch { >= DateResultRank.A => "laugh", DateResultRank.B => "giggle", _ => "wave" };
        Run(share.CharacterModel!.Motion(CharacterModelName, new Acting(answer, rank >= DateResultRank.B ? "Joy" : "Smile")));
    }

    protected override void OnCreate() => cameraSettings.InitCamera(camera3D, postProcess);

    /// <summary>
    /// Makes the heroine look at the player, even while she bows: otherwise her fringe would hide her smile.
    /// </summary>
    void LookUp(bool isAttentive)
    {
        if (Heroine?.Model.Get<Figures.LiveFigure>() is not { } figure)
            return;
        figure.IsAttentive = isAttentive;
        figure.LooksAt = camera3D.Transform;
        figure.HeadShare = AttentiveShare;
    }

    /// <summary>
    /// Switches the controllers that animate her in stories. They must be off while another animator controller is in
    /// use.
    /// </summary>
    void SetLedByStories(bool isLed)
    {
        Heroine?.SimpleAnimatorController?.Enabled = isLed;
        Heroine?.Animator?.Node.Get<FacialControllerSimple>()?.Enabled = isLed;
    }

    /// <summary>
    /// Frames the heroine. After a story, when she may stand anywhere or be missing, she is first loaded and put in her
    /// place.
    /// </summary>
    void SetUp(float turn, Vector2 background)
    {
        if (isPlaced)
        {
            Frame(turn, background, TurnSeconds);
            return;
        }
        // The end of a story has asked for the same as the state after it.
        if (isCharacterLoading)
            return;
        isCharacterLoading = true;
        Locator.SetPositionPattern(share.BackGround is { IsShown: true } ? BeforePicture : DATE_LOCATOR_TYPE,
            () => Run(Place()));

        IEnumerator<Wait> Place()
        {
            var (position, rotation) = Locator.GetPositionAndRotate(DATE_POS_TAG);
            var entrance = new Entrance(share.RentEventMacroParent, position, rotation, new Acting("idle", "Smile"));
            var cast = share.CharacterModel ??= new();
            var cid = CharacterModelName;

            if (Heroine is null)
                yield return Wait.For(cast.Load(cid, share.HeroineId, entrance));
            cast.Show(cid, true);
            cast.Move(cid, EasingPattern.Linear, 0, position, rotation);
            Frame(turn, background, seconds: 0);
            yield return Wait.For(cast.Motion(cid, entrance.Acting with { FadeSec = 0 }));
            isPlaced = true;
            isCharacterLoading = false;
        }
    }

    void Frame(float turn, Vector2 background, float seconds)
    {
        ResetBones();
        var point = Locator.GetDefaultPoint();
        cameraSettings.ZoomCamera(point.FoV, EasingPattern.SineInOut, 0);
        var rotation = Angles.ToRotation(point.EulerAngles + new Vector3(0, turn, 0));
        share.MapModel?.LightFor(rotation);
        cameraSettings.MoveCamera(point.Translation, rotation, EasingPattern.SineInOut, seconds);
        if (share.BackGround is { IsShown: true } picture)
            picture.SetMove(new CameraFixedPoint { BackgroundOffset = background, BackgroundScale = BackgroundScale },
                (int)(seconds * Utility.FramesPerSecond), EasingPattern.SineInOut);
    }

    /// <summary>Turns eyes, head, neck and spine back to the front.</summary>
    void ResetBones()
    {
        if (share.CharacterModel is not { } cast)
            return;
        cast.EyeLine(CharacterModelName, "", EasingPattern.SineInOut, BonesSeconds);
        cast.Neck(CharacterModelName, EasingPattern.SineInOut, BonesSeconds, Vector3.Zero);
        cast.Head(CharacterModelName, EasingPattern.SineInOut, BonesSeconds, Vector3.Zero);
        cast.Spine(CharacterModelName, EasingPattern.SineInOut, BonesSeconds, Vector3.Zero);
    }
}
