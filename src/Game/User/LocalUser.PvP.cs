/*
 * Keeps the player's standing in rank matches and limited rank events, the cheers received, and
 * the challenge tickets. UpdateUser passes the account record to UpdateRankMatch and its tickets
 * to UpdatePvPChallengeTicket; the cheers come with the answers given to UpdatePvPData and
 * UpdateLimitedPvPData. SaveBeforePvP copies the standing aside, so it has to run before the
 * result of a match is written, or old and new values would be equal. Tickets are stored as told,
 * together with the time of telling, and GetPvPChallengeTicket works out the present number from
 * both.
 */
using Nerith.Api.DataUserPvpChallenge;
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;
using Nerith.Api.User;

namespace Nerith.General;

/// <summary>Rank matches: standing, cheers, and the tickets that come back with time.</summary>
public sealed partial class LocalUser
{
    readonly ReactiveProperty<int> rank = new();
    readonly ReactiveProperty<int> rankRights = new();
    readonly ReactiveProperty<int> totalWins = new();
    readonly ReactiveProperty<int> continuityWins = new();
    readonly ReactiveProperty<int> medal = new();
    readonly ReactiveProperty<int> bounty = new();
    readonly ReactiveProperty<int> protectSuccess = new();
    readonly ReactiveProperty<int> pvpChallenge = new();
    readonly ReactiveProperty<int> highestRank = new();
    readonly ReactiveProperty<long> limitedRankEventId = new();
    readonly ReactiveProperty<long> limitedRankRights = new();
    readonly ReactiveProperty<long> limitedRankTotalWins = new();
    readonly ReactiveProperty<long> limitedPvPChallengeCount = new();
    readonly ReactiveProperty<int> highBountyChallenge = new();
    /// <summary>
    /// Starts with an empty ticket rather than null, so that GetPvPChallengeTicket can read it
    /// before the first record comes.
    /// </summary>
    readonly ReactiveProperty<Ticket> challengeTicket = new(new Ticket());
    /// <summary>
    /// The game's clock, in Unix seconds, when challengeTicket was last told. The two belong
    /// together: a new ticket with an old time would count recovery twice.
    /// </summary>
    double ticketsToldAt;

    public ReadOnlyReactiveProperty<int> Rank => rank;
    public ReadOnlyReactiveProperty<int> RankRights => rankRights;
    public ReadOnlyReactiveProperty<int> TotalWins => totalWins;
    public ReadOnlyReactiveProperty<int> ContinuityWins => continuityWins;
    public ReadOnlyReactiveProperty<int> Medal => medal;
    public ReadOnlyReactiveProperty<int> Bounty => bounty;
    public ReadOnlyReactiveProperty<int> ProtectSuccess => protectSuccess;
    public ReadOnlyReactiveProperty<int> PvpChallenge => pvpChallenge;
    public ReadOnlyReactiveProperty<int> HighestRank => highestRank;
    public ReadOnlyReactiveProperty<long> LimitedRankEventId => limitedRankEventId;
    public ReadOnlyReactiveProperty<long> LimitedRankRights => limitedRankRights;
    public ReadOnlyReactiveProperty<long> LimitedRankTotalWins => limitedRankTotalWins;
    public ReadOnlyReactiveProperty<long> LimitedPvPChallengeCount => limitedPvPChallengeCount;
    public ReadOnlyReactiveProperty<int> HighBountyChallenge => highBountyChallenge;

    /// <summary>
    /// The tickets as the server last told them; <see cref="GetPvPChallengeTicket"/> adds those that have come since.
    /// </summary>
    public ReadOnlyReactiveProperty<Ticket> ChallengeTicket => challengeTicket;
    public ReactiveCollection<Yell> YellList { get; } = [];
    public ReactiveCollection<Yell> LimitedPvPYellList { get; } = [];

    // The values before the latest match was reported

    public int BeforePvPRank { get; private set; }
    public int BeforePvPTotalWins { get; private set; }
    public int BeforePvPContinuousWins { get; private set; }
    public int BeforeRankMedal { get; private set; }
    /// <summary>
    /// Taken from gold, which UpdateUser fills from the account's money.
    /// </summary>
    public int BeforeEther { get; private set; }

