using Nerith.Api.DataReward;
using Nerith.Api.Shop;

namespace Nerith.Rules;

/// <summary>
/// Rewards that a row names in numbered columns: RewardType1, RewardId1, RewardQuantity1 and so on. The lists have all
/// places of the row; an empty one has the type 0.
/// </summary>
public static class RewardSlots
{
    /// <summary>The rewards in a row's numbered columns. Without a row, all of them are empty.</summary>
    public static Reward[] Slots(this MQuestReward? row) => row is null ? [new(), new(), new()] :
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3)
    ];

    public static Reward[] Slots(this MRaidBattleReward row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3)
    ];

    public static Reward[] Slots(this MGachaBonus row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3)
    ];

    public static Reward[] Slots(this MDatingSpot row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3)
    ];

    public static Reward[] Slots(this MDatingItem row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2)
    ];

    public static Reward[] Slots(this MDatingReturnReward row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2)
    ];

    public static Reward[] Slots(this MShop row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3),
        Slot(row.RewardType4, row.RewardId4, row.RewardQuantity4),
        Slot(row.RewardType5, row.RewardId5, row.RewardQuantity5),
        Slot(row.RewardType6, row.RewardId6, row.RewardQuantity6)
    ];

    public static Reward[] Slots(this Goods goods) =>
    [
        Slot(goods.RewardType1, goods.RewardId1, goods.RewardQuantity1),
        Slot(goods.RewardType2, goods.RewardId2, goods.RewardQuantity2),
        Slot(goods.RewardType3, goods.RewardId3, goods.RewardQuantity3),
        Slot(goods.RewardType4, goods.RewardId4, goods.RewardQuantity4),
        Slot(goods.RewardType5, goods.RewardId5, goods.RewardQuantity5),
        Slot(goods.RewardType6, goods.RewardId6, goods.RewardQuantity6)
    ];

    static Reward Slot(int type, int id, int quantity) =>
        new() { RewardType = type, RewardId = id, Quantity = quantity };
}
