using Nerith.Download;
using Nerith.Home;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Title;

// The title's menu: settings, support, downloads, and deleting the account's data.
public sealed partial class TitlePresenter
{
    /// <summary>Opens the notices about a maintenance. It has a value when the player closes them.</summary>
    public static Observable<Unit> MaintenanceDialog() => Observable.Defer(static () =>
        MainCanvas.AddNoticeView(new(Environment.WebNoticeServerURLRoot, UseDate: false, CheckEnable: false))
            .AsObservable());

    public void ClickUserID()
    {
        var code = Prefs.GetString(ePlayerPrefsType.UserCode);
        if (code == "")
        {
            UIManager.CreateToast("UserIDは、ゲームをはじめると発行されます。");
            return;
        }
        Clipboard.Text = code;
        textUserCode.Value = Word.TITLE_USER_ID + code;
        UIManager.CreateToast("UserIDをクリップボードにコピーしました。");
    }

    public void QuitGame()
    {
        if (toggleMenu.IsOn)
            CloseMenu();
        else
            OnYes(Ask(Word.EXIT_GAME_DIALOG_TITLE, Word.EXIT_GAME_DIALOG), Loop.Quit);
    }

    public void CloseMenu() => toggleMenu.IsOn = false;

    public void LinkageAction() => MainCanvas.AddAccountCoop();

    public void InquiryAction() => OutsidePage.Open(Environment.WebInqueryURL.AbsoluteUri);

    public void GameSettingAction() =>
        Dialog.Instance.AddGameSettingDialog(isOverDialog: false).Subscribe().AddTo(this);

    public void CreditAction() =>
        MainCanvas.AddNoticeView(new(Environment.WebCreditURL, UseDate: false, CheckEnable: false));

    public void SocialAction() => OutsidePage.Open(Environment.SocialPageURL);

    public void CacheDeleteAction() => OnYes(Ask(Word.CACHE_CLEAR_DIALOG_TITLE, Word.CACHE_CLEAR_CONFIRM_DIALOG), () =>
    {
        var manager = AssetBundleDownloadManager.Instance;
        manager.Stop();
        manager.ClearRevision();
        cacheClear.ActiveSelf = true;
        AssetBundleUtility.CacheClearAsync().SelectMany(isEmpty =>
        {
            cacheClear.ActiveSelf = false;
            return Dialog.Instance.AddConfirmDialog(Word.CACHE_CLEAR_DIALOG_TITLE,
                isEmpty ? Word.CACHE_CLEAR_COMPLETE_DIALOG : "一部のキャッシュを削除できませんでした。\nゲームを再起動してからお試しください");
        }).Subscribe().AddTo(this);
    });

    /// <summary>Offers to download the whole game at once.</summary>
    public void DownloadAction()
    {
        Loading.Instance.Show(LoadingType.Tips);
        AssetBundleUtility.VersionValidation(cacheClear)
            .SelectMany(static _ => Environment.GetURL())
            .Do(static environment => ResourceLoader.LoadCatalog(environment.AssetbundleEndpoint))
            .SelectMany(static _ => AssetBundleDownloadManager.Instance.DownloadSizeCheck(eDownloadType.All))
            .SelectMany(AssetBundleDownloadManager.OfferAll)
            .Catch(static (Exception error) => AssetBundleUtility.FailureDialog(error).Select(static _ => false))
            .DefaultIfEmpty()
            .Subscribe(static isAgreed =>
            {
                if (isAgreed)
                    DownloadAll();
                else
                    Loading.Instance.Hide(LoadingType.Tips);
            }).AddTo(this);
    }

    public void UserDeleteAction() => TutorialSkipConfirm().Subscribe(TutorialSkipConfirmResponse).AddTo(this);

    /// <summary>Deletes the account's identity and all settings on this device. Downloaded files stay.</summary>
    public static void DeletePlayerSettings()
    {
        AccountTraces.Delete();
        using (AssetBundleUtility.CachingVersionValidation())
            Prefs.DeleteAll();
        if (HomeManager.IsInstance)
            HomeManager.Instance.Dispose();
        if (Header.IsInstance)
            Header.Instance.Destroy();
    }

