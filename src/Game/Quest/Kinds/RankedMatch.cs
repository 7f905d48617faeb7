using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Quests;

/// <summary>A match that counts for the player's rank.</summary>
sealed class RankedMatch : Matches
{
    public override QuestType Type => QuestType.PvP;

    public override BattleCategory? Category => BattleCategory.PvP;

    public override string Name => Word.PVP_BASIC;

    public override void Choose()
    {
        base.Choose();
        IsInEvent = false;
    }

    public override IEnumerator<Wait> ShowResult(ResultPresenter results)
    {
        User.SaveBeforePvP();
        return Report(results, end =>
        {
            var outcome = new MatchOutcome(results.EndType, end);
            var isHighestRank = outcome is { EndType: BattleEndType.Win, IsRankUp: true } && User.HighestRank.CurrentValue < outcome.Rank;
            Achievement.Instance.AddMission(end.MissionList);
            User.Merge(end);
            return results.ShowRank(outcome, isHighestRank);
        });
    }
}
