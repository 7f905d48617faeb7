using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>A shop that sells one category of goods.</summary>
public abstract class SingleFunctionShopViewBase : UIView
{
    [Authored] readonly CellList goodsList = null!;
    [Authored] readonly ShopCategoryType category = ShopCategoryType.NoneShopCategoryType;

    /// <summary>The shop's name for its currency in the notice that the player has too little of it.</summary>
    [Authored] readonly string exchangeItemName = "アイテム";

    ShopData shopData = null!;
    Checkout checkout = null!;

    public void Initialize(ShopData data)
    {
        shopData = data;
        checkout = new Checkout(this, data, Preparation, exchangeItemName);
        BeforeShow += Preparation;
        Preparation();
    }

    public void SetHeaderMode(HeaderMode mode) => HeaderMode = mode;

    protected virtual bool Lists(Goods goods) => true;

    protected virtual void ShopItemSelect(Goods goods) => checkout.ClickSellItem(goods);

    void Preparation()
    {
        var goods = shopData.Of(category).Where(Lists).ToList();
        goodsList.Show<ShopSellItem>(goods.Count,
            (cell, i) => cell.Set(goods[i], ShopItemSelect, checkout.LongTapSellItem), keepPosition: true);
    }
}
