using Nerith.Api.DataEventStatus;
using Nerith.Api.Pvp;

namespace Nerith.Server;

/// <summary>
/// The event of ranked matches. Its matches take no tickets and bring points; the players with the most points at the
/// end of a round get the best prizes. The event has no medals, so the field for them holds the player's place.
/// </summary>
static class MatchEvent
{
    const int SecondsBetweenVisits = 60 * 60;

    /// <summary>The matches that the keenest resident plays in a day. Most play far fewer.</summary>
    const double MostMatches = 8;

    /// <summary>Everybody is keen on something new: before the first day is over, this share of a day is played.</summary>
    const double Opening = 0.5;

    [State("match event")]
    sealed class Attendance
    {
        /// <summary>When the residents' points were last counted.</summary>
        public long CountedAt { get; set; }
    }

    /// <summary>The player's standing in the present round.</summary>
    public static EventStatus EnterMatchEvent(this Player player)
    {
        var realm = player.Realm;
        var running = realm.Running(eEventTypes.PvP) ?? throw new GameError(Battles.Refused, "イベントは終了しました");
        LetResidentsPlay(realm, running);
        player.TurnRounds();
        var status = player.EventStatus(running.Id);
        player.User.LimitedRankEventId = running.Id;
        status.EventCurrency = realm.EventScores(running.Id).Of(player)?.Rank ?? 0;
        return status;
    }

    /// <summary>The player's place in the running event; 0 for none.</summary>
    public static int EventRank(this Player player) => player.Realm.Running(eEventTypes.PvP) is { } running
        ? player.Realm.EventScores(running.Id).Of(player)?.Rank ?? 0
        : 0;

    /// <summary>Counts a match of the event, and sends the rewards for the points that are passed with it.</summary>
    public static int GainMatchPoints(this Player player, MatchTerms match, bool hasWon)
    {
        var points = MatchRules.EventPoints(match.Rank, hasWon);
        // A match may end after its round.
        if (player.Realm.Running(eEventTypes.PvP) is null)
            return 0;
        var status = player.EnterMatchEvent();
        player.User.LimitedPvpChallenge++;
        player.User.LimitedTotalWins += hasWon ? 1 : 0;
        foreach (var reward in player.GainEventPoints(status.EventId, points, medals: 0))
            player.SendPresent((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity,
                ePresentReasonType.EventPoint, status.EventId);
        status.EventCurrency = player.Realm.EventScores(status.EventId).Of(player)!.Value.Rank;
        return points;
    }

    /// <summary>Writes the player's points and place into the answer to a match of the event.</summary>
    public static void TellEvent(this Player player, ResponseEnd answer, int points)
    {
        if (player.Realm.Running(eEventTypes.PvP) is not { } running)
            return;
        var status = player.EventStatus(running.Id);
        var next = player.Realm.Master.RankPointRewardsOf(running.Id)
            .FirstOrDefault(row => row.EventPoint > status.EventPoint);
        answer.EventRank = status.EventCurrency;
        answer.GetEventPoint = points;
        answer.TotalEventPoint = status.EventPoint;
        answer.NextBonusEventPoint = next is null ? 0 : next.EventPoint - status.EventPoint;
    }

    /// <summary>
    /// Takes part in the event at every homecoming. So the prizes of a round that has ended arrive without another
    /// visit to the arena.
    /// </summary>
    [Listener]
    static void Visit(Player player, CameHome news)
    {
        if (player.HasUnlocked(TutorialDefine.eTutorialIds.RANKMATCH_PREPARATION_32)
            && player.Realm.Running(eEventTypes.PvP) is not null)
            player.EnterMatchEvent();
    }

    [Listener]
    static void End(Player player, EventRoundEnded news)
    {
        if (player.Realm.Master.Find<MEvent>(news.EventId)?.Type != (int)eEventTypes.PvP)
            return;
        if (player.Realm.EventScores(news.EventId, news.StartAt).Of(player) is { } last)
            SendPrizes(player, news.EventId, last.Rank);
        player.User.LimitedTotalWins = 0;
        player.User.LimitedPvpChallenge = 0;
    }

    /// <summary>
    /// Sends the prizes of every line of the table whose range holds the place, as the ranking's result shows them.
    /// </summary>
    static void SendPrizes(Player player, int eventId, int rank)
    {
        foreach (var row in player.Realm.Master.Rows<MRankingReward>())
            if (row.EventId == eventId && row.Upper <= rank && rank <= row.Lower)
            {
                Send(row.ItemType1, row.ItemId1, row.Quantity1);
                Send(row.ItemType2, row.ItemId2, row.Quantity2);
                Send(row.ItemType3, row.ItemId3, row.Quantity3);
            }

        void Send(int type, int id, int quantity)
        {
            if (type != 0 && quantity > 0)
                player.SendPresent((eRewardTypes)type, id, quantity, ePresentReasonType.Ranking, eventId);
        }
    }

    /// <summary>
    /// Gives the residents the points of the matches that people like them would have played by now. No battle is fought
    /// for them.
    /// </summary>
    static void LetResidentsPlay(Realm realm, MEvent running)
    {
        var attendance = realm.States.Get<Attendance>("");
        if (!realm.IsDue(attendance.CountedAt + SecondsBetweenVisits, SecondsBetweenVisits))
            return;
        attendance.CountedAt = realm.Now;
        var days = (GameCalendar.DateOf(realm.Now) - GameCalendar.Parse(running.StartAt))?.TotalDays ?? 0;
        foreach (var resident in realm.ResidentsNear(0).Select(code => realm.ByFollowCode(code)!))
        {
            var points = PointsOf(resident, days);
            if (points > 0)
                realm.EventScores(running.Id).Set(resident, points);
        }
    }

    /// <summary>What a resident has gathered some days after the round began. It wins two matches in three.</summary>
    static int PointsOf(Player resident, double days)
    {
        var keenness = resident.Id * 7 % 10 / 9.0;
        var matches = (int)(MostMatches * keenness * keenness * (Opening + Math.Max(0, days)));
        var defeats = matches / 3;
        return (matches - defeats) * MatchRules.EventPoints(resident.User.Rank, hasWon: true)
            + defeats * MatchRules.EventPoints(resident.User.Rank, hasWon: false);
    }
}
