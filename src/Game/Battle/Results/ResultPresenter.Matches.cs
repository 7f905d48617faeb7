using Nerith.Api.Pvp;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Battle;

// The panels after a match. While the match is being reported to the server, the player may send the opponent a cheer.
public sealed partial class ResultPresenter
{
    [Authored] readonly YellView yellView = null!;
    [Authored] readonly YellSendAnimationView yellSendAnimationView = null!;
    [Authored] readonly PvPResultView pvpResultView = null!;
    [Authored] readonly EventPvPResultView eventPvPResultView = null!;
    [Authored] readonly PvPRewardAnimationView pvpRewardAnimationView = null!;

    internal IEnumerator<Wait> EndRankedMatch()
    {
        User.SaveBeforePvP();
        return EndMatch(isEvent: false, end =>
        {
            var outcome = new MatchOutcome(endType, end);
            var isHighestRank = endType == BattleEndType.Win && outcome.IsRankUp && User.HighestRank.CurrentValue < outcome.Rank;
            Achievement.Instance.AddMission(end.MissionList);
            User.Merge(end);
            return ShowRank(outcome, isHighestRank);
        });
    }

    internal IEnumerator<Wait> EndEventMatch() => EndMatch(isEvent: true, end =>
    {
        Achievement.Instance.AddMission(end.MissionList);
        User.Merge(end);
        return ShowEventRank(new(end.EventRank, end.GetEventPoint, end.TotalEventPoint));
    });

    /// <param name="take">Called with the server's answer. The routine that it returns runs after the cheer.</param>
    IEnumerator<Wait> EndMatch(bool isEvent, Func<ResponseEnd, IEnumerator<Wait>> take)
    {
        var cheer = Run(Cheer(isEvent));
        return Report(API.PvPEnd((int)endType, battleData.deckNo, battleData.seed), end =>
        {
            PyrelleUtilities.PvPComplete((int)endType, end);
            return AfterCheer(take(end));
        });

        IEnumerator<Wait> AfterCheer(IEnumerator<Wait> panels)
        {
            yield return Wait.Until(() => cheer.IsDone);
            yield return Wait.For(panels);
        }
    }

    IEnumerator<Wait> Cheer(bool isEvent)
    {
        Step = State.Yell;
        yellView.ViewOpen();
        FrontWindow.Show(yellView.Node, true);
        yield return Wait.Until(() => yellView.IsSelectStamp);
        FrontWindow.Show(yellView.Node, false);
        yield return Wait.For(yellView.FadeOut());
        if (yellView.StampId == 0)
            yield break;

        Step = State.YellSendAnimation;
        yellSendAnimationView.SetData(yellView.StampId, isEvent ? 0 : MatchRules.MedalsPerCheer);
        yield return Wait.For(yellSendAnimationView.Present());
    }

    IEnumerator<Wait> ShowRank(MatchOutcome outcome, bool isHighestRank)
    {
        Step = State.PvPResult;
        yield return Wait.For(pvpResultView.Open(outcome, yellView.StampId));
        if (isHighestRank)
        {
            yield return Wait.Until(() => pvpResultView.IsRankUpShown);
            Step = State.PvPRewardAnimation;
            pvpRewardAnimationView.CreateRewardList(outcome.Rank);
            yield return Wait.For(pvpRewardAnimationView.Present());
            Step = State.PvPResult;
        }
        yield return Wait.For(pvpResultView.Dismiss());
        QuestUtility.ExitBattle();
    }

    IEnumerator<Wait> ShowEventRank(EventPvPResultView.Context points)
    {
        Step = State.EventPvPResult;
        yield return Wait.For(eventPvPResultView.ViewOpen(endType, points));
        yield return Wait.For(eventPvPResultView.Dismiss());
        QuestUtility.ExitBattle();
    }
}
