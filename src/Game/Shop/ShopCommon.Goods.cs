using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

// What goods cost and hold.
public static partial class ShopCommon
{
    /// <summary>The price of one after the discount, rounded down.</summary>
    public static int GetCounsumeQuantityIncludeSale(Goods goods) => (int)((100L - goods.ConsumeDiscount) * goods.ConsumeQuantity / 100);

    /// <summary>The filled ones of the six places for rewards. Gold needs no id.</summary>
    public static List<BuyItem> GetValidRewardDataList(Goods? goods) => goods is null ? [] :
    [
        .. new BuyItem[]
        {
            new((eRewardTypes)goods.RewardType1, goods.RewardId1, goods.RewardQuantity1),
            new((eRewardTypes)goods.RewardType2, goods.RewardId2, goods.RewardQuantity2),
            new((eRewardTypes)goods.RewardType3, goods.RewardId3, goods.RewardQuantity3),
            new((eRewardTypes)goods.RewardType4, goods.RewardId4, goods.RewardQuantity4),
            new((eRewardTypes)goods.RewardType5, goods.RewardId5, goods.RewardQuantity5),
            new((eRewardTypes)goods.RewardType6, goods.RewardId6, goods.RewardQuantity6),
        }.Where(static item => item.id > 0 || item.type == eRewardTypes.Money)
    ];
}
