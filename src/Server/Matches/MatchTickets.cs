using Nerith.Api.DataUserPvpChallenge;

namespace Nerith.Server;

/// <summary>The tickets that ranked matches take. They come back one by one.</summary>
static class MatchTickets
{
    const int SecondsATicket = 2 * 60 * 60;

    [State("ticket clock")]
    sealed class TicketClock : RefillClock;

    /// <summary>Adds the tickets that have come back by now to the player's record.</summary>
    public static void RecoverMatchTickets(this Player player)
    {
        var clock = player.State<TicketClock>();
        var now = player.Realm.Now;
        var tickets = player.User.PvpChallengeTicket ??= new Ticket();
        tickets.Num += clock.Refill(now, tickets.Max - tickets.Num, SecondsATicket);
        tickets.RecoveryTime = tickets.RecoverySpecifiedTime = SecondsATicket;
        tickets.RecoveryMaxTime = clock.SecondsTo(tickets.Max - tickets.Num, now, SecondsATicket);
    }

    public static void SpendMatchTicket(this Player player)
    {
        if (player.User.PvpChallengeTicket.Num < 1)
            throw new GameError(Battles.Refused, Refusals.NoTriesLeft);
        player.User.PvpChallengeTicket.Num--;
        player.RecoverMatchTickets();
    }

    /// <summary>Adds tickets that are sold in portions. They never stand above the maximum.</summary>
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
