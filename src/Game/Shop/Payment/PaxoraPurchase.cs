using Nerith.Migrate;
using Nerith.Networking;
using Nerith.Purchase;
using Nerith.UI;
using Failed = System.Action<Nerith.Networking.ResponseHeader>;

namespace Nerith.General;

/// <summary>The open payment at the payment service. An account has at most one.</summary>
public static partial class PaxoraPurchase
{
    const int OpenOnAnotherPlatform = 1;

    static readonly PerGame<PaxoraSettleInfo> info = new(static () => new());

    public static PaxoraSettleInfo Info => info.Value;

    public static bool IsOrvex => Environment.CurrentAppStoreType == Environment.AppStoreType.Orvex;

    static PurchaseManager Engine => PurchaseManager.Instance;

    /// <summary>
    /// Call this before everything that costs money. It completes or deletes a payment that is still open, and has a
    /// value only if the player may go on.
    /// </summary>
    public static Observable<Unit> CommonProccess(Failed onFailed, string methodName) =>
        API.CheckTransaction(Message(methodName, nameof(CommonProccess))).Failed(onFailed).SelectMany(check =>
        {
            LocalUser.Instance.Merge(check.Response);
            Info.Response(check.Response);
            return Info.PaxoraErrorCode == OpenOnAnotherPlatform ? SendAway()
                : IsOrvex ? NormalizePaxoraStatusOrvex(onFailed, methodName)
                : NormalizePaxoraStatusSmartphone(onFailed, methodName);
        });

    public static bool IsDisplayedErrorDialog(StorePurchase purchase) =>
        GamePlayerPrefs.Instance.HasKey(purchase.TransactionId);

    public static void DisplayedErrorDialog(StorePurchase? purchase)
    {
        if (purchase is not null)
            GamePlayerPrefs.Instance.SetInt(purchase.TransactionId, 1);
    }

    static Observable<Unit> NormalizePaxoraStatusCommon(Failed onFailed, string caller) =>
        Info.PaxoraStatus == PaxoraStatus.none
        ? Observable.ReturnUnit()
        : DeletePaxora(onFailed, $"NormalizePaxoraStatusCommon Info.PaxoraStatus:{Info.PaxoraStatus} call by {caller}");

    static Observable<Unit> NormalizePaxoraStatusOrvex(Failed onFailed, string caller)
    {
        var status = Info.PaxoraStatus;
        if (Info.PaxoraType != PaxoraType.credit || status == PaxoraStatus.none)
            return NormalizePaxoraStatusCommon(onFailed, caller);
        var message = $"NormalizePaxoraStatusOrvex Info.PaxoraStatus:{status} Info.PaxoraType:{Info.PaxoraType}"
            + (status is PaxoraStatus.start or PaxoraStatus.order ? $" call by {caller}" : "");
        return (status == PaxoraStatus.order ? PurchaseInterface.ApplicationRestore() : Observable.ReturnUnit())
            .SelectMany(_ => DeletePaxora(onFailed, message));
    }

    static Observable<Unit> NormalizePaxoraStatusSmartphone(Failed onFailed, string caller)
    {
        var status = Info.PaxoraStatus;
        if (Info.PaxoraType != PaxoraType.credit || status == PaxoraStatus.none)
            return NormalizePaxoraStatusCommon(onFailed, caller).ThenRestoreHeld();

        var state = $"NormalizePaxoraStatusSmartphone Info.PaxoraType:{Info.PaxoraType} Info.PaxoraStatus:{status}"
            + $" hasReceipt:{Engine.HasRestoreInfo}";
        var related = PurchaseInterface.GetRelativePurchaseEventArgs(Info);
        if (related is not null && status == PaxoraStatus.start)
            return Settle(related).SelectMany(_ => Delete());
        if (related is not null && status is PaxoraStatus.complete or PaxoraStatus.error)
            Engine.CompleteProduct(related);
        if (related is not null && status == PaxoraStatus.complete)
            return PurchaseInterface.SuccessDialog(related).SelectMany(_ => Delete()).ThenRestoreHeld();
        if (status != PaxoraStatus.error)
            return Delete().ThenRestoreHeld();

        var untold = Engine.Held.Prepend(related).OfType<StorePurchase>()
            .FirstOrDefault(static held => !IsDisplayedErrorDialog(held));
        state += $" hasNotDisplayReceipt:{untold is not null}";
        return untold is null ? Delete().ThenRestoreHeld() : ReportError(untold).SelectMany(_ => Delete());

        Observable<Unit> Delete() => DeletePaxora(onFailed, $"{state} call by {caller}");
    }

    static Observable<Unit> ThenRestoreHeld(this Observable<Unit> before) =>
        before.SelectMany(static _ => PurchaseInterface.ApplicationRestore());

    /// <summary>Books a receipt that the player has paid for, but that has not reached the server.</summary>
    static Observable<Unit> Settle(StorePurchase purchase) => PurchaseInterface.RestoreNotificationDialog()
        .SelectMany(_ => Engine.Restore(purchase)).SelectMany(PurchaseInterface.RestoreResultDialog);

    static Observable<Unit> ReportError(StorePurchase purchase) => Dialog.Instance
        .AddConfirmDialog(Word.ERROR_TITLE, Word.DIALOG_Paxora_STATUS_ERROR, isOverDialog: true)
        .Do(_ => DisplayedErrorDialog(purchase));

    static Observable<Unit> SendAway() => Dialog.Instance
        .AddConfirmDialog(Word.ERROR_TITLE, Word.DIALOG_OTHER_PLATFORM_PURCHASING_ERROR, isOverDialog: true)
        .Do(static _ => LevelManager.Instance.ResetToFirstScene()).IgnoreElements();

    /// <summary>The message that a call sends along for the server's log.</summary>
    static string Message(string caller, string step) =>
        $"{caller} {step} Info.PaxoraStatus:{Info.PaxoraStatus} Info.PaxoraType:{Info.PaxoraType}";
}
