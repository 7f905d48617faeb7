using Nerith.Api.DataReward;

namespace Nerith.Server;

/// <summary>
/// The points of events, which bring rewards on their way up, and the medals, which are spent in the event's shop.
/// </summary>
static class EventLadder
{
    public static int EventPoints(this Player player, int eventId) =>
        player.User.EventStatusList.FirstOrDefault(status => status.EventId == eventId)?.EventPoint ?? 0;

    /// <summary>The ranking by points. Each round of an event has one of its own.</summary>
    /// <param name="start">The start of the round, if it is not the present one.</param>
    public static Scoreboard EventScores(this Realm realm, int eventId, string? start = null) =>
        realm.Scores($"event {eventId} of {start ?? realm.Master.Row<MEvent>(eventId).StartAt}");

    /// <summary>
    /// Adds points and medals. Returns the rewards that the player has passed, for the caller to hand out.
    /// </summary>
    public static List<Reward> GainEventPoints(this Player player, int eventId, int points, int medals)
    {
        player.TurnRounds();
        player.Give(eRewardTypes.EventPoint, eventId, medals);
        var status = player.EventStatus(eventId);
        var before = status.EventPoint;
        status.EventPoint = (int)Math.Min((long)before + points, int.MaxValue);
        player.Realm.EventScores(eventId).Add(player, points);
        player.Raise(new EventPointsReached(eventId, status.EventPoint));
        return
        [
            .. from step in LadderOf(player.Realm.Master, eventId)
               where step.Points > before && step.Points <= status.EventPoint
               select step.Reward
        ];
    }

    /// <summary>
    /// Every round's points count from zero, so that its rewards can be earned again. The medals stay.
    /// </summary>
    [Listener]
    static void End(Player player, EventRoundEnded news) =>
        player.User.EventStatusList.FirstOrDefault(status => status.EventId == news.EventId)?.EventPoint = 0;

    /// <summary>The rewards of an event by their points. Each kind of event has a table of its own.</summary>
    static IEnumerable<(int Points, Reward Reward)> LadderOf(MasterTables master, int eventId)
    {
        return
        [
            .. from row in master.PointRewardsOf(eventId)
               select Rung(row.EventPoint, row.RewardType, row.RewardId, row.RewardQuantity),
            .. from row in master.RaidPointRewardsOf(eventId)
               select Rung(row.EventPoint, row.RewardType, row.RewardId, row.RewardQuantity),
            .. from row in master.RankPointRewardsOf(eventId)
               select Rung(row.EventPoint, row.RewardType, row.RewardId, row.RewardQuantity)
        ];

        static (int, Reward) Rung(int points, int type, int id, int quantity) =>
            (points, new() { RewardType = type, RewardId = id, Quantity = quantity });
    }
}

public sealed record EventPointsReached(int EventId, int Points) : Announcement;
