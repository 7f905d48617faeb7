using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Turns errors into dialogs that lie over all others. Each answers as a stream: the player goes back to the title,
/// or a retry continues with the stream that is given for it.
/// </summary>
public static class ErrorHandler
{
    const string ToTitleText = "タイトルへ", RetryText = "リトライ";

    static readonly Dictionary<int, string> messages = new()
    {
        [8000] = "接続がタイムアウトしました",
        [8001] = "通信状態が不安定です",
        [8002] = "新しいアプリバージョンがあります\nアップデートしてください",
        [8003] = "メンテナンス中です。\n詳細はお知らせをご確認ください。",
        [8004] = "ゲームデータが更新されました",
        [8005] = "しばらく操作されなかったため、\n再ログインが必要です。\nアプリを立ち上げなおしてください",
        [8006] = "アカウントが停止されています",
        [8500] = "エラーが発生しました\nタイトルに戻ります。",
        [8501] = "エラーが発生しました\nタイトルに戻ります。"
    };

    static readonly Dictionary<int, string> titles = new()
    {
        [500] = "エラー",
        [1001] = "アカウント",
        [1002] = "アプリバージョンアップ",
        [1003] = "データアップデート",
        [2001] = "エラー",
        [2002] = "エラー",
        [3000] = "ユーザーエラー "
    };

    public static string GetErrorCodeMessage(ErrorCode code) =>
        messages.GetValueOrDefault((int)code, string.Create(CultureInfo.InvariantCulture, $"エラーが発生しました\nCode:{(int)code}\n{code}"));

    /// <summary>The dialog title for a result status of the server.</summary>
    public static string GetResStatusMessage(int status) => titles.GetValueOrDefault(status, status.ToString(CultureInfo.InvariantCulture));

    // A notice whose stream stays silent: what follows is up to the action.

    public static Observable<T> WaitInputStream<T>(string message, string confirmText, Action? confirm) =>
        Notice(Word.ERROR_TITLE, message, confirmText, confirm).Select(static _ => default(T)!).Where(static _ => false).Concat(Observable.Never<T>());

    public static Observable<T> WaitInputStream<T>(ErrorCode code, string confirmText, Action? confirm) =>
        WaitInputStream<T>(GetErrorCodeMessage(code), confirmText, confirm);

    public static Observable<T> WaitInputStreamToTitle<T>(ErrorCode code) => WaitInputStream<T>(code, ToTitleText, ToTitle);

    public static Observable<T> WaitInputStreamToTitle<T>(int code, string errorMessage, string errorDetail) =>
        WaitInputStream<T>(errorMessage, ToTitleText, ToTitle);

    // A notice whose stream ends when it has been read.

    public static Observable<T> WaitInputStream<T>(string title, string message, string confirmText, Action? confirm) =>
        Notice(title, message, confirmText, confirm).Select(static _ => default(T)!).Do(onCompleted: static _ => Loading.Instance.Hide());

    public static Observable<T> WaitInputStreamToTitle<T>(int status, ErrorCode code, string errorMessage, string errorDetail) =>
        WaitInputStream<T>(GetResStatusMessage(status), errorMessage, "確認", ToTitle);

    // A choice

    /// <summary>Goes on as the positive stream, or runs the negative action and stays silent.</summary>
    public static Observable<T> WaitSelectionStream<T>(string title, string message, string positiveText, Observable<T> positive, string negativeText, Action? negative) =>
        Dialog.Instance.AddYesNoDialog(title, message, positiveText, negativeText, isOverDialog: true)
            .SelectMany(isPositive =>
            {
                if (isPositive)
                    return positive;
                negative?.Invoke();
                return Observable.Never<T>();
            });

    public static Observable<T> WaitSelectionStream<T>(ErrorCode code, string positiveText, Observable<T> positive, string negativeText, Action? negative) =>
        WaitSelectionStream(code.ToString(), GetErrorCodeMessage(code), positiveText, positive, negativeText, negative);

    public static Observable<T> WaitSelectionStreamToTitleOrRetry<T>(ErrorCode code, Observable<T> retry) =>
        WaitSelectionStream(code, RetryText, retry, ToTitleText, ToTitle);

    /// <summary>Asks to get the newer version; the game goes back to the title either way.</summary>
    public static Observable<bool> UpdateApplication() =>
        Dialog.Instance.AddYesNoDialog("アプリ更新", "ストアに新しいアプリバージョンが存在します。ダウンロードしますか", "更新する", "更新しない")
            .Select(isWanted =>
            {
                if (isWanted)
                    Environment.OpenStorePage();
                return false;
            })
            .Do(onCompleted: static _ => LevelManager.Instance.ResetToFirstScene());

    static Observable<Unit> Notice(string title, string message, string confirmText, Action? confirm) =>
        Dialog.Instance.AddConfirmDialog(title, message, confirmText, isOverDialog: true).Do(_ => confirm?.Invoke());

    static void ToTitle()
    {
        Loading.Instance.Hide(Loading.LoadingType.Connecting);
        LevelManager.Instance.ResetToFirstScene();
    }
}
