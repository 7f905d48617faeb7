using Nerith.Api.DataReward;

namespace Nerith.Rules;

/// <summary>The rewards that the rows of outings name. Each row has fixed places for them; a place without an id is empty.</summary>
public static class OutingRewards
{
    public static Reward?[] RewardSlots(this MDatingSpot row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
        Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2),
        Slot(row.RewardType3, row.RewardId3, row.RewardQuantity3)
    ];

    public static Reward?[] RewardSlots(this MDatingItem row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1), Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2)
    ];

    public static Reward?[] RewardSlots(this MDatingReturnReward row) =>
    [
        Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1), Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2)
    ];

    /// <summary>What to draw a return present from.</summary>
    public static List<Reward?> Lots(this MDatingReturnReward row) =>
        OutingRules.Lots(row.RewardSlots().Zip([row.RewardWeight1, row.RewardWeight2]));

    static Reward? Slot(int type, int id, int quantity) =>
        id > 0 ? new Reward { RewardType = type, RewardId = id, Quantity = quantity } : null;
}
