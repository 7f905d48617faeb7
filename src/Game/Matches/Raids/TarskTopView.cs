/*
 * Draws the raid event's main screen from what its presenter passes in. SetEventInfo fills in the
 * pictures, the period and whether the event is running, and is called once on opening. SetRaids
 * shows what depends on the list of raids, and is called again whenever that list may have
 * changed.
 */
using Nerith.Api.DataRaid;

namespace Nerith.UI;

public sealed class TarskTopView : UIView
{
    [Authored] readonly DownloadedArt boss = null!;
    [Authored] readonly ItemIcon eventBg = null!, banner = null!;
    [Authored] readonly Text eventPeriod = null!;
    [Authored] readonly UISwitch inProgressSwitch = null!;
    [Authored] readonly Text inProgressNum = null!;
    [Authored] readonly Scenode rewardBadge = null!, infoObject = null!, endedObject = null!;
    /// <summary>
    /// Shown only while the event is running; endedObject is shown otherwise.
    /// </summary>
    [Authored] readonly List<Scenode> whileHolding = [];

    [Authored] public EventPurse Purse { get; } = null!;

    public void SetEventInfo(MEvent mEvent, bool isHolding)
    {
        eventBg.SetItem(ItemIconType.EventBG, mEvent.Type);
        banner.SetItem(ItemIconType.TarskBanner, mEvent.Type);
        var start = GameCalendar.Parse(mEvent.StartAt);
        var end = GameCalendar.Parse(mEvent.EndAt);
        // The quotes keep the slashes as they are; unquoted, they would become the date separator
        // of the current culture.
        eventPeriod.Value = string.Format(Word.UNTIL_DATE, $"{start:yyyy'/'MM'/'dd HH:mm}～{end:yyyy'/'MM'/'dd HH:mm}");
        // Events end at the beginning of a day, so their last day is the one before.
        infoObject.ActiveSelf = isHolding && end is { } last && GameCalendar.DayOf(last.AddSeconds(-1)) == TimeEx.Today;
        whileHolding.ForEach(node => node.ActiveSelf = isHolding);
        endedObject.ActiveSelf = !isHolding;
    }

    /// <param name="hardest">The hardest boss that the player can look for.</param>
    public void SetRaids(IReadOnlyList<RaidData> raids, TarskTarget hardest)
    {
        hardest.ShowBoss(boss);
        // The whole list counts here, including defeated bosses whose reward is waiting.
        inProgressSwitch.SetMode(raids.Count > 0 ? SwitchMode.PatternB : SwitchMode.PatternA);
        inProgressNum.Value = $"{raids.Count}";
        rewardBadge.ActiveSelf = raids.Any(QuestUtility.IsEnableReceiveTarskGrellReward);
    }
}
