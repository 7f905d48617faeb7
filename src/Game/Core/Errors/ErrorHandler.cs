using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Shows errors as dialogs. A stream shows its dialog when it is subscribed to. Streams that lead to the title deliver
/// nothing, because the return there ends everything that waits for them.
/// </summary>
public static partial class ErrorHandler
{
    const string Title = Word.ERROR_TITLE, ToTitle = "タイトルへ";

    /// <summary>Runs the action once the player has confirmed. Nothing is delivered.</summary>
    public static Observable<T> WaitInputStream<T>(string message, string button, Action confirmed) =>
        Confirmed(Title, message, button, confirmed).SelectMany(static _ => Observable.Never<T>());

    public static Observable<T> WaitInputStream<T>(ErrorCode code, string button, Action confirmed) =>
        WaitInputStream<T>(GetErrorCodeMessage(code), button, confirmed);

    /// <summary>
    /// Unlike the overloads without a title, delivers a default value after the confirmation and hides the loading
    /// screen.
    /// </summary>
    public static Observable<T?> WaitInputStream<T>(string title, string message, string button, Action confirmed) =>
        Confirmed(title, message, button, confirmed).Select(static _ => default(T))
            .Do(onCompleted: static _ => Loading.Instance.Hide());

    public static Observable<T> WaitInputStreamToTitle<T>(ErrorCode code) =>
        WaitInputStream<T>(code, ToTitle, ReturnToTitle);

    /// <summary>Shows an error in the server's own words. The code goes to the log.</summary>
    public static Observable<T> WaitInputStreamToTitle<T>(int code, string message) =>
        WaitInputStream<T>(message, ToTitle, ReturnToTitle).Do(onSubscribe: () => Log.Warn($"Error {code}: {message}"));

    public static Observable<T?> WaitInputStreamToTitle<T>(ResStatusCode status, string message) =>
        WaitInputStream<T>(GetResStatusMessage((int)status), message, Word.DIALOG_TILE_CONFIRM, ReturnToTitle);

    /// <summary>
    /// Lets the player choose between a stream to continue with and an action, after which nothing is delivered.
    /// </summary>
    public static Observable<T> WaitSelectionStream<T>(
        string title, string message, string positive, Observable<T> chosen, string negative, Action? refused) =>
        Dialog.Instance.AddYesNoDialog(title, message, positive, negative, isOverDialog: true).SelectMany(isYes =>
        {
            if (isYes)
                return chosen;
            refused?.Invoke();
            return Observable.Never<T>();
        });

    public static Observable<T> WaitSelectionStream<T>(
        ErrorCode code, string positive, Observable<T> chosen, string negative, Action? refused) =>
        WaitSelectionStream($"{code}", GetErrorCodeMessage(code), positive, chosen, negative, refused);

    public static Observable<T> WaitSelectionStreamToTitleOrRetry<T>(ErrorCode code, Observable<T> retry) =>
        WaitSelectionStream(code, "リトライ", retry, ToTitle, ReturnToTitle);

    /// <summary>Offers to retry or to return to the title. The button that retries has no text.</summary>
    public static Observable<T> WaitStreamToConfirm<T>(ErrorCode code, Observable<T> retry) =>
        WaitSelectionStream(code, "", retry, ToTitle, ReturnToTitle);

    /// <summary>
    /// Offers the new version of the game. Always delivers false, because the game can't go on with this one.
    /// </summary>
    public static Observable<bool> UpdateApplication() =>
        Dialog.Instance.AddYesNoDialog(
            Word.UPDATE_APP_DIALOG_TITLE, Word.UPDATE_APP_DIALOG, Word.UPDATE_APP_DIALOG_YES,
            Word.UPDATE_APP_DIALOG_NO).Select(static isYes =>
        {
            if (isYes)
                Environment.OpenStorePage();
            ReturnToTitle();
            return false;
        });

    public static string GetErrorCodeMessage(ErrorCode code) => code switch
    {
        ErrorCode.ConnectionTimeout => "接続がタイムアウトしました",
        ErrorCode.ConnectionNotReachable => "通信状態が不安定です",
        ErrorCode.ForceUpdate => Word.ERROR_NEW_VERSION,
        ErrorCode.Maintenance => Word.ERROR_MAINTENANCE,
        ErrorCode.MasterUpdate => Word.ERROR_NEW_DATA,
        ErrorCode.AnotherLogin => "しばらく操作されなかったため、\n再ログインが必要です。\nアプリを立ち上げなおしてください",
        ErrorCode.AccountBan => Word.ERROR_ACCOUNT_BANNED,
        ErrorCode.UnknownError or ErrorCode.UnknownServerError => Word.ERROR_RETURNS_TO_TITLE,
        _ => $"エラーが発生しました\nCode:{(int)code}\n{code}"
    };

    /// <summary>The dialog title for the status code of a server's answer.</summary>
    public static string GetResStatusMessage(int status) => status switch
    {
        500 or 2001 or 2002 => Title,
        1001 => Word.ERROR_ACCOUNT_TITLE,
        1002 => "アプリバージョンアップ",
        1003 => "データアップデート",
        3000 => "ユーザーエラー ",
        _ => $"{status}"
    };

    /// <summary>Tells that a scene could not be loaded, and returns to the title.</summary>
    public static void LeaveUnloaded() =>
        WaitInputStream<Unit>("読み込みエラーが発生しました\nタイトルに戻ります", ToTitle, ReturnToTitle).Subscribe();

    static Observable<Unit> Confirmed(string title, string message, string button, Action confirmed) =>
        Dialog.Instance.AddConfirmDialog(title, message, button, isOverDialog: true).Do(_ => confirmed());

    static void ReturnToTitle()
    {
        Loading.Instance.Hide(LoadingType.Connecting);
        LevelManager.Instance.ResetToFirstScene();
    }
}