    public void SaveBeforePvP()
    {
        BeforePvPRank = rank.Value;
        BeforePvPTotalWins = totalWins.Value;
        BeforePvPContinuousWins = continuityWins.Value;
        BeforeRankMedal = medal.Value;
        BeforeEther = gold.Value;
    }

    public void UpdatePvPChallengeTicket(Ticket? ticket)
    {
        // A missing ticket keeps the former one and its time, so its recovery goes on.
        if (ticket is null)
            return;
        // Set before the ticket, because a subscriber to ChallengeTicket may ask for the present
        // number during the assignment.
        ticketsToldAt = TimeEx.NowUnixTimeDouble;
        challengeTicket.Value = ticket;
    }

    /// <summary>The tickets by now. They come back one by one, the last at the time of the full count.</summary>
    public int GetPvPChallengeTicket()
    {
        var ticket = challengeTicket.Value;
        // A count at or above the maximum is returned as it is, even when above it; Math.Clamp
        // below would throw if its lower bound exceeded the upper. The check for zero keeps the
        // division meaningful.
        if (ticket.Num >= ticket.Max || ticket.RecoveryTime == 0)
            return ticket.Num;
        var elapsed = TimeEx.NowUnixTimeDouble - ticketsToldAt;
        // Counts the tickets still to come, a begun interval as a whole one. With 2 of 5 tickets,
        // 600 seconds for each and 1500 to the full count, 2.5 rounds up to 3 missing, which gives
        // 2. After 300 seconds 2 are missing, which gives 3; after 1500 none, which gives 5.
        var missing = Math.Ceiling((ticket.RecoveryMaxTime - elapsed) / ticket.RecoveryTime);
        // Past the full time the quotient is negative and counts as 0. The lower bound keeps the
        // told number if the clock steps back: 600 seconds back in the example gives 4 missing,
        // but still 2 tickets.
        return Math.Clamp(ticket.Max - (int)Math.Max(missing, 0), ticket.Num, ticket.Max);
    }

    public void UpdatePvPData(ResponseTop top)
    {
        Refill(YellList, top.YellList);
        highBountyChallenge.Value = top.HighBountyChallenge;
        // The setting is 1 while the count is 0, and otherwise 0. UpdateHighBountyChallenge
        // changes the count without touching it.
        ResumeSettings.Instance.IsEXChallenge.Value = top.HighBountyChallenge == 0 ? 1 : 0;
    }

    public void UpdateLimitedPvPData(ResponseTop top) => Refill(LimitedPvPYellList, top.YellList);
    public void UpdateHighBountyChallenge(int count) => highBountyChallenge.Value = count;
    /// <summary>
    /// This and the setters below take the new total, not a difference; the next account record
    /// overwrites it.
    /// </summary>
    public void UpdateRank(int value) => rank.Value = value;
    public void UpdateRankRights(int value) => rankRights.Value = value;
    public void UpdateTotalWins(int value) => totalWins.Value = value;
    public void UpdateContinuityWins(int value) => continuityWins.Value = value;
    public void UpdateMedal(int value) => medal.Value = value;
    public void UpdateBounty(int value) => bounty.Value = value;
    public void UpdateProtectSuccess(int value) => protectSuccess.Value = value;
    public void UpdatePvpChallenge(int value) => pvpChallenge.Value = value;
    public void UpdateHighestRank(int value) => highestRank.Value = value;

    void UpdateRankMatch(UserData user)
    {
        // Each assignment notifies its subscribers at once, so one that reads several of these
        // values may meet new ones beside old ones until the method ends.
        rank.Value = user.Rank;
        rankRights.Value = user.RankRights;
        totalWins.Value = user.TotalWins;
        continuityWins.Value = user.ContinuityWins;
        medal.Value = user.Medal;
        bounty.Value = user.Bounty;
        protectSuccess.Value = user.ProtectSuccess;
        pvpChallenge.Value = user.PvpChallenge;
        highestRank.Value = user.HighestRank;
        limitedRankEventId.Value = user.LimitedRankEventId;
        limitedRankRights.Value = user.LimitedRankRights;
        limitedRankTotalWins.Value = user.LimitedTotalWins;
        limitedPvPChallengeCount.Value = user.LimitedPvpChallenge;
    }
}
