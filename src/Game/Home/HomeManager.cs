using Nerith.Api.Myhome;
using Nerith.Download;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// Drives the home. At every arrival it reloads the player's record, asks the server for the home's news, opens the top
/// screen, and runs <see cref="HomeSequences"/>.
/// </summary>
public sealed partial class HomeManager : Component, ILateUpdate
{
    internal const string Template = "Main/Home/Home";

    static readonly PerGame<HomeManager?> instance = new(static () => null);
    static readonly PerGame<bool> fromTitle = new(static () => false);

    [Authored] readonly RuleTransitionController ruleTransitionController = null!;
    [Authored] readonly HomeUIManager homeUIManager = null!;

    Routine? sequence;

    public static HomeManager Instance
    {
        get
        {
            if (instance.Value.IsGone())
                instance.Value = ResourceLoader.Load<Scenode>(Template)!.Instantiate().Get<HomeManager>()!;
            return instance.Value!;
        }
    }

    public static bool IsInstance => !instance.Value.IsGone();

    /// <summary>The player has come from the title, and has not read the server's warning yet.</summary>
    public static bool FromTitle { get => fromTitle.Value; set => fromTitle.Value = value; }

    [Authored] public HomeStageManager HomeStageManager { get; } = null!;

    [Authored] public HomeCameraManager HomeCameraManager { get; } = null!;

    [Authored] public HomeCharacterManager HomeCharacterManager { get; } = null!;

    /// <summary>The home's own camera, which is on only while it shows something other than the stage.</summary>
    [Authored] public Camera HomeCamera { get; } = null!;

    /// <summary>Whether all that follows an arrival has been shown.</summary>
    public bool IsReady => sequence is { IsDone: true };

    /// <summary>The stage no longer fits what the player has chosen: the next way home loads the scene anew.</summary>
    public bool IsReservedStageLoad { get; set; }

    /// <summary>Forgets the manager without destroying it.</summary>
    public static void KillInstance() => instance.Value = null;

    /// <summary>Registers this manager as the instance.</summary>
    public void OnAwake() => instance.Value = this;

    public void OnEnter(IReadOnlyDictionary<string, object?> data)
    {
        Loading.Instance.Show(LoadingType.Tips);
        LocalUser.Instance.Load(force: true).Subscribe(_ => OnUserDataLoaded(data)).AddTo(this);
    }

    public void OnExit(bool isClear)
    {
        if (!isClear)
            SetActiveBackground(false);
    }

    public void Dispose() => HomeCharacterManager.Dispose();

    public void SetActiveBackground(bool active) => HomeStageManager.SetActiveStage(active);

    public void LateUpdate()
    {
        KeepHomeCameraStacked();
        FocusLens();
    }

    protected override void OnEnable() => SetActiveBackground(true);

    // A screen that covers the world switches its window off, but the stage is a scene of its own.
    protected override void OnDisable() => SetActiveBackground(false);

    protected override void OnDestroy()
    {
        sequence?.Stop();
        HomePrefetch.Instance.End();
        if (Header.IsInstance)
            Header.Instance.ClearCharacterRingEvent();
    }

    /// <summary>From now on, pictures and sounds are those that were downloaded.</summary>
    static void FeatureLoadOff() => ResourceLoader.IsFeatureLoad = Auralis.SoundManager.Instance.IsFeatureLoad = false;

    static DownloadSceneArgument DownloadSceneDatas() => new()
    {
        DownloadTags = [eDownloadType.Initialized],
        Mode = DownloadTipsPresenter.CurrentDownloadUIMode,
        OnEnd = Observable.ReturnUnit().Do(static _ => FeatureLoadOff()),
        SceneType = LevelManager.SceneType.Main
    };

    static void Merge(ResponseGet home)
    {
        var user = LocalUser.Instance;
        user.Merge(home);
        if (home.LoginBonusList.Count > 0)
            user.RegistryLoginBonus(home.LoginBonusList);
        user.UpdateEventList(home.EventList);
        user.Enqueue(home.EventList.Select(MasterData.GetMEvent).OfType<MEvent>());
        user.UpdateHomeBadge(home.ReceiveBeginnerMissionCount, home.ReceiveMissionCount, home.IsUpdateGacha,
            home.ReceivePresentCount);
        user.UpdateLimitedMissionBadge(home.ReceiveLimitedMissionCount);
        user.UpdateHomeMember(home.HomeMember);
        if (home.TrainingData is { } lessons)
            user.UpdateTrainingData(lessons, home.LastEnergyUpdateAt);
    }

    /// <summary>
    /// Begins an arrival. A player who has finished the forced tutorials goes to the download first, if parts of the game
    /// are missing.
    /// </summary>
    void OnUserDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        if (Tutorial.Utility.IsFinishForceTutorial())
        {
            if (!AssetBundleDownloadManager.Instance.IsDownloaded(eDownloadType.Initialized))
            {
                DownloadSceneDatas().Enter();
                return;
            }
            FeatureLoadOff();
        }
        HomePrefetch.Instance.Begin();
        if (WindowManager.Instance.CurrentWindowType != WindowType.Home)
            WindowManager.Instance.ChangeTo(WindowType.Home);
        HomeTopPresenter.PlayMusic();
        Networking.API.MyHomeGet()
            .SelectMany(static request => MasterData.CatchUp(request.Response.EventList).Select(_ => request.Response))
            .Subscribe(home => MyHomeGetResponse(home, data)).AddTo(this);
    }

    void MyHomeGetResponse(ResponseGet home, IReadOnlyDictionary<string, object?> data)
    {
        // Before the home's own counts are merged, which contain these missions.
        Achievement.Instance.AddMission(home.MissionList);
        Merge(home);
        restorationView = data.HasSubView() ? data : null;
        if (IsFirstArrival)
        {
            PyrelleUtilities.Login();
            ZephrinMeasurement.TrackEvent_Login();
        }
        homeUIManager.OnAwake(home);
        // Not on the component: a screen that covers the home switches it off.
        sequence?.Stop();
        sequence = Routine.Start(HomeSequences(home));
    }

    /// <summary>The home's camera is the main one where there is no other, else it draws over that one's picture.</summary>
    void KeepHomeCameraStacked()
    {
        if (!HomeCamera.IsActive)
            return;
        var main = Camera.Main ?? HomeCamera;
        HomeCamera.IsOverlay = main != HomeCamera;
        if (!HomeCamera.IsOverlay)
            HomeCamera.Node.Tag = Camera.MainTag;
        else if (!main.Stack.Contains(HomeCamera))
            main.Stack.Add(HomeCamera);
    }
}
