/*
 * Runs a ranked match from its start to its payment. Start fixes the rival's terms in a MatchTerms
 * record inside the open battle, and End works from that record, so later changes to the rival's
 * rank or bounty don't alter the pay. Conclude then writes both players' histories and branches:
 * event matches bring points through GainMatchPoints, while the others go to Settle for medals,
 * money and perhaps a rank. Practice matches stop short of Conclude and leave no trace in the log.
 * User.PvpChallenge counts the settled matches and decides when a high bounty is due.
 */
using Nerith.Api.DataReward;
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;
using Nerith.Battle;

namespace Nerith.Server;

/// <summary>The rival of a running match, as at its start.</summary>
sealed record MatchTerms(PvPType Kind, string Name, int Rank, int Bounty, RivalDeck Deck);

/// <summary>Ranked matches, from their start to what they bring.</summary>
static class MatchFights
{
    /// <summary>
    /// Settle raises the counter by one for each ordinary match, won or lost, and sets it back to 0
    /// after a high bounty match. With the counter one short of HighBountyRound this gives 1; after
    /// one more match it gives 0 and the high bounty is due. Event and practice matches don't move
    /// it.
    /// </summary>
    public static int MatchesToHighBounty(this Player player) => MatchRules.HighBountyRound - player.User.PvpChallenge;

    /// <summary>Whether the next match is for many times the usual bounty and takes no ticket.</summary>
    public static bool IsHighBountyDue(this Player player) => player.MatchesToHighBounty() <= 0;

    /// <summary>Notes for a player how a match with another has ended.</summary>
    public static void Record(this Player player, Player other, PvPType kind, BattleEndType result, long at) =>
        player.State<MatchLog>().Add(new RankHistory
        {
            FollowCode = other.User.FollowCode, Name = other.User.Name, CharacterId = other.User.FavoriteCharacterId,
            Level = other.User.Level, Rank = other.User.Rank, TitleId = other.User.TitleId,
            Result = (int)result, PvpType = (int)kind, ResultAt = at
        });

    /// <summary>A defence that has held pays at the player's next visit to the arena.</summary>
    public static void Defend(this Player player, Player attacker, PvPType kind, bool hasHeld, long at)
    {
        // The result is seen from the defender's side: a defence that has held is noted as a win.
        player.Record(attacker, kind, hasHeld ? BattleEndType.Win : BattleEndType.Lose, at);
        if (!hasHeld)
            return;
        player.User.ProtectSuccess++;
        // An attack for a high bounty counts as an ordinary defence here. The two counters stay
        // apart because a visit to the arena pays out only the one for the kind of match it asks
        // for.
        if (kind == PvPType.EventRank)
            player.State<MatchLog>().NewEventDefences++;
        else
            player.State<MatchLog>().NewDefences++;
    }

