using Nerith.Api.DataReward;

namespace Nerith.Rules;

/// <summary>Which of the rewards in the outings' rows count: those with an id.</summary>
public static class OutingRewards
{
    public static IEnumerable<Reward> Named(this IEnumerable<Reward> slots) =>
        slots.Where(static slot => slot.RewardId > 0);

    /// <summary>
    /// One of the row's rewards by their weights. Null if none has any weight, or if an empty slot was drawn.
    /// </summary>
    public static Reward? Draw(this MDatingReturnReward row, IRandom random)
    {
        (Reward Reward, int Weight)[] lots = [.. row.Slots().Zip([row.RewardWeight1, row.RewardWeight2])];
        if (lots.All(static lot => lot.Weight == 0))
            return null;
        var drawn = random.Pick(lots, static lot => lot.Weight).Reward;
        return drawn.RewardId > 0 ? drawn : null;
    }
}
