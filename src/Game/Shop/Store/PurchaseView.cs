using Nerith.Migrate;
using Nerith.Networking;
using Nerith.UI.PRODUCT;
using static Nerith.UI.PurchasePresenter;

namespace Nerith.UI;

/// <summary>Lists the store's products, and leads the player through a purchase.</summary>
public sealed class PurchaseView : UIView
{
    public enum AgeTypeResult { NotSetAgeType, NotAgeTypeData, OverLimt, EnablePurchase }

    [Authored] readonly CellList products = null!;
    [Authored] readonly Scenode backButtonForOverlay = null!, overlayBackdrop = null!, touchGuard = null!;

    [Authored] readonly Button crystalDetail = null!;

    ProductDatas productDatas = null!;

    /// <summary>A button that buys nothing.</summary>
    public override Control FirstControl => crystalDetail;

    static LocalUser User => LocalUser.Instance;

    public static AgeTypeResult IsPurchaseEnable(int ageType, long spentInMonth) =>
        MasterData.GetMProductAge(ageType) is not { } age ? AgeTypeResult.NotAgeTypeData
        : age.MaySpend(spentInMonth) ? AgeTypeResult.EnablePurchase
        : AgeTypeResult.OverLimt;

    public void Init(Context context)
    {
        productDatas = context.ProductDatas;
        backButtonForOverlay.ActiveSelf = overlayBackdrop.ActiveSelf = productDatas.IsOverlayView;
    }

    public override void OnAwake()
    {
        products.Show<PurchaseModel>(productDatas.ProductList.Count, (row, i) =>
            row.SetProduct(productDatas.ProductList[i]));
        PurchaseManager.Instance.PurchaseObservable.Where(static response =>
            response.Status == PurchaseResponseStatus.RestoreStart)
            .Subscribe(OnRestore).AddTo(this);
    }

    public void OnClickBuy(ProductData product) => Run(Buy(product));

