using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;

namespace Nerith.Server;

/// <summary>
/// Finds the players whom one may challenge: those whose defence is about as strong as the player's best party.
/// </summary>
static class Rivals
{
    /// <summary>
    /// Shares of the player's strength, around each of which one rival is drawn, the weakest first. The attacker has
    /// the advantage: left to itself, a party nearly always beats its equals, and beats those who are stronger by a
    /// third every third time.
    /// </summary>
    static readonly float[] strengths = [0.85f, 1, 1.15f, 1.3f];

    /// <summary>How much stronger the rivals are in matches for a high bounty.</summary>
    const float HighBountyStrength = 1.1f;

    /// <summary>From how many players of like strength each rival is drawn.</summary>
    const int Choice = 6;

    /// <summary>All players with a defence, ordered by its power.</summary>
    public static Scoreboard Defences(this Realm realm) => realm.Scores("defences");

    /// <summary>Enters the player's present strength, by which others find the player.</summary>
    public static void ShowStrength(this Player player)
    {
        player.User.Bounty = MatchRules.Bounty(player.User.Rank, player.User.ContinuityWins);
        player.Realm.Defences().Set(player, player.Units.Power(player.Defence()));
    }

    public static RivalDeck ToRivalDeck(this Player player, IEnumerable<Deck> party) =>
        new() { RivalBattleCharacterList = { player.Units.ToBattleDeck(party).BattleCharacterList } };

    /// <summary>The money that the player gets for beating a rival.</summary>
    public static int BountyOn(this Player player, Player rival) =>
        rival.User.Bounty * (player.IsHighBountyDue() ? MatchRules.HighBountyTimes : 1);

    [Operation("api/pvp/get_list")]
    static ResponseGetList List(Player player, RequestGetList request)
    {
        var log = player.EnterArena();
        var realm = player.Realm;
        var answer = new ResponseGetList();
        if (!log.IsReturning || log.Rivals.Count == 0 || log.Rivals.Exists(code => realm.ByFollowCode(code) is null))
            Draw(player, log);
        log.IsReturning = false;
        foreach (var rival in log.Rivals.Select(code => realm.ByFollowCode(code)!))
        {
            answer.RivalDeck.Add(rival.ToRivalDeck(rival.Defence()));
            answer.RivalList.Add(new Rival
            {
                FollowCode = rival.User.FollowCode, UserName = rival.User.Name, Rank = rival.User.Rank,
                Bounty = log.IsAtEvent ? 0 : player.BountyOn(rival), EventRank = log.IsAtEvent ? rival.EventRank() : 0
            });
        }
        return answer;
    }

    static void Draw(Player player, MatchLog log)
    {
        var realm = player.Realm;
        var best = player.Decks.GroupBy(static row => row.DeckNo).Max(player.Units.Power);
        var challenge = player.IsHighBountyDue() && !log.IsAtEvent ? HighBountyStrength : 1;
        log.Rivals.Clear();
        log.HasFought = false;
        foreach (var strength in strengths)
        {
            var near = realm.Defences().Near((long)(best * strength * challenge), Choice + log.Rivals.Count + 1)
                .Except([player.User.FollowCode, .. log.Rivals]).Take(Choice);
            log.Rivals.AddRange(near.Draw(1, realm.Random));
        }
    }
}
