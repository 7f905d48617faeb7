using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The rules that all shops share.</summary>
public static partial class ShopCommon
{
    public static ShopType ShopCategoryTypeToShopType(ShopCategoryType category)
    {
        var type = category switch
        {
            >= ShopCategoryType.PaidCrystal and <= ShopCategoryType.FriendPoint => ShopType.Normal,
            ShopCategoryType.TimeLimited => ShopType.TimeLimited,
            ShopCategoryType.RankMedal => ShopType.RankMedal,
            ShopCategoryType.EventPointShop => ShopType.EventPoint,
            _ => ShopType.Invalid
        };
        if (type == ShopType.Invalid)
            Log.Error($"Invalid category type. {category}");
        return type;
    }

    /// <summary>Whether the goods that the player has come for are missing or sold out.</summary>
    public static bool IsLackPurchaseID(IEnumerable<Goods>? list, int purchaseID) =>
        list is null || purchaseID >= 0 && list.FirstOrDefault(goods => goods.Id == purchaseID) is null or { LimitCount: 0 };
}