    IEnumerator<Wait> Buy(ProductData product)
    {
        if (!ShopRules.HasRoomForCrystals(User.TotalCrystal, product.CrystalTotal))
        {
            yield return Wait.For(SHOP.ShopCommon.NoRoomDialog());
            yield break;
        }
        if (Context.AgeType == 0)
        {
            yield return Wait.For(AskAge());
            if (Context.AgeType == 0)
            {
                yield return Wait.For(Cancelled(product));
                yield break;
            }
        }
        if (AgeRefusal(product) is { } refusal)
        {
            yield return Wait.For(refusal);
            yield break;
        }
        // The check delivers what is paid already. Whoever presses that product means it, and not a second one.
        var isPaid = PurchaseManager.Instance.Held.Any(paid => paid.Product.StoreId == product.ProductID);
        bool? isYes = null;
        yield return Wait.For(PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, "OnPurchaseConfirm")
            .Where(_ => !isPaid).SelectMany(_ => Dialog.Instance.AddYesNoDialog(
                Word.DIALOG_PRODUCT_CONFIRM_TITLE, string.Format(Word.DIALOG_PRODUCT_CONFIRM, product.Name), costs: true))
            .Do(answer => isYes = answer));
        if (isYes == true)
            yield return Wait.For(Pay(product).SelectMany(response => ProductPurchaseResponse(product, response)));
        else if (isYes == false)
            yield return Wait.For(Cancelled(product));
    }

    static Observable<Unit> AskAge() => Dialog.Instance
        .AddSelectAgeTypeDialog(new([.. MasterData.GetMProductAgeAll()
        .Where(static age => age.LowAge != 0 || age.UpperAge != 0)]))
        .Where(static answer => answer.Response == DialogResponse.Yes).Do(static answer => Context.AgeType = answer.SelectID)
        .AsUnitObservable();

    static Observable<Unit>? AgeRefusal(ProductData product) =>
        IsPurchaseEnable(Context.AgeType, (long)User.PurchaseMonth.CurrentValue + product.Price) switch
        {
            AgeTypeResult.EnablePurchase => null,
            AgeTypeResult.OverLimt => Dialog.Instance.AddConfirmDialog(Word.DIALOG_LIMIT_OVER_CRYSTAL_MONTHLY_TITLE,
                Word.DIALOG_LIMIT_OVER_CRYSTAL_MONTHLY),
            _ => Dialog.Instance.AddConfirmDialog(Word.DIALOG_NO_AGE_TYPE_TITLE, Word.DIALOG_NO_AGE_TYPE)
        };

    /// <summary>Buys a product. Until that has ended, the player cannot leave the store.</summary>
    Observable<PurchaseResponse> Pay(ProductData product)
    {
        Guard(true);
        var backKey = BackButtonManager.RegisterBackAction(null);
        return PurchaseManager.Instance.Purchase(product.ProductID).Do(onDispose: () =>
        {
            backKey.Dispose();
            Guard(false);
        });
    }

    void Guard(bool isOn)
    {
        touchGuard.Alive()?.ActiveSelf = isOn;
        if (Header.IsInstance)
            Header.Instance.SetActiveTouchGuard(isOn);
    }

    Observable<Unit> ProductPurchaseResponse(ProductData product, PurchaseResponse response)
    {
        if (response.Success)
        {
            ZephrinMeasurement.TrackEvent_Purchase(product.ProductID, $"{product.Price}");
            if (product.LimitCount > 0)
                product.LimitCount--;
            products.Refresh();
            SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0275_shop_buy);
            return Dialog.Instance.AddConfirmDialog(Word.DIALOG_PURCHASE_SUCCESS_TITLE,
                string.Format(Word.DIALOG_PURCHASE_SUCCESS, product.Name));
        }
        if (response.Status == PurchaseResponseStatus.DuringPreviewPurchase)
            return Dialog.Instance.AddConfirmDialog(Word.DIALOG_ALREADY_PURCHASING_TITLE, Word.DIALOG_ALREADY_PURCHASING);
        if (response.ErrorValue == FreeStore.Cancelled)
            return Cancelled(product);
        if (response.ErrorValue == (int)ErrorCode.InsufficientFundsOrvexPoints)
            return PaxoraPurchase.IsOrvex ? OfferPoints(product) : Observable.ReturnUnit();
        if (response.IsOutstanding)
            return Dialog.Instance.AddConfirmDialog(Word.DIALOG_PURCHASE_OUTSTANDING_TITLE,
                response.Advice + string.Format(Word.DIALOG_PURCHASE_OUTSTANDING, product.Name));
        return Dialog.Instance.AddConfirmDialog(Word.DIALOG_PURCHASE_FAILURE_TITLE,
            response.Advice + string.Format(Word.DIALOG_PURCHASE_FAILURE, product.Name))
            .Do(_ => PaxoraPurchase.DisplayedErrorDialog(response.Product));
    }

    static Observable<Unit> OfferPoints(ProductData product) =>
        Dialog.Instance.AddYesNoDialog(Word.DIALOG_PURCHASE_FAILURE_TITLE,
        string.Format(Word.DIALOG_PURCHASE_FAILURE_REASON_Orvex_POINT, product.Name), yes: Environment.OpenStorePage, costs: true)
        .AsUnitObservable();

    void OnRestore(PurchaseResponse response)
    {
        GamePlayerPrefs.Instance.SetInt(GameDefine.KEY_PURCHASE_RESTORE_FAILED, 0);
        var name = productDatas.Find(response.ProductID)?.Name ?? Word.NOT_FOUND_PRODUCT_NAME;
        Dialog.ShowNotice("", string.Format(Word.RESTORE_SUCCESED, name)).AddTo(this);
    }

    static Observable<Unit> Cancelled(ProductData product) =>
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_PURCHASE_CANCEL_TITLE,
            string.Format(Word.DIALOG_PURCHASE_CANCEL, product.Name));
}
