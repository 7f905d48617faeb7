/*
 * Adapts the shared match flow to an event's ranking. Choose marks the match as an event's, and
 * ShowResult takes over the answer and shows the event rank instead of the usual result.
 */
using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Quests;

/// <summary>A match that counts for an event's own ranking.</summary>
sealed class EventMatch : Matches
{
    public override QuestType Type => QuestType.EventPvP;

    public override BattleCategory? Category => BattleCategory.EventPvP;

    public override string Name => Word.PVP_EVENT;

    /// <summary>Its matches take no tries.</summary>
    public override string Stake => "";

    public override string RetireQuestion => "リタイアすると敗北となります。\nよろしいですか？";

    /// <summary>
    /// Start in the base class calls this before the battle is fetched, so the flag is set by the
    /// time Fetch sends it and Report picks the cheer.
    /// </summary>
    public override void Choose()
    {
        base.Choose();
        IsInEvent = true;
    }

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => Report(results, end =>
    {
        // Missions and user data are taken over before the rank routine is made. Report runs that
        // routine after the cheer is done.
        Achievement.Instance.AddMission(end.MissionList);
        User.Merge(end);
        return results.ShowEventRank(new(end.EventRank, end.GetEventPoint, end.TotalEventPoint));
    });
}
