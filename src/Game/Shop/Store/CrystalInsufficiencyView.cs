namespace Nerith.UI.SHOP;

public sealed class CrystalInsufficiencyView : UIView
{
    /// <summary>Is handed the store as it opens, to hang callbacks on it.</summary>
    public Action<UIView>? OnOpenShopView { get; set; }
}
