using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The goods of a shop, and the category that it shows first.</summary>
/// <param name="match">Finds the goods that the shop was opened for, if any.</param>
public sealed class ShopData(IEnumerable<Goods> list, ShopCategoryType shopCategoryType, Predicate<Goods>? match = null)
{
    /// <summary>The goods by id. Those that are sold out come last, in the server's order.</summary>
    public List<Goods> ShopList { get; private set; } = Ordered(list);

    public ShopType EShopType { get; } = ShopCommon.ShopCategoryTypeToShopType(shopCategoryType);

    public ShopCategoryType EShopCategoryType { get; set; } = shopCategoryType;

    public Predicate<Goods>? Match { get; set; } = match;

    public void SetShopData(IEnumerable<Goods> goods) => ShopList = Ordered(goods);

    public IEnumerable<Goods> Of(ShopCategoryType category) =>
        ShopList.Where(goods => goods.CategoryId == (int)category);

    static List<Goods> Ordered(IEnumerable<Goods> goods) =>
        [.. goods.OrderBy(static entry => entry.LimitCount == 0 ? int.MaxValue : entry.Id)];
}

/// <summary>The categories of goods: by currency, or by a special shop.</summary>
public enum ShopCategoryType
{
    NoneShopCategoryType, PaidCrystal, NormalCrystal, Ether, FriendPoint, TimeLimited, RankMedal = 10, EventPointShop = 20
}

/// <summary>The screen on which a category is sold.</summary>
public enum ShopType { NoneShopType = -1, Normal, EventPoint, TimeLimited, RankMedal }

/// <summary>From where a shop was opened. This decides its header and where it leads back to.</summary>
public enum TransitionType { None, FromNormalShop, FromLimitedShop, FromAfterBattle, BackButtonOnly }

/// <summary>The category that the shop shows first, and the goods whose amount it asks for at once.</summary>
/// <param name="PurchaseID">The id of those goods; negative for none.</param>
public sealed record ShopOpenCondition(ShopCategoryType EShopCategoryType, Predicate<Goods>? Match = null,
    int PurchaseID = -1);