    /// <summary>
    /// Starts a match. Without a rival it is practice against the player's own defence, which costs and brings nothing.
    /// </summary>
    [Operation("api/pvp/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var log = player.EnterArena();
        var isPractice = request.TargetFollowCode == "";
        // Practice comes first: without a rival's code the battle is a mock one, even if the
        // request says that it is limited.
        var category = (isPractice, request.IsLimited) switch
        {
            (true, _) => BattleCategory.Mock,
            (_, true) => BattleCategory.EventPvP,
            _ => BattleCategory.PvP
        };
        // The terms are made inside the callback, so Challenge checks the rival and spends the
        // ticket only when Begin calls it.
        var battle = player.Begin(category, questId: 0, isRetry: request.RetryFlag == 1, () =>
            new OpenBattle(category, QuestId: 0)
            {
                IsCasual = isPractice, OtherPlayer = request.TargetFollowCode,
                Match = isPractice
                    ? new(PvPType.NormalRank, "防衛パーティ", player.User.Rank, Bounty: 0, player.ToRivalDeck(player.Defence()))
                    : Challenge(player, log, request)
            }.WithParty(player, request.DeckNo));
        return new()
        {
            BattleDeck = battle.Deck, BattleSeed = battle.Seed,
            RivalDeck = battle.Match!.Deck, UserName = battle.Match.Name, Rank = battle.Match.Rank
        };
    }

    [Operation("api/pvp/end")]
    static ResponseEnd End(Visitor visitor, RequestEnd request)
    {
        var player = visitor.Player;
        // An open battle without match terms, such as one of another kind, is treated like none:
        // nothing is concluded for it.
        var battle = player.OpenBattle is { Match: not null } open ? open : null;
        // A defeat needs no signature: nobody gains by it, and a game that gives up after a restart can't sign any
        // more.
        var isLost = battle is not null && request.EndType == (int)BattleEndType.Lose;
        var endType = isLost ? (int)BattleEndType.ForceQuit : request.EndType;
        visitor.End(battle?.Category ?? BattleCategory.PvP, endType, missions: null);
        // Only a win that the request states counts as one. Giving up is therefore concluded as a
        // defeat, with a lost streak for the player and a held defence for the rival. Practice
        // gets the bare answer.
        return battle is { Match: { } match, IsCasual: false }
            ? Conclude(player, battle, match, hasWon: request.EndType == (int)BattleEndType.Win)
            : player.Answer<ResponseEnd>();
    }

    /// <summary>Gives up the running match, if there is one.</summary>
    [Operation("api/pvp/retire")]
    static ResponseRetire Retire(Visitor visitor, RequestRetire request) =>
        new() { UserData = End(visitor, new() { EndType = (int)BattleEndType.ForceQuit }).UserData };

    /// <summary>
    /// Checks that the rival may be challenged, takes the price of the match and fixes its terms.
    /// An exception from here leaves no terms to open a battle with.
    /// </summary>
    static MatchTerms Challenge(Player player, MatchLog log, RequestStart request)
    {
        // The code must be among the rivals last drawn for this player, and its owner must still
        // exist.
        if (!log.Rivals.Contains(request.TargetFollowCode)
            || player.Realm.ByFollowCode(request.TargetFollowCode) is not { } rival)
            throw new GameError(Battles.Refused, "この相手には現在挑戦できません");
        var kind = PvPType.NormalRank;
        if (request.IsLimited)
        {
            kind = PvPType.EventRank;
            // Fails if no event is running. The event is looked at before the high bounty, so an
            // event match neither uses up a high bounty that is due nor takes a ticket.
            player.EnterMatchEvent();
        }
        else if (player.IsHighBountyDue())
            kind = PvPType.BountyChallenge;
        else
            player.SpendMatchTicket();
        // BountyOn asks again whether a high bounty is due. The answer is still the same, because
        // the counter is reset only in Settle, so the multiplied sum is what gets stored.
        return new(kind, rival.User.Name, rival.User.Rank, player.BountyOn(rival), rival.ToRivalDeck(rival.Defence()));
    }

    static ResponseEnd Conclude(Player player, OpenBattle battle, MatchTerms match, bool hasWon)
    {
        // If the rival no longer exists, histories and cheer are skipped, but the player is still
        // paid below.
        if (player.Realm.ByFollowCode(battle.OtherPlayer) is { } rival)
        {
            player.Record(rival, match.Kind, hasWon ? BattleEndType.Win : BattleEndType.Lose, player.Realm.Now);
            // Runs before Settle, so the rival's history shows the rank that the player had during
            // the match, not one reached by it.
            rival.Defend(player, match.Kind, hasHeld: !hasWon, player.Realm.Now);
            player.State<MatchLog>().Cheerable = battle.OtherPlayer;
            player.State<MatchLog>().CheerMedals = match.Kind == PvPType.EventRank ? 0 : MatchRules.MedalsPerCheer;
        }
        // Makes the next visit to the arena draw new rivals instead of showing the same ones.
        player.State<MatchLog>().HasFought = true;
        var rewards = new List<Reward>();
        var points = 0;
        if (match.Kind == PvPType.EventRank)
            points = player.GainMatchPoints(match, hasWon);
        else
            rewards = Settle(player, match, hasWon);
        player.Raise(new MatchPlayed());

        var answer = player.Answer<ResponseEnd>();
        answer.RewardList.Add(rewards);
        answer.IsHighBountyChallenge = match.Kind == PvPType.BountyChallenge ? 1 : 0;
        if (match.Kind == PvPType.EventRank)
            player.TellEvent(answer, points);
        return answer;
    }

    /// <summary>Pays a victory and returns the rewards of a rank that is reached with it.</summary>
    static List<Reward> Settle(Player player, MatchTerms match, bool hasWon)
    {
        var user = player.User;
        // A high bounty match only restarts the count. It adds no win and leaves the streak as it
        // was, even after a defeat.
        if (match.Kind == PvPType.BountyChallenge)
            user.PvpChallenge = 0;
        else
        {
            user.PvpChallenge++;
            user.TotalWins += hasWon ? 1 : 0;
            user.ContinuityWins = hasWon ? user.ContinuityWins + 1 : 0;
        }
        List<Reward> rewards = [];
        if (hasWon)
        {
            // The streak already includes this win: after four wins in a row, the fifth is paid
            // with a streak of 5.
            var streak = match.Kind == PvPType.BountyChallenge ? 0 : user.ContinuityWins;
            var medals = match.Rank * MatchRules.MedalsPerRank + MatchRules.StreakBonus(match.Rank, streak);
            player.Give(eRewardTypes.RankMedal, 0, medals);
            player.Give(eRewardTypes.Money, 0, match.Bounty);
            // Checked once for each win, so a match raises the rank by one at most.
            if (player.Realm.Master.HasEarnedNextRank(user.Rank, user.TotalWins, user.ContinuityWins))
                rewards = RankUp(player);
        }
        // Comes last and also after a defeat, because the player's own bounty is worked out from
        // the rank and streak changed above.
        player.ShowStrength();
        return rewards;
    }

    static List<Reward> RankUp(Player player)
    {
        var user = player.User;
        user.Rank++;
        // Rewards are paid only for a rank never reached before. With a highest rank of 6, going
        // from 5 to 6 brings nothing, but going from 6 to 7 gives the rows of group 7.
        if (user.Rank <= user.HighestRank)
            return [];
        user.HighestRank = user.Rank;
        List<Reward> rewards =
        [
            .. from row in player.Realm.Master.Rows<MMatchRankReward>()
               where row.GroupNo == user.Rank
               select new Reward { RewardType = row.Type, RewardId = row.RewardId, Quantity = row.Quantity }
        ];
        foreach (var reward in rewards)
            player.Give(reward);
        return rewards;
    }
}
