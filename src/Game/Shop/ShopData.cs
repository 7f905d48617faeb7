using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The goods that a shop is opened with, the category that it shows first, and which goods the player has come for.</summary>
public sealed class ShopData(IEnumerable<Goods> list, ShopCategoryType shopCategoryType, Predicate<Goods>? match = null)
{
    /// <summary>By id; what is sold out comes last, in the server's order.</summary>
    public List<Goods> ShopList { get; private set; } = Ordered(list);

    public ShopType EShopType { get; } = ShopCommon.ShopCategoryTypeToShopType(shopCategoryType);

    public ShopCategoryType EShopCategoryType { get; set; } = shopCategoryType;

    public Predicate<Goods>? Match { get; set; } = match;

    public void SetShopData(IEnumerable<Goods> goods) => ShopList = Ordered(goods);

    public IEnumerable<Goods> Of(ShopCategoryType category) => ShopList.Where(goods => goods.CategoryId == (int)category);

    static List<Goods> Ordered(IEnumerable<Goods> goods) =>
        [.. goods.OrderBy(static entry => entry.LimitCount == 0 ? int.MaxValue : entry.Id)];
}

/// <summary>What goods are paid with, or what else sets their shop apart.</summary>
public enum ShopCategoryType
{
    NoneShopCategoryType, PaidCrystal, NormalCrystal, Ether, FriendPoint, TimeLimited, RankMedal = 10, EventPointShop = 20
}

/// <summary>The screen on which a category is sold.</summary>
public enum ShopType { NoneShopType = -1, Normal, EventPoint, TimeLimited, RankMedal }

/// <summary>How a shop was reached, which decides its header and its ways out.</summary>
public enum TransitionType { None, FromNormalShop, FromLimitedShop, FromAfterBattle, BackButtonOnly }

/// <summary>Where the shop is to open: on a category, and from 0 on at the goods with this id.</summary>
public sealed record ShopOpenCondition(ShopCategoryType EShopCategoryType, Predicate<Goods>? Match = null, int PurchaseID = -1);
