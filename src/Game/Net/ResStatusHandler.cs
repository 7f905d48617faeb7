using Nerith.UI;
using static Nerith.General.ErrorHandler;

namespace Nerith.Networking;

/// <summary>Shows the player why the server has refused a call.</summary>
public static class ResStatusHandler
{
    /// <summary>The server has refused a call. The dialog that says so opens next.</summary>
    public static event Action? Refused;

    /// <summary>
    /// Shows the usual dialog. For callers that handle some refusals themselves and leave the rest to this.
    /// </summary>
    public static void SimpleFailed(ResponseHeader header) => SimpleFailedObservable(header).Subscribe();

    public static Observable<Unit> SimpleFailedObservable(ResponseHeader header) => CheckResStatus(Unit.Default, header);

    /// <summary>
    /// Delivers the response after a success. Any other status shows its dialog, does what follows from it, and
    /// delivers nothing.
    /// </summary>
    public static Observable<T> CheckResStatus<T>(T response, ResponseHeader header) => header.IsSuccess
        ? Observable.Return(response)
        : Observable.Defer(() => React(header)).IgnoreElements().Select(_ => response);

    static Observable<Unit> React(ResponseHeader header)
    {
        Refused?.Invoke();
        return header.ResStatus switch
        {
            (int)ResStatusCode.Error when IsLoginStale(header) =>
                Confirm(Word.ERROR_ACCOUNT_TITLE, GetErrorCodeMessage(ErrorCode.AnotherLogin), "OK").Do(ToTitle),
            // Only a server on this device says so.
            (int)ResStatusCode.Error when header.ErrorCode == (int)ErrorCode.DiskSpaceShortage =>
                Confirm(Word.ERROR_DISK_SPACE_TITLE, DiskSpace.Explain(DiskSpace.Missing(DiskSpace.RoomForRecords)), Word.DIALOG_TILE_CONFIRM)
                    .Do(ToTitle),
            (int)ResStatusCode.Error => Confirm($"{header.ErrorCode}", header.ErrorMsg, Word.DIALOG_TILE_CONFIRM).Do(ToTitle),
            (int)ResStatusCode.Maintenance => Maintenance(header.ErrorMsg),
            (int)ResStatusCode.ForceAppUpdate => UpdateApplication().AsUnitObservable(),
            (int)ResStatusCode.AccountApiLock or (int)ResStatusCode.GuildApiLock =>
                ToTitle(header, header.ErrorMsg),
            >= (int)ErrorCode.PaxoraUnknownFailed and <= (int)ErrorCode.PaxoraAuthUserFailed =>
                Confirm(Word.ERROR_TITLE, header.ErrorMsg + "\n通信に失敗しました。アプリを終了します。", "OK").Do(static _ => Loop.Quit()),
            (int)ResStatusCode.NotExistUserAccess =>
                ToTitle(header, GetResStatusMessage(header.ResStatus)).Do(onSubscribe: Registrant.Doubt),
            // An unknown status counts as a refusal too.
            _ => ToTitle(header, GetResStatusMessage(header.ResStatus))
        };
    }

    public static string GetResStatusMessage(int status) => status switch
    {
        (int)ResStatusCode.Maintenance => Word.ERROR_MAINTENANCE,
        (int)ResStatusCode.AccountBan => Word.ERROR_ACCOUNT_BANNED,
        (int)ResStatusCode.ForceAppUpdate => Word.ERROR_NEW_VERSION,
        (int)ResStatusCode.ForceMasterDataUpdate => Word.ERROR_NEW_DATA,
        (int)ResStatusCode.NotExistUserAccess => "存在しないアカウントです。\nタイトルに戻ります。",
        _ => $"エラーが発生しました\nCode:{status}\n{(ResStatusCode)status}"
    };

    /// <summary>The payment service no longer knows the token of this login.</summary>
    static bool IsLoginStale(ResponseHeader header) => header.ErrorCode switch
    {
        >= (int)ErrorCode.PaxoraErrorValidatePayloadISS and <= (int)ErrorCode.PaxoraErrorValidateExp => true,
        (int)ErrorCode.Error => header.ErrorMsg == Refusals.PaymentLoginExpired,
        _ => false
    };

    static Observable<Unit> Maintenance(string message)
    {
        var closed = LevelManager.Instance.CurrentSceneType == LevelManager.SceneType.Title
            ? Dialog.Instance.AddMaintenanceYesNoDialog("メンテナンス", message, "O K", "お知らせへ", isOverDialog: true)
                .SelectMany(static isOk => isOk ? Observable.ReturnUnit() : Title.TitlePresenter.MaintenanceDialog())
            : Dialog.Instance.AddMaintenanceConfirmDialog("メンテナンス", message, "O K", isOverDialog: true);
        return closed.Do(ToTitle);
    }

    static Observable<Unit> ToTitle(ResponseHeader header, string message) =>
        WaitInputStreamToTitle<Unit>((ResStatusCode)header.ResStatus, message);

    static void ToTitle(Unit _) => LevelManager.Instance.ResetToFirstScene();

    static Observable<Unit> Confirm(string title, string text, string button) =>
        Dialog.Instance.AddConfirmDialog(title, text, button, isOverDialog: true);
}
