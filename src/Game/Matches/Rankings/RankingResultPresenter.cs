/*
 * Shows how a ranking ended: OnAwake looks the ranking up in the master data by its id, gives the
 * view its name and the player's place, and then the rewards which that place wins. An id without
 * a ranking gives the text for none and hides the reward area.
 */
using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>The player's final place in a ranking that has ended, and its rewards.</summary>
public sealed class RankingResultPresenter : UIPresenter<RankingResultArgument>
{
    [Authored] readonly RankingResultView view = null!;

    protected override void OnAwake(RankingResultArgument argument)
    {
        var ranking = MasterData.GetMRanking(argument.RankingID);
        view.Show(ranking, argument.RankingOrder);
        view.SetRewards(ranking is null ? [] : RankingRewards(ranking.EventId, argument.RankingOrder));
    }

    /// <summary>
    /// The null response makes RankingRewardData take its lines from the master data, so nothing is
    /// fetched. Both ends of a line count: with Upper 11 and Lower 50, place 50 wins and 51 does
    /// not. Master data lines have three reward slots, and the last filter drops the empty ones.
    /// </summary>
    static IEnumerable<Reward> RankingRewards(int eventId, int order) =>
        from line in new RankingRewardData(null, eventId).RankingRewardList
        where line.IsWonBy(order)
        from reward in line.Rewards
        where reward is { RewardType: not 0, Quantity: > 0 }
        select reward;
}

public sealed record RankingResultArgument(int RankingID = -1, int RankingOrder = -1);

public sealed class RankingResultView : UIView
{
    [Authored] readonly Text rankingName = null!, rankingOrder = null!;
    [Authored] readonly UISwitch crown = null!;
    [Authored] readonly List<RankRange> ranges = [];
    [Authored] readonly Scenode rewardArea = null!;
    [Authored] readonly IconRow rewards = null!;

    public void Show(MRanking? ranking, int order)
    {
        rankingName.Value = ranking is null ? Word.RANKING_LATEST_NULL : string.Format(Word.RANKING_LATEST, ranking.Name);
        rankingOrder.Value = $"{order}";
        // The first range that holds the place decides, so the order of the list matters where
        // ranges overlap.
        crown.SetMode(ranges.Find(range => range.Holds(order))?.Mode ?? SwitchMode.PatternD);
    }

    public void SetRewards(IEnumerable<Reward> won)
    {
        var shown = won.ToList();
        rewardArea.ActiveSelf = shown.Count > 0;
        rewards.Show(shown, static (icon, reward) => icon.SetItem(reward));
    }
}
