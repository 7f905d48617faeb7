using Nerith.Api.DataUserPvpChallenge;

namespace Nerith.Server;

/// <summary>Each ranked match takes a ticket. They come back one by one.</summary>
static class MatchTickets
{
    const int SecondsATicket = 2 * 60 * 60;

    [State("ticket clock")]
    sealed class TicketClock
    {
        /// <summary>When the tickets that the record shows were counted.</summary>
        public long CountedAt { get; set; }
    }

    /// <summary>Brings the player's record up to the present.</summary>
    public static void RecoverMatchTickets(this Player player)
    {
        var clock = player.State<TicketClock>();
        var tickets = player.User.PvpChallengeTicket ??= new Ticket();
        var now = player.Realm.Now;
        var missing = Math.Max(0, tickets.Max - tickets.Num);
        var come = (int)Math.Clamp((now - clock.CountedAt) / SecondsATicket, 0, missing);
        tickets.Num += come;
        missing -= come;
        clock.CountedAt = missing == 0 ? now : clock.CountedAt + (long)come * SecondsATicket;
        tickets.RecoveryTime = tickets.RecoverySpecifiedTime = SecondsATicket;
        tickets.RecoveryMaxTime = missing == 0 ? 0 : (int)(clock.CountedAt + (long)missing * SecondsATicket - now);
    }

    public static void SpendMatchTicket(this Player player)
    {
        if (player.User.PvpChallengeTicket.Num < 1)
            throw new GameError(Matches.Refused, "挑戦回数が不足しています");
        player.User.PvpChallengeTicket.Num--;
        player.RecoverMatchTickets();
    }

    /// <summary>Tickets that are paid for by the portion. They never stand above the maximum.</summary>
    public static void BuyMatchTickets(this Player player, int portions, int each)
    {
        var tickets = player.User.PvpChallengeTicket;
        var bought = player.Times(portions, each);
        if (bought > tickets.Max - tickets.Num)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "これ以上挑戦回数を回復できません");
        tickets.Num += bought;
        player.RecoverMatchTickets();
    }
}
