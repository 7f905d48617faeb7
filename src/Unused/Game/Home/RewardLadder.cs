using Nerith.Api.DataReward;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>The steps of the season's tiers or of the current event's points, each with what it brings.</summary>
public sealed class RewardLadder : Component
{
    [Authored] readonly PointRewardPresenter.OperateType kind = default;
    [Authored] readonly CellList list = null!;

    /// <param name="reached">The tier or the event points that the player has reached.</param>
    public void Show(int reached)
    {
        var steps = (kind == PointRewardPresenter.OperateType.Tier ? Tiers() : Points()).ToList();
        list.Show<RewardLadderRow>(steps.Count, (row, i) => row.Show(steps[i].Step, steps[i].Reward, steps[i].Need <= reached));
    }

    static IEnumerable<(string Step, Reward Reward, int Need)> Tiers() =>
        from tier in MasterData.GetMBattlepassTierXpStageAll()
        let row = MasterData.GetMBattlepassTierReward(tier.BaseTierXpRewardId)
        where row is not null
        orderby tier.Tier
        select ($"LV{tier.Tier}", RewardOf(row.RewardType, row.RewardId, row.RewardQuantity), tier.Tier);

    static IEnumerable<(string Step, Reward Reward, int Need)> Points() =>
        from row in MasterData.Tables.PointRewardsOf(ResumeSettings.Instance.EventID.Value)
        select ($"{row.EventPoint:N0}pt", RewardOf(row.RewardType, row.RewardId, row.RewardQuantity), row.EventPoint);

    static Reward RewardOf(int type, int id, int quantity) => new() { RewardType = type, RewardId = id, Quantity = quantity };
}

public sealed class RewardLadderRow : Component
{
    [Authored] readonly Text step = null!, rewardName = null!;
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Scenode reached = null!;

    public void Show(string stepName, Reward reward, bool isReached)
    {
        step.Value = stepName;
        icon.SetItem(reward);
        rewardName.Value = MasterData.GetRewardName((eRewardTypes)reward.RewardType, reward.RewardId) ?? "";
        reached.ActiveSelf = isReached;
    }
}
