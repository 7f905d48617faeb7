using Nerith.Api.DataReward;
using Nerith.Api.Pvp;

namespace Nerith.UI;

/// <summary>Lists the conditions and the rewards of all ranks above the first.</summary>
public sealed class PvPRankRewardsPresenter : UIPresenter<PvPRankRewardsPresenter.Context>
{
    public sealed record Context(ResponseTop Response);

    [Authored] readonly Text rankText = null!;
    [Authored] readonly CellList list = null!;

    protected override void OnAwake(Context data)
    {
        // If the server's answer has not come yet, its place is taken by an empty one. LocalUser has the last known ranks.
        var (rank, highest) = data.Response.UserData is { } user
            ? (user.Rank, user.HighestRank)
            : (LocalUser.Instance.Rank.CurrentValue, LocalUser.Instance.HighestRank.CurrentValue);
        rankText.Value = $"{rank}";
        var rows = MasterData.GetMMatchRankAll().Where(static row => row.Rank > 1).ToList();
        list.Show<RankReward>(rows.Count, (cell, index) => cell.Set(rows[index], highest));
        // Scrolls to the next rank that the player can reach.
        list.Content.ScrollTo(rows.Count(row => row.Rank < highest));
    }
}

/// <summary>One rank with its conditions and rewards.</summary>
public sealed class RankReward : Component
{
    [Authored] readonly Text rankText = null!, totalWinsConditionNumText = null!, continuityWinsConditionNumText = null!;
    [Authored] readonly Scenode continuityWinsCondition = null!, obtainedMarkObject = null!;
    [Authored] readonly IconRow rewards = null!;

    public void Set(MMatchRank row, int highestRank)
    {
        rankText.Value = $"{row.Rank}";
        obtainedMarkObject.ActiveSelf = row.Rank <= highestRank;
        totalWinsConditionNumText.Value = $"{row.TotalWins}";
        continuityWinsCondition.ActiveSelf = row.ContinuityWins != 0;
        continuityWinsConditionNumText.Value = $"{row.ContinuityWins}";
        rewards.Show(MasterData.GetMMatchRankRewardAll().Where(reward => reward.GroupNo == row.Rank),
            static (icon, reward) =>
            icon.SetItem(new Reward { RewardType = reward.Type, RewardId = reward.RewardId, Quantity = reward.Quantity }));
    }
}
