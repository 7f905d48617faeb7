using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Tells the player that her crystals are not enough, and leads her to the store.</summary>
public sealed class CrystalInsufficiencyPresenter : UIPresenter<CrystalInsufficiencyPresenter.Argument>
{
    [Authored] readonly CrystalInsufficiencyView view = null!;
    [Authored] readonly CrystalShortfall shortfall = null!;

    bool isOverlayCrystalShop;

    protected override void OnAwake(Argument argument)
    {
        isOverlayCrystalShop = argument.IsOverlayCrystalShop;
        shortfall.Initialize(argument);
    }

    void GoToStore() => API.UserGet().SelectMany(static _ => PurchasePresenter.APIProductGet()).Subscribe(products =>
    {
        if (!isOverlayCrystalShop)
            MainCanvas.Instance.DeleteAllOverlayView();
        if ((isOverlayCrystalShop ? MainCanvas.AddOverlayPurchaseView(products) : MainCanvas.AddPurchaseView(products)) is not { } store)
            return;
        if (isOverlayCrystalShop)
            store.AddCloseComplateCallback = view.Close;
        view.OnOpenShopView?.Invoke(store);
    }).AddTo(this);

    /// <param name="IsOverlayCrystalShop">The store opens over the screen instead of in its place.</param>
    public sealed record Argument(int RequireCrystalNum, DispCrystalInfoType CrystalType = DispCrystalInfoType.PaidAndNormalCrystal,
        bool IsOverlayCrystalShop = false);
}
