using Nerith.Auralis;
using Nerith.Download;
using Nerith.Effect;
using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Title;

/// <summary>
/// The title screen. A tap leads through everything that is needed before the game can begin: versions, terms, quality,
/// login and download. If a step fails, it tells the player and leads back to the title.
/// </summary>
public sealed partial class TitlePresenter : Component, ISceneInitializedHandler
{
    const string LogoEffect = "UI_01_Title00_Logo";

    /// <summary>
    /// The highest number of seconds since the title has opened that is sent with the store platform's login: two
    /// hours.
    /// </summary>
    const int MostSeconds = 7200;

    [Authored] readonly Button btnTapStart = null!;
    [Authored] readonly Toggle toggleMenu = null!;
    [Authored] readonly Text textUserCode = null!, txtVersion = null!;
    [Authored] readonly Scenode touchGuard = null!, titleView = null!, btnUserDelete = null!, cacheClear = null!, entries = null!;
    [Authored] readonly Canvas canvas = null!;
    [Authored] readonly TitleCallList titleCallList = null!;
    [Authored] readonly Transform titleEffectPosition = null!;
    [Authored] readonly Vector3 titleEffectScale = Vector3.One;

    IDisposable? handle;
    double shownAt;

    /// <summary>Whether a heroine's call of the game's name is about to play or playing.</summary>
    public bool IsPlayingTitleCall { get; private set; }

    public EffectManager EffectManager => field ??= EffectManager.CreateInstance(UIManager.Instance.UICamera);

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    public void OnInitialized()
    {
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        UIManager.Instance.SetUiCamera(canvas);
        ResourceLoader.IsFeatureLoad = InAppResourcesSetting.IsUsing;
        textUserCode.Value = Word.TITLE_USER_ID + Word.TITLE_USER_ID_HIDE;
        // Without an account there is no id that could be copied.
        textUserCode.Node.Parent!.ActiveSelf = Prefs.HasKey(ePlayerPrefsType.UserCode);
        txtVersion.Value = Word.TITLE_VERSION + Version.Text;
        handle = BackButtonManager.RegisterBackAction(QuitGame);
        shownAt = Time.UnscaledNow;
        toggleMenu.Changed.Subscribe(isOpen => FrontWindow.Show(entries, isOpen)).AddTo(this);
    }

    /// <summary>The opening animation calls this when the logo appears.</summary>
    public void ActiveTitleUI()
    {
        titleView.ActiveSelf = btnUserDelete.ActiveSelf = true;
        EffectManager.Play(LogoEffect, titleEffectPosition.Position, Angles.ToRotation(new(0, 180, 0)),
            titleEffectScale, titleEffectPosition);
        if (Utility.IsFinishForceTutorial())
            HomePrefetch.ReadTemplates();
        IsPlayingTitleCall = true;
        AppTrackingTransparency.Initialize().SelectMany(_ => titleCallList.DelayObservable()).Subscribe(_ =>
        {
            if (SoundManager.Instance.VoicePlayer.Play(titleCallList.GetTitleCallData()) is { } call)
                call.OnStop += () => IsPlayingTitleCall = false;
            else
                IsPlayingTitleCall = false;
        }).AddTo(this);
    }

    /// <summary>The opening animation calls this at its end.</summary>
    public void TapInteractable()
    {
        btnTapStart.Interactable = true;
        touchGuard.ActiveSelf = false;
    }

    public void TapStart() => Run(TapStartCoroutine());

    /// <summary>Releases the back key, which offers to quit the game until then.</summary>
    public void HandleDispose()
    {
        handle?.Dispose();
        handle = null;
    }

    /// <summary>Asks the server for its addresses. It refuses versions of the game that are too old.</summary>
    static Observable<bool> IndureAppUpdate() => Environment.GetURL().Select(static _ => true);

