using Nerith.Download;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>The 3D home: the terrace, the heroines of the first party on it, and the header over it.</summary>
public sealed class HomeManager : Component
{
    const string Template = "Main/Home/Home";

    static readonly PerGame<HomeManager?> instance = new(static () => null);
    static readonly PerGame<bool> fromTitle = new(static () => false);

    [Authored] readonly HomeCharacterManager homeCharacterManager = null!;

    public static HomeManager Instance =>
        instance.Value = instance.Value.Alive() ?? ResourceLoader.Load<Scenode>(Template)!.Instantiate().Get<HomeManager>()!;

    public static bool IsInstance => !instance.Value.IsGone();

    /// <summary>The player has come from the title and has not been welcomed yet.</summary>
    public static bool FromTitle { get => fromTitle.Value; set => fromTitle.Value = value; }

    [Authored] public HomeStageManager HomeStageManager { get; } = null!;

    /// <summary>Whether the stage and its heroines are there to be seen.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The stage no longer fits what the player has chosen: the next way home loads the scene anew.</summary>
    public bool IsReservedStageLoad { get; set; }

    /// <summary>A player who has had her first lessons goes to the download first, if anything of the game is missing.</summary>
    public void OnEnter(IReadOnlyDictionary<string, object?> data, Action? onComplete)
    {
        Loading.Instance.Show(LoadingType.Tips);
        LocalUser.Instance.Load(force: true).Subscribe(_ =>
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
            Run(Open(onComplete));
        }).AddTo(this);
    }

    public void OnExit(bool isClear)
    {
        if (!isClear)
            SetActiveBackground(false);
    }

    public void Dispose() => homeCharacterManager.Dispose();

    /// <summary>Shows the terrace through its own camera again.</summary>
    public void SetCameraAsMain() => HomeStageManager.GetMapLocator?.Camera.Node.Tag = Camera.MainTag;

    public void SetActiveBackground(bool active) => HomeStageManager.SetActiveStage(active);

    protected override void OnEnable() => SetActiveBackground(true);

    /// <summary>From now on, pictures and sounds are those that were downloaded.</summary>
    static void FeatureLoadOff() => ResourceLoader.IsFeatureLoad = Auralis.SoundManager.Instance.IsFeatureLoad = false;

    static DownloadSceneArgument DownloadSceneDatas() => new()
    {
        DownloadTags = [eDownloadType.Initialized],
        Mode = DownloadTipsPresenter.CurrentDownloadUIMode,
        OnEnd = Observable.ReturnUnit().Do(static _ => FeatureLoadOff()),
        SceneType = LevelManager.SceneType.Main
    };

    IEnumerator<Wait> Open(Action? onComplete)
    {
        if (WindowManager.Instance.CurrentWindowType != WindowType.Home)
            WindowManager.Instance.ChangeTo(WindowType.Home);
        SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0032_fm_school_sp01_a, SoundUtility.FADE);
        Api.Myhome.ResponseGet? home = null;
        yield return Wait.For(Networking.API.MyHomeGet().Answered(answer => home = answer));
        yield return Wait.For(HomeStageManager.LoadStageAsync());
        if (HomeStageManager.GetMapLocator is { } locator)
            yield return Wait.For(homeCharacterManager.Load(locator));
        // Pixels that the renderer has taken over are among what is given back.
        Warmup.Request();
        yield return Wait.Frame;
        // Reading models leaves more behind than they take, and the loading screen still hides the pause.
        Leftovers.Release();
        Header.Instance.Show();
        Header.Instance.ChangeHeaderMode(HeaderMode.Home);
        Loading.Instance.Hide();
        IsReady = true;
        if (FromTitle)
            HomeStageManager.GetMapLocator?.Places[0].Greet();
        FromTitle = false;
        onComplete?.Invoke();
        if (home is { PlayingBattleCategory: not 0 })
            yield return Wait.For(ConfirmBattleRetry(home));
    }

    static IEnumerator<Wait> ConfirmBattleRetry(Api.Myhome.ResponseGet home)
    {
        ResumeSettings.Instance.IsRetry.Value = 0;
        TouchGuard.Show();
        try
        {
            yield return Wait.Seconds(1);
        }
        finally
        {
            TouchGuard.Hide();
        }
        var retry = new Battle.Retry();
        retry.Init(home);
        yield return Wait.For(retry.ConfirmRetry());
    }
}
