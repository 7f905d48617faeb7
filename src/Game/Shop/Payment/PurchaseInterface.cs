using Nerith.Migrate;
using Nerith.UI;
using Nerith.UI.PRODUCT;

namespace Nerith.Purchase;

/// <summary>Starts the store, and leads the player through the restore of a purchase that broke off.</summary>
public static class PurchaseInterface
{
    /// <summary>The store may deliver open purchases a little after it has said that there are no more.</summary>
    static readonly TimeSpan grace = TimeSpan.FromSeconds(1), patience = TimeSpan.FromMinutes(3);

    static readonly PerGame<StoreFailure?> failure = new(static () => null);

    /// <summary>Why the last start of the store has failed.</summary>
    public static StoreFailure? InitializationFailure => failure.Value;

    static PurchaseManager Engine => PurchaseManager.Instance;

    /// <summary>Has one value when the store has started and its open purchases are held, or has failed to start.</summary>
    public static Observable<Unit> InitSystem() => Observable.Defer(static () => Engine.IsInitialized
        ? Observable.ReturnUnit()
        : PurchasePresenter.APIProductGet().SelectMany(static store => InitIAP(store.ProductDatas)).DefaultIfEmpty());

    /// <summary>Has a value at once when the store is in order.</summary>
    public static Observable<Unit> ErrorDialog() => InitializationFailure is not { } reason ? Observable.ReturnUnit()
        : Dialog.Instance.AddConfirmDialog("", reason switch
        {
            StoreFailure.UnknownGame => "エラーが発生しました。\nアプリが認識できません。\n"
                + "このエラーが発生し続ける場合、アプリケーションが壊れている可能性があります。\n\n"
                + "アプリの再起動で改善しない場合は\nアカウント連携でパスワードを設定後、アプリを再インストールしてください",
            StoreFailure.NoProducts => "エラーが発生しました。\nストアから商品情報が取得出来ません。\n購入を制限します",
            StoreFailure.Unavailable => "エラーが発生しました。\nストアを認識出来ません。\nアカウントが認証されているか、ご確認ください",
            _ => string.Format(Word.DIALOG_STORE_INITIALIZE_ERROR, reason)
        });

    public static StorePurchase? GetRelativePurchaseEventArgs(PaxoraSettleInfo payment) =>
        Engine.Held.FirstOrDefault(payment.IsRelativePurchaseEventargs);

    /// <summary>Books the first held receipt, if there is one. Has no value when that fails.</summary>
    public static Observable<Unit> ApplicationRestore() =>
        !(PaxoraPurchase.IsOrvex ? PaxoraPurchase.Info.HasPaxoraPaymentID : Engine.HasRestoreInfo)
            ? Observable.ReturnUnit()
            : RestoreNotificationDialog().SelectMany(static _ => Engine.Restore(Engine.Held.FirstOrDefault()))
                .SelectMany(RestoreResultDialog);

    public static Observable<Unit> RestoreNotificationDialog() => Tell("中断された購入",
        "前回購入された商品の情報が見つかりました。\n処理途中の購入を復元します。\n\n"
        + "※処理の再開ですので、Varciteが付与済みの場合、増加しないこともあります");

    /// <summary>A failure ends at the title, without a value.</summary>
    public static Observable<Unit> RestoreResultDialog(PurchaseResponse response) => response.Success
        ? Tell("購入商品の復元", "以前に購入頂いた商品を\n復元することに成功しました")
        : Tell("購入商品の復元失敗", (response.Advice == "" ? "" : response.Advice + "\n")
            + "以前に購入頂いた商品を\n復元することが出来ませんでした。\nタイトルに戻ります").Do(_ =>
        {
            PaxoraPurchase.DisplayedErrorDialog(response.Product);
            LevelManager.Instance.ResetToFirstScene();
        }).IgnoreElements();

    static Observable<Unit> InitIAP(ProductDatas products) => Engine.PurchaseObservable
        .Where(static response => response.Status == PurchaseResponseStatus.RestoreCallback).Take(1)
        .Do(static response => failure.Value = Engine.IsInitialized ? null : (StoreFailure)response.ErrorValue,
            onSubscribe: () => Engine.Initialize(new FreeStore(StoreSignature.Key, StoreSheetView.Ask), products))
        .AsUnitObservable().Delay(grace, GameClock.Unscaled).TakeUntil(Observable.Timer(patience, GameClock.Unscaled));

    // A payment may be checked while a dialog is open.
    static Observable<Unit> Tell(string title, string text) =>
        Dialog.Instance.AddConfirmDialog(title, text, isOverDialog: true).Take(1);
}