    static Observable<bool> AskToDelete()
    {
        var question = Dialog.YesNoArgument(Word.DELETE_USER_DIALOG_TITLE, Word.DELETE_USER_DIALOG, Word.DIALOG_OK,
            Word.DIALOG_CANCEL, yes: null, no: null);
        return Dialog.Instance.YesNoCommonDialog(Dialog.PATH_DIALOG_COMMON, question with { IsDangerous = true });
    }

    static Observable<bool> Ask(string title, string question) =>
        Dialog.Instance.AddYesNoDialog(title, question, costs: true);

    /// <summary>
    /// Downloads the whole game. A smaller download that is running must stop first, as only one can run at a time.
    /// </summary>
    static void DownloadAll()
    {
        AssetBundleDownloadManager.Instance.Stop();
        var mode = DownloadTipsPresenter.CurrentDownloadUIMode;
        new DownloadSceneArgument { DownloadTags = [eDownloadType.All], Mode = mode, IsConfirmed = true }.Enter();
    }

    static Observable<bool> TutorialSkipConfirm() => Prefs.HasKey(ePlayerPrefsType.FinishTutorial)
        ? Ask(Word.TUTORIAL_SKIP_DIALOG_TITLE, Word.TUTORIAL_SKIP_DIALOG)
        : Observable.Return(false);

    void OnYes(Observable<bool> question, Action action) =>
        question.Where(static isYes => isYes).Subscribe(_ => action()).AddTo(this);

    void TutorialSkipConfirmResponse(bool isSkipping)
    {
        if (isSkipping)
            CreateTaughtAccount();
        else
            OnYes(AskToDelete(), static () =>
            {
                DeletePlayerSettings();
                LevelManager.Instance.ResetToFirstScene();
            });
    }

    /// <summary>
    /// Creates a new account that skips the first tutorials, under a new device id. Nothing stored changes until the
    /// server has answered, so after a failure the old account still works.
    /// </summary>
    void CreateTaughtAccount()
    {
        var (kept, device) = (AccountCache.Store(), UID.New());
        API.RegistCreateSmartphone("", kept.UserName, isSkip: true).AsDevice(device).SelectMany(request =>
        {
            DeletePlayerSettings();
            Paxora.ResetAccessToken();
            kept.NewAccount(request.Response.UserCode, device);
            return Dialog.Instance.AddConfirmDialog(Word.TUTORIAL_SKIPPED_DIALOG_TITLE, Word.TUTORIAL_SKIPPED_DIALOG);
        }).Subscribe(static _ => LevelManager.Instance.ResetToFirstScene()).AddTo(this);
    }

    /// <summary>The settings that a new account on the same device takes over from the old one.</summary>
    sealed record AccountCache(string UserName, string TutorialFinish, int? Quality, int? TermOfServiceVersion)
    {
        public static AccountCache Store() => new(
            LocalUser.Instance.Loaded ? LocalUser.Instance.UserName.CurrentValue : Prefs.GetString(ePlayerPrefsType.UserName),
            Prefs.GetString(ePlayerPrefsType.FinishTutorial), Stored(ePlayerPrefsType.Quality),
            Stored(ePlayerPrefsType.TermsOfService));

        public void NewAccount(string userCode, string device)
        {
            Prefs.SetString(ePlayerPrefsType.UserId, device);
            Prefs.SetString(ePlayerPrefsType.UserCode, userCode);
            Prefs.SetString(ePlayerPrefsType.UserName, UserName);
            if (TutorialFinish.Length > 0)
                Prefs.SetString(ePlayerPrefsType.FinishTutorial, TutorialFinish);
            if (Quality is { } level)
                Prefs.SetInt(ePlayerPrefsType.Quality, level);
            if (TermOfServiceVersion is { } version)
                Prefs.SetInt(ePlayerPrefsType.TermsOfService, version);
        }

        static int? Stored(ePlayerPrefsType type) => Prefs.HasKey(type) ? Prefs.GetInt(type) : null;
    }
}
