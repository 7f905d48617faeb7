namespace Nerith.Rules;

/// <summary>
/// The rewards on the way up an event's points. Of two at the same height the one with the lower id comes first.
/// </summary>
public static class PointLadders
{
    public static IEnumerable<MEventPointReward> PointRewardsOf(this MasterTables master, int eventId) =>
        master.Rows<MEventPointReward>().Where(row => row.EventId == eventId)
            .OrderBy(static row => (row.EventPoint, row.Id));

    public static IEnumerable<MRaidPointReward> RaidPointRewardsOf(this MasterTables master, int eventId) =>
        master.Rows<MRaidPointReward>().Where(row => row.EventId == eventId)
            .OrderBy(static row => (row.EventPoint, row.Id));

    public static IEnumerable<MRankPointReward> RankPointRewardsOf(this MasterTables master, int eventId) =>
        master.Rows<MRankPointReward>().Where(row => row.EventId == eventId)
            .OrderBy(static row => (row.EventPoint, row.Id));
}
