using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Says that the player has too few crystals, and leads to the store.</summary>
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
        var store = isOverlayCrystalShop ? MainCanvas.AddOverlayPurchaseView(products)
            : MainCanvas.AddPurchaseView(products);
        if (store is null)
            return;
        if (isOverlayCrystalShop)
            store.AfterClose += view.Close;
        view.OnOpenShopView?.Invoke(store);
    }).AddTo(this);

    /// <param name="IsOverlayCrystalShop">Whether the store opens over the present screen instead of replacing
    /// it.</param>
    public sealed record Argument(int RequireCrystalNum,
        DispCrystalInfoType CrystalType = DispCrystalInfoType.PaidAndNormalCrystal,
        bool IsOverlayCrystalShop = false);
}
