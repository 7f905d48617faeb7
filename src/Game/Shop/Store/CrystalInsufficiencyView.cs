namespace Nerith.UI.SHOP;

public sealed class CrystalInsufficiencyView : UIView
{
    /// <summary>Runs when the store opens, and gets its screen, for example to add callbacks.</summary>
    public Action<UIView>? OnOpenShopView { get; set; }
}
