namespace Nerith.UI.SHOP;

/// <summary>The goods of a shop.</summary>
public sealed partial class ShopListView
{
    /// <summary>Tells that what the player has come for is sold out.</summary>
    public static Observable<Unit> LackDialog() => Dialog.Instance.AddConfirmDialog("", "商品は現在品切れです。");
}
