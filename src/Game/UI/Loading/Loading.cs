using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The screens that cover the game while it loads or waits. Each type has its own screens. One call to Hide ends any
/// number of calls to Show with the same type. While a screen is visible, the back key does nothing.
/// </summary>
public sealed partial class Loading : Component
{
    static readonly PerGame<Loading> instance = new(static () => ResourceLoader.Load<Scenode>("Prefabs/UI_view_Loading")!
        .Instantiate(UIManager.Instance.GetLoadFadeTransform().Node).Get<Loading>()!);

    [Authored] readonly LoadingMini mini = null!;
    [Authored] readonly LoadingMovie movie = null!;
    [Authored] readonly LoadingLuxury tips = null!;
    [Authored] readonly LoadingTutorial tutorial = null!;
    [Authored] readonly LoadingCurtainPresenter curtain = null!;

    IDisposable? handle;

    /// <summary>The screens of a forced type, which no call to Hide takes down. Empty while none is forced.</summary>
    IReadOnlyList<LoadingScreen> forced = [];

    public static Loading Instance => instance.Value;

    public static bool IsShown
    {
        get => instance.Exists && Instance.Node.ActiveSelf;
        set
        {
            if (instance.Exists)
                Instance.Node.ActiveSelf = value;
        }
    }

    /// <summary>
    /// Whether the forced tutorials are done. Before, loading screens show no heroines, because the player has not met
    /// them yet.
    /// </summary>
    static bool IsTutorialFinished => GamePlayerPrefs.Instance.HasKey(GamePlayerPrefs.ePlayerPrefsType.FinishTutorial);

    public void Show(LoadingType type)
    {
        Node.ActiveSelf = true;
        switch (type)
        {
            case LoadingType.Tips or LoadingType.Movie or LoadingType.LuxuryTips when !IsTutorialFinished:
                tutorial.Show();
                break;
            case LoadingType.Tips or LoadingType.Movie:
                ShowMovie(chara: true, bg: true);
                break;
            case LoadingType.LuxuryTips:
                ShowMovie(chara: true, bg: true);
                tips.Show();
                break;
            case LoadingType.Connecting:
                ShowSimple(LoadingMini.WordType.Connecting);
                break;
            case LoadingType.Loading:
                ShowSimple(LoadingMini.WordType.Loading);
                break;
            case LoadingType.Fake:
                ShowSimple(LoadingMini.WordType.Fake);
                break;
            case LoadingType.Curtain:
                CloseCurtain().Subscribe();
                break;
        }
        HandleClear();
        handle = BackButtonManager.RegisterBackAction(null);
    }

    /// <summary>
    /// Hides the screens of a type; with None, all except the title card of a scenario. Those of a forced type stay.
    /// </summary>
    public void Hide(LoadingType type = LoadingType.None)
    {
        if (!Node.ActiveSelf)
            return;
        // What has ended under a forced screen must not be there when that goes: nobody hides it a second time.
        foreach (var screen in ScreensOf(type).Except(forced))
            screen.Hide();
        if (forced.Count > 0 || scenario.IsAwaking || mini.IsShown || movie.IsShown || tips.IsShown || tutorial.IsShown)
            return;
        Node.ActiveSelf = false;
        HandleClear();
    }

    /// <summary>Shows a type that stays visible until the result, or that of another such call, is disposed.</summary>
    public IDisposable ForceShow(LoadingType type)
    {
        forced = ScreensOf(type);
        Show(type);
        return Disposable.Create(() =>
        {
            forced = [];
            this.Alive()?.Hide(type);
        });
    }

    /// <summary>Closes the curtain when the result is subscribed to, and signals when it is closed.</summary>
    /// <param name="free">How much it leaves free at the right, for controls that stay in use.</param>
    public Observable<Unit> CloseCurtain(float free = 0)
    {
        curtain.Free = free;
        return MoveCurtain(isClosing: true);
    }

    public Observable<Unit> OpenCurtain() => MoveCurtain(isClosing: false);

    public void HideCurtain() => curtain.Hide();

    public void SetLoadProgress(int current, int total) => movie.SetLoadProgress(current, total);

    /// <summary>Shows the small sign alone. It is only visible while this component's object is active.</summary>
    public NowLoading.Parameters ShowSimple(LoadingMini.WordType word) => mini.Show(word);

    public NowLoading.Parameters ShowMovie(bool chara, bool bg) => movie.Show(chara, bg);

    /// <summary>Lets the back key work again.</summary>
    public void HandleClear()
    {
        handle?.Dispose();
        handle = null;
    }

    protected override void OnDestroy() => HandleClear();

    LoadingScreen[] ScreensOf(LoadingType type) => type switch
    {
        LoadingType.Tips or LoadingType.Movie or LoadingType.LuxuryTips => [tutorial, movie, tips],
        LoadingType.Connecting or LoadingType.Loading or LoadingType.Fake => [mini],
        LoadingType.Curtain => [curtain],
        _ => [tutorial, mini, movie, tips, curtain]
    };

    Observable<Unit> MoveCurtain(bool isClosing)
    {
        Node.ActiveSelf = true;
        return curtain.Open(isClosing);
    }
}

public enum LoadingType { None = -1, Tips, Movie, Connecting, Loading, Scenario, LuxuryTips, Curtain, Fake }
