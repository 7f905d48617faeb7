using Nerith.UI;

namespace Nerith.Battle;

// The panels after a match.
public sealed partial class ResultPresenter
{
    [Authored] readonly YellView yellView = null!;
    [Authored] readonly YellSendAnimationView yellSendAnimationView = null!;
    [Authored] readonly PvPResultView pvpResultView = null!;
    [Authored] readonly EventPvPResultView eventPvPResultView = null!;
    [Authored] readonly PvPRewardAnimationView pvpRewardAnimationView = null!;

    /// <summary>Lets the player cheer the opponent; the routine ends when the cheer is sent or declined.</summary>
    internal Routine Cheer(bool isEvent) => Run(ChooseCheer(isEvent));

    IEnumerator<Wait> ChooseCheer(bool isEvent)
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

    internal IEnumerator<Wait> ShowRank(MatchOutcome outcome, bool isHighestRank)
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

    internal IEnumerator<Wait> ShowEventRank(EventPvPResultView.Context points)
    {
        Step = State.EventPvPResult;
        yield return Wait.For(eventPvPResultView.ViewOpen(EndType, points));
        yield return Wait.For(eventPvPResultView.Dismiss());
        QuestUtility.ExitBattle();
    }
}
