using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The rules that all shops share.</summary>
public static class ShopCommon
{
    public static ShopType ShopCategoryTypeToShopType(ShopCategoryType category)
    {
        var type = category switch
        {
            >= ShopCategoryType.PaidCrystal and <= ShopCategoryType.FriendPoint => ShopType.Normal,
            ShopCategoryType.TimeLimited => ShopType.TimeLimited,
            ShopCategoryType.RankMedal => ShopType.RankMedal,
            ShopCategoryType.EventPointShop => ShopType.EventPoint,
            _ => ShopType.NoneShopType
        };
        if (type == ShopType.NoneShopType)
            Log.Error($"Invalid category type. {category}");
        return type;
    }

    /// <summary>
    /// Whether the goods that the shop was opened for are missing or sold out. A negative id asks for none.
    /// </summary>
    public static bool IsLackPurchaseID(IEnumerable<Goods>? list, int purchaseID) =>
        list is null || purchaseID >= 0 && list.FirstOrDefault(goods => goods.Id == purchaseID) is null or { LimitCount: 0 };

    public static Goods? FindGoods(IEnumerable<Goods>? list, ShopCategoryType category, int itemId) =>
        list?.FirstOrDefault(goods => goods.CategoryId == (int)category && goods.RewardId1 == itemId);

    /// <summary>The price of a single purchase after the discount, rounded down.</summary>
    public static int GetCounsumeQuantityIncludeSale(Goods goods) =>
        ShopRules.Discounted(goods.ConsumeQuantity, goods.ConsumeDiscount);

    /// <summary>The player's balance in the currency of the goods.</summary>
    public static int GetNowCurrencyValue(Goods goods)
    {
        var user = LocalUser.Instance;
        return (eRewardTypes)goods.ConsumeType switch
        {
            eRewardTypes.FriendPoint => user.FriendPoint.CurrentValue,
            eRewardTypes.RankMedal => user.Medal.CurrentValue,
            eRewardTypes.Money => user.Gold.CurrentValue,
            eRewardTypes.EventPoint => GetEventCurrency(goods.ConsumeId),
            eRewardTypes.Crystal when IsPaidOnly(goods) => user.PaidCrystal.CurrentValue,
            eRewardTypes.Crystal when goods.ConsumeId == GameDefine.NORMAL_AND_PAID_CRYSTAL_CONSUME_ID => user.TotalCrystal,
            _ => 0
        };
    }

    public static int GetEventCurrency(int eventId) =>
        LocalUser.Instance.EventStatusList.FirstOrDefault(status => status.EventId == eventId)?.EventCurrency ?? 0;

    public static bool IsPaidOnly(Goods goods) =>
        goods is { ConsumeType: (int)eRewardTypes.Crystal, ConsumeId: GameDefine.PAID_CRYSTAL_ONLY_CONSUME_ID };

    /// <summary>How many of the goods the player can buy at once, by balance and stock.</summary>
    public static int GetPurchasableQuantity(int currency, Goods goods)
    {
        var price = GetCounsumeQuantityIncludeSale(goods);
        var affordable = price == 0 ? 0 : currency / price;
        return goods.LimitCount >= 1 && affordable > goods.LimitCount
            ? goods.LimitCount
            : Math.Min(affordable, GameDefine.MAX_SHOP_LIMIT_NUM);
    }

    /// <summary>
    /// How many of the goods the player can buy before one of their items reaches the limit of the inventory.
    /// </summary>
    public static int GetRoom(Goods goods) => GetValidRewardDataList(goods)
        .Min(static item => (GameDefine.ITEM_LIMIT_CAPACITY - item.Held) / Math.Max(item.quantity, 1)) ?? int.MaxValue;

    /// <summary>
    /// The rewards that goods contain. Of their six slots, empty ones are left out; gold and the growth pass have no
    /// id.
    /// </summary>
    public static List<BuyItem> GetValidRewardDataList(Goods? goods) => goods is null ? [] :
    [
        .. goods.Slots().Select(static slot => new BuyItem((eRewardTypes)slot.RewardType, slot.RewardId, slot.Quantity))
            .Where(static item => item.id > 0 || item.type is eRewardTypes.Money or eRewardTypes.SubScription)
    ];

    public static void PlayShopBGM() => SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0017_ev_21, SoundUtility.FADE);

    public static Observable<Unit> NoRoomDialog() =>
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_LIMIT_OVER_CRYSTAL_TITLE, Word.DIALOG_LIMIT_OVER_CRYSTAL);

    /// <summary>A price for a dark background, in red if the player cannot pay it.</summary>
    public static string PriceText(int price, bool isShortage) =>
        isShortage ? $"<color=#FFABA2>{price:#,0}</color>" : $"{price:#,0}";
}
