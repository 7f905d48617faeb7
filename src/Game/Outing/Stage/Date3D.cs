using Nerith.ADV;
using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Date;

/// <summary>
/// The heroine on the stage that the last story has left. This camera frames her for each state: alone in the middle, or aside,
/// where presents need the room.
/// </summary>
public sealed class Date3D : Component, IUpdate
{
    /// <summary>The places of the camera and the heroine (content/Scenario/Positions.txt), on a stage and before a picture.</summary>
    const string DATE_LOCATOR_TYPE = "DATE", BeforePicture = "BG2D";

    const string DATE_POS_TAG = "C1";

    /// <summary>Degrees by which the camera turns to bring her to the left.</summary>
    const float Aside = 9;

    const float TurnSeconds = 0.2f, BackgroundScale = 1.3f, BonesSeconds = 0.7f, GreetingPause = 1;

    /// <summary>The share of the way that her head turns to the player while she takes a present.</summary>
    const float AttentiveShare = 0.85f;

    [Authored] readonly DateShare share = null!;
    [Authored] readonly Camera camera3D = null!;
    [Authored] readonly PostProcessManage postProcess = null!;

    /// <summary>Holds the picture behind her, where a story has left one.</summary>
    [Authored] readonly Quadnode bgCanvas = null!;

    static readonly Vector2 AsideOfPicture = new(-1, 0);

    readonly CameraSettings cameraSettings = new();
    bool isCharacterLoading, isPlaced;
    float sinceGreeting = GreetingPause;

    public bool IsLoading => isCharacterLoading;

    public Camera Camera => camera3D;

    /// <summary>None before she has come.</summary>
    CharaModelInfo? Heroine => share.CharacterModel?.Find(CharacterModelName);

    string CharacterModelName => ScenarioExecutor.CharaModel(share.HeroineId);

    ScenarioLocator Locator => share.ScenarioLocator ?? ScenarioLocator.Instance;

    /// <summary>Whether a story has left anything that can be seen behind the heroine.</summary>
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
        postProcess.UpdateTime(Time.Delta);
        share.CharacterModel?.Update();
        share.MapModel?.Update();
        share.BackGround?.Step();
    }

    /// <summary>Takes heroine, stage and picture over from a story that has ended. Whoever else was there goes.</summary>
    public void RentEventMacroModels(ADVCmds host)
    {
        share.CharacterModel = host.CharacterModel;
        share.MapModel = host.MapModel;
        share.BackGround = host.CommonUI.BG_UI;
        share.ScenarioLocator = host.Locator;
        var (space, place) = (share.RentEventMacroParent, host.StageRoot.Transform);
        (space.Position, space.Rotation) = (place.Position, place.Rotation);
        foreach (var cid in host.CharacterModel.ModelInfo.Keys.Where(cid => cid != CharacterModelName).ToList())
            host.CharacterModel.Delete(cid);
        Heroine?.Top.SetParent(space.Node, keepWorld: true);
        share.BackGround.Node.SetParent(bgCanvas.Node);
        MapModel.SetScenePostProcessVolume(Scenes.Active, cameraSettings);
        isPlaced = false;
    }

    /// <summary>Gives all of it back for the next story, which begins in the dark.</summary>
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

    /// <summary>Gives her an expression.</summary>
    public void SetFacialMotion(eFacialTags tag) => Run(FacialManager.Instance.LoadAnimationClip(share.HeroineId, tag, clip =>
    {
        if (clip is not null)
            Heroine?.SimpleAnimatorController?.SetFace(clip, null);
    }));

    /// <summary>Has her ready to take a present in her own way; none while she is not there.</summary>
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

    /// <summary>Lets her be tapped; none while she is not there.</summary>
    public ModelTouch? AttachModelTouch() => HeroineUtility.AddTouchCollision(Heroine?.Model);

    /// <summary>Whether she has hardly got over the last greeting.</summary>
    public bool IsGreetingWaitTime() => sinceGreeting < GreetingPause;

    public void AnswerGreeting(DateResultRank rank)
    {
        sinceGreeting = 0;
        var answer = rank switch { >= DateResultRank.A => "laugh", DateResultRank.B => "giggle", _ => "wave" };
        Run(share.CharacterModel!.Motion(CharacterModelName, new Acting(answer, rank >= DateResultRank.B ? "Joy" : "Smile")));
    }

    protected override void OnCreate() => cameraSettings.InitCamera(camera3D, postProcess);

    /// <summary>Whether she looks at the player, also out of a bow: her fringe would hide her smile.</summary>
    void LookUp(bool isAttentive)
    {
        if (Heroine?.Model.Get<Figures.LiveFigure>() is not { } figure)
            return;
        figure.IsAttentive = isAttentive;
        figure.LooksAt = camera3D.Transform;
        figure.HeadShare = AttentiveShare;
    }

    /// <summary>What moves her for stories would play its clips over those of another controller.</summary>
    void SetLedByStories(bool isLed)
    {
        Heroine?.SimpleAnimatorController?.Enabled = isLed;
        Heroine?.Animator?.Node.Get<FacialControllerSimple>()?.Enabled = isLed;
    }

    /// <summary>After a story she may stand anywhere, or not be there at all.</summary>
    void SetUp(float turn, Vector2 background)
    {
        if (isPlaced)
        {
            Frame(turn, background, TurnSeconds);
            return;
        }
        isCharacterLoading = true;
        Locator.SetPositionPattern(share.BackGround is { IsShown: true } ? BeforePicture : DATE_LOCATOR_TYPE, () => Run(Place()));

        IEnumerator<Wait> Place()
        {
            var (position, rotation) = Locator.GetPositionAndRotate(DATE_POS_TAG);
            var (cast, cid, calm) = (share.CharacterModel ??= new(), CharacterModelName, new Acting("idle", "Smile"));
            if (Heroine is null)
                yield return Wait.For(cast.Load(cid, share.HeroineId, new(share.RentEventMacroParent, position, rotation, calm)));
            cast.Show(cid, true);
            cast.Move(cid, EasingPattern.Linear, 0, position, rotation);
            yield return Wait.For(cast.Motion(cid, calm with { FadeSec = 0 }));
            Frame(turn, background, seconds: 0);
            isPlaced = true;
            isCharacterLoading = false;
        }
    }

    void Frame(float turn, Vector2 background, float seconds)
    {
        ResetBones();
        var point = Locator.GetDefaultPoint();
        cameraSettings.ZoomCamera(point.FoV, EasingPattern.SineInOut, 0);
        cameraSettings.MoveCamera(point.Translation, Angles.ToRotation(point.EulerAngles + new Vector3(0, turn, 0)),
            EasingPattern.SineInOut, seconds);
        if (share.BackGround is { IsShown: true } picture)
            picture.SetMove(new CameraFixedPoint { BackgroundOffset = background, BackgroundScale = BackgroundScale },
                (int)(seconds * Utility.FramesPerSecond), EasingPattern.SineInOut);
    }

    /// <summary>She looks at the player again, wherever the story has had her look.</summary>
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
