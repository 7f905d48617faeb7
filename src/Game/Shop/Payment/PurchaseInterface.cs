using Nerith.Migrate;
using Nerith.UI;
using Nerith.UI.PRODUCT;

namespace Nerith.Purchase;

/// <summary>Starts the store, and restores interrupted purchases with the dialogs for that.</summary>
public static class PurchaseInterface
{
    /// <summary>
    /// <c>grace</c>: how long the start waits after the store has reported that it is ready, because open purchases may
    /// arrive a little later. <c>patience</c>: after this time without a report, the start has failed.
    /// </summary>
    static readonly TimeSpan grace = TimeSpan.FromSeconds(1), patience = TimeSpan.FromMinutes(3);

    static readonly PerGame<StoreFailure?> failure = new(static () => null);

    /// <summary>Why the last start of the store has failed.</summary>
    public static StoreFailure? InitializationFailure => failure.Value;

    static PurchaseManager Engine => PurchaseManager.Instance;

    /// <summary>
    /// Starts the store. It has one value when the store has delivered its open purchases, or has failed to start.
    /// </summary>
    public static Observable<Unit> InitSystem() => Observable.Defer(static () => Engine.IsInitialized
        ? Observable.ReturnUnit()
        : PurchasePresenter.APIProductGet().SelectMany(static store => InitIAP(store.ProductDatas)).DefaultIfEmpty());

    /// <summary>Tells why the store has failed to start. It has a value at once if it has started.</summary>
    public static Observable<Unit> ErrorDialog() => InitializationFailure is not { } reason ? Observable.ReturnUnit()
        : Dialog.Instance.AddConfirmDialog("", reason switch
        {
            StoreFailure.UnknownGame => Word.DIALOG_STORE_INITIALIZE_UNKNOWN_ERROR,
            StoreFailure.NoProducts => Word.DIALOG_STORE_INITIALIZE_PRODUCTS_ERROR,
            StoreFailure.Unavailable => Word.DIALOG_STORE_INITIALIZE_STORE_ERROR,
            _ => string.Format(Word.DIALOG_STORE_INITIALIZE_ERROR, reason)
        });

    public static StorePurchase? GetRelativePurchaseEventArgs(PaxoraSettleInfo payment) =>
        Engine.Held.FirstOrDefault(payment.IsRelativePurchaseEventargs);

    /// <summary>Books the first receipt that is left over, if any. It has no value if that fails.</summary>
    public static Observable<Unit> ApplicationRestore() =>
        !(PaxoraPurchase.IsOrvex ? PaxoraPurchase.Info.HasPaxoraPaymentID : Engine.HasRestoreInfo)
            ? Observable.ReturnUnit()
            : RestoreNotificationDialog().SelectMany(static _ => Engine.Restore(Engine.Held.FirstOrDefault()))
                .SelectMany(RestoreResultDialog);

    public static Observable<Unit> RestoreNotificationDialog() => Tell(Word.DIALOG_RESTORE_TITLE, Word.DIALOG_RESTORE);

    /// <summary>Tells that a purchase was booked, which the player could not be told when it was.</summary>
    public static Observable<Unit> SuccessDialog(StorePurchase purchase) => Tell(Word.DIALOG_PURCHASE_SUCCESS_TITLE,
        string.Format(Word.DIALOG_PURCHASE_SUCCESS, NameOf(purchase.Product.StoreId)));

    /// <summary>Tells how a restore has ended. After a failure it leads to the title and has no value.</summary>
    public static Observable<Unit> RestoreResultDialog(PurchaseResponse response) => response.Success
        ? Tell(Word.DIALOG_RESTORE_SUCCESED_TITLE,
            string.Format(Word.DIALOG_RESTORE_SUCCESED, NameOf(response.ProductID)))
        : Tell(Word.DIALOG_RESTORE_FAILED_TITLE,
            (response.Advice == "" ? "" : response.Advice + "\n") + Word.DIALOG_RESTORE_FAILED).Do(_ =>
            {
                PaxoraPurchase.DisplayedErrorDialog(response.Product);
                LevelManager.Instance.ResetToFirstScene();
            }).IgnoreElements();

    static Observable<Unit> InitIAP(ProductDatas products) => Engine.PurchaseObservable
        .Where(static response => response.Status == PurchaseResponseStatus.RestoreCallback).Take(1)
        .Do(static response => failure.Value = Engine.IsInitialized ? null : (StoreFailure)response.ErrorValue,
            onSubscribe: () => Engine.Initialize(new FreeStore(StoreSignature.Key, StoreSheetView.Ask), products))
        .AsUnitObservable().Delay(grace, GameClock.Unscaled).TakeUntil(Observable.Timer(patience, GameClock.Unscaled));

    static string NameOf(string product) => Engine.ProductDatas?.Find(product)?.Name ?? Word.NOT_FOUND_PRODUCT_NAME;

    // A payment may be checked while another dialog is open, so this one opens over it.
    static Observable<Unit> Tell(string title, string text) =>
        Dialog.Instance.AddConfirmDialog(title, text, isOverDialog: true).Take(1);
}