    static Observable<bool> TermsOfServiceConfirm() => Prefs.GetInt(ePlayerPrefsType.TermsOfService) > 0
        ? Observable.Return(true)
        : Dialog.Instance.AddTermsOfServicesConfirmDialog().IsYes().SelectMany(static isAgreed =>
        {
            if (!isAgreed)
                return Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.TOS_FAILED_DIALOG)
                    .Do(static _ => LevelManager.Instance.ResetToFirstScene()).Select(static _ => false);
            Prefs.SetInt(ePlayerPrefsType.TermsOfService, Environment.TOS_VERSION);
            return Observable.Return(true);
        });

    static Observable<QualityLevels> QualitySettings() => Prefs.HasKey(ePlayerPrefsType.Quality)
        ? Observable.Return(GameQualitySettings.Instance.GetQualityLevel())
        : Dialog.Instance.AddQualitySettingDialog(GameQualitySettings.Instance.GetRecommendedLevels())
            .Do(GameQualitySettings.Instance.SetQuality);

    /// <summary>
    /// Logs in. A new player has no account before the first stories, and needs only the master data.
    /// </summary>
    static Observable<Unit> InitializeData() =>
        OrToTitle(Prefs.HasKey(ePlayerPrefsType.UserCode) ? Login() : MasterData.Instance.Load());

    /// <summary>
    /// The bytes that the home still needs. If it is 0, the home's files can be loaded in advance. An error counts as 0
    /// here, since the download scene reports it.
    /// </summary>
    static Observable<long> MeasureHome() =>
        AssetBundleDownloadManager.Instance.DownloadSizeCheck(eDownloadType.Initialized).Catch(Observable.Return(0L));

    static Observable<Unit> Login()
    {
        var loader = new DataLoader();
        return loader.Load().Do(onDispose: loader.Dispose);
    }

    static Observable<Unit> OrToTitle(Observable<Unit> load) => load.Catch(static (Exception error) =>
    {
        Log.Error(error);
        LevelManager.Instance.ResetToFirstScene();
        return Observable.Empty<Unit>();
    });

    Observable<bool> PlatformLogin() => Environment.CurrentAppStoreType == Environment.AppStoreType.Orvex
        ? Environment.OrvexCheckLogin((int)Math.Min(Time.UnscaledNow - shownAt, MostSeconds))
        : Observable.Return(true);

    IEnumerator<Wait> TapStartCoroutine()
    {
        btnTapStart.Interactable = toggleMenu.IsOn = toggleMenu.Interactable = false;
        HandleDispose();
        try
        {
            var (isReady, isHomeHere) = (false, false);
            yield return Wait.For(MendedFiles.Tell()
                .SelectMany(_ => PlatformLogin()).Where(static isKnown => isKnown)
                .SelectMany(static _ => IndureAppUpdate()).Where(static isCurrent => isCurrent)
                .SelectMany(static _ => TermsOfServiceConfirm()).Where(static isAgreed => isAgreed)
                .SelectMany(static _ => QualitySettings())
                .SelectMany(static _ => Registrant.AskIfDoubted())
                .SelectMany(static _ => InitializeData())
                .SelectMany(_ => AssetBundleUtility.VersionValidation(cacheClear))
                .SelectMany(static _ => MeasureHome())
                .Do(missing => (isReady, isHomeHere) = (true, missing == 0)));
            if (!isReady)
                yield break;
            if (isHomeHere && Utility.IsFinishForceTutorial())
                HomePrefetch.Instance.Begin();
            while (IsPlayingTitleCall)
                yield return Wait.Frame;
            if (TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.HOME_7)
                && !Prefs.HasKey(ePlayerPrefsType.FinishTutorial))
                Prefs.SetString(ePlayerPrefsType.FinishTutorial, "finish_turorial");
            Next();
        }
        finally
        {
            btnTapStart.Alive()?.Interactable = true;
        }
    }

    void Next()
    {
        btnUserDelete.ActiveSelf = false;
        // The home shows its notices and campaigns once after each visit to the title.
        Preferences.Game.Set("NOTICE_TRANSITION", 1);
        Preferences.Game.Set("DISP_CAMPAIGN", 0);
        Loading.Instance.Show(LoadingType.LuxuryTips);
        ChangeScene();
    }
}
