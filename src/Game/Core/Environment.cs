using Nerith.Api.Env;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith;

/// <summary>Where the game's servers and pages are, and what build this is.</summary>
public static class Environment
{
    public enum AppStoreType { None, IOS, Android, Orvex }

    public const int TOS_VERSION = 1;
    public const string ANDROID_ASSET_BUNDLE_VER = "1.6";
    public const string APPLICATION_TITLE = "Miravale";

    static readonly PerGame<bool> examination = new(static () => false);
    static readonly PerGame<AppStoreType> storeType = new(static () => AppStoreType.Android);
    static readonly PerGame<string?> imageServer = new(static () => null);
    static readonly PerLogin<Answer> answer = new(static () => new Answer());

    /// <summary>The store for which the game is built. Only tests set another.</summary>
    public static AppStoreType CurrentAppStoreType
    {
        get => storeType.Value;
        internal set => storeType.Value = value;
    }

    public static string StoreType() => CurrentAppStoreType.ToString();

    public static string AssetBundleVersion => ANDROID_ASSET_BUNDLE_VER;

    public static string ApplicationTitle => APPLICATION_TITLE;

    /// <summary>Whether the game runs for a store's review, with servers and settings of its own.</summary>
    public static bool Examination
    {
        get => examination.Value;
        set
        {
            examination.Value = value;
            ResumeSettings.Instance.KeepFor(isReview: value);
        }
    }

    /// <summary>
    /// The address of the game server, with a "/" at its end. The program sets it when it has started a local server.
    /// </summary>
    public static string Server { get; set; } = Deployment.Current.Server;

    public static string GameServerURLRoot
    {
        get => InReview("review_server") ?? Server;
        set => Server = value;
    }

    public static string ImageServerURLRoot
    {
        get => InReview("review_image_server") ?? imageServer.Value ?? Deployment.Current.AddressOf("image_server")
            ?? Server;
        set => imageServer.Value = value;
    }

    public static string AssetServerURLRoot => (Deployment.Current.AddressOf("asset_server") ?? Server).TrimEnd('/');
    public static string MovieServerURLRoot => AssetServerURLRoot + "/movie";
    public static string WebNoticeServerURLRoot => (Deployment.Current.AddressOf("notice_server") ?? Server) + "webview/";

    public static string WebPrivacyPolicyURL => WebNoticeServerURLRoot + "privacy/privacy.html";
    public static string WebSpecifiedCommercialTransactionLawURL => WebNoticeServerURLRoot + "laws/tokusho_and.html";
    public static string WebLawOfFundSettlementURL => WebNoticeServerURLRoot + "laws/kessai_and.html";
    public static string WebCreditURL => WebNoticeServerURLRoot + "credit/credit.html";
    public static string WebHelpURL => WebNoticeServerURLRoot + "help/help_and.html";
    public static string SocialPageURL => Deployment.Current.AddressOf("social_page") ?? WebNoticeServerURLRoot;

    /// <summary>The support form, with the player's code and name filled in.</summary>
    public static Uri WebInqueryURL
    {
        get
        {
            var prefs = GamePlayerPrefs.Instance;
            var code = Uri.EscapeDataString(prefs.GetString(GamePlayerPrefs.ePlayerPrefsType.UserCode));
            var name = Uri.EscapeDataString(prefs.GetString(GamePlayerPrefs.ePlayerPrefsType.UserName));
            var form = Deployment.Current.AddressOf("support_form") ?? Server + "webview/support.html?form=1";
            return new Uri($"{form}&user-id={code}&name={name}&platform=android");
        }
    }

    /// <summary>The server's answer about versions and addresses; null until it has arrived.</summary>
    public static ResponseGetUrl? Response => answer.Value.Response;

    public static void Reset() => answer.Reset();

    /// <summary>The server's answer about versions and addresses. It is fetched once in each login.</summary>
    public static Observable<ResponseGetUrl> GetURL() => answer.Value.Get();

    /// <summary>Opens the store page from which the newest version can be downloaded.</summary>
    public static void OpenStorePage() =>
        OutsidePage.Open(Deployment.Current.AddressOf("store_page") ?? WebNoticeServerURLRoot);

    /// <summary>
    /// Checks the player's login at the Orvex platform. If it is refused, a dialog says why, and the game quits.
    /// </summary>
    public static Observable<bool> OrvexCheckLogin(int seconds) =>
        Observable.Defer(() =>
            API.OrvexCheckLogin(seconds).Failed(OrvexRefused).Select(static _ => true).DefaultIfEmpty());

    static void OrvexRefused(ResponseHeader header)
    {
        var reason = (ErrorCode)header.ErrorCode switch
        {
            ErrorCode.OrvexUpdateTokenFailed => "Orvexワンタイムトークンが切れました",
            ErrorCode.OrvexErrorNotInstalled => "インストールされていないようです",
            ErrorCode.OrvexCheckLoginFailed => "ログインに失敗しました",
            _ => null
        };
        if (reason is null)
            ResStatusHandler.SimpleFailed(header);
        else
            Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, $"{header.ErrorMsg}\n{reason}\n Orvexランチャーからゲームを再起動してください")
                .Subscribe(static _ => Loop.Quit());
    }

    static string? InReview(string name) => Examination ? Deployment.Current.AddressOf(name) : null;

    sealed class Answer
    {
        Observable<ResponseGetUrl>? asking;

        public ResponseGetUrl? Response { get; private set; }

        public Observable<ResponseGetUrl> Get()
        {
            if (Response is not null)
                return Observable.Return(Response);
            return asking ??= Observable.Defer(Ask)
                .Do(response =>
                {
                    Response = response;
                    Examination = response.State == 1;
                }, onDispose: () => asking = null)
                .Publish().RefCount();
        }

        /// <summary>Asks the ordinary server, which alone decides whether the game runs for a review.</summary>
        static Observable<ResponseGetUrl> Ask()
        {
            examination.Value = false;
            return API.EnvGetUrl().Select(static request => request.Response);
        }
    }
}
