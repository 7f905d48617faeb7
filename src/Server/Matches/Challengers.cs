using Nerith.Battle;

namespace Nerith.Server;

/// <summary>Lets residents challenge an absent player's defence, in real battles without pictures.</summary>
static class Challengers
{
    const int SoonestSeconds = 2 * 60 * 60, LatestSeconds = 8 * 60 * 60;

    /// <summary>The most challenges that one visit plays. After a longer absence, only the latest are played.</summary>
    const int MostAtOnce = 4;

    /// <summary>
    /// The range of a challenger's strength, as a share of the defence's. In it, a challenger wins about every other
    /// match.
    /// </summary>
    const float Weakest = 0.65f, Strongest = 0.95f;

    /// <summary>From how many residents of that strength a challenger is drawn.</summary>
    const int Choice = 8;

    /// <summary>
    /// Every so many challenges, one belongs to the running event. That holds for players who have fought in its
    /// present round.
    /// </summary>
    const int EventShare = 3;

    /// <summary>
    /// Gives a resident the rank that suits its level, so that there are rivals from the first day on.
    /// </summary>
    public static void JoinArena(this Player resident)
    {
        var user = resident.User;
        var ranks = resident.Realm.Master.Rows<MMatchRank>();
        var levels = resident.Realm.Master.Curve(eExpType.Player).Rows.Count;
        user.Rank = Math.Clamp(user.Level * ranks.Count / levels, 1, ranks.Count);
        user.HighestRank = user.Rank;
        user.TotalWins = ranks[user.Rank - 1].TotalWins;
        user.ContinuityWins = ranks[user.Rank - 1].ContinuityWins;
        resident.ShowStrength();
    }

    /// <summary>Plays the challenges that have fallen due since the player's last visit.</summary>
    public static void MeetChallengers(this Player player)
    {
        var log = player.State<MatchLog>();
        var realm = player.Realm;
        if (log.NextChallengeAt == 0 || log.NextChallengeAt > realm.Now && realm.IsDue(log.NextChallengeAt, LatestSeconds))
            log.NextChallengeAt = realm.Now + Pause(realm);
        log.NextChallengeAt = Math.Max(log.NextChallengeAt, realm.Now - MostAtOnce * SoonestSeconds);
        for (; log.NextChallengeAt <= realm.Now; log.NextChallengeAt += Pause(realm))
            if (DrawChallenger(player) is { } challenger)
            {
                var isOfEvent = player.User.LimitedPvpChallenge > 0 && realm.Random.Range(0, EventShare) == 0;
                player.Defend(challenger, isOfEvent ? PvPType.EventRank : PvPType.NormalRank, Holds(player, challenger),
                    log.NextChallengeAt);
                challenger.CheerNowAndThen(player, log.NextChallengeAt);
            }
    }

    /// <summary>Lets a resident cheer the player, every other time.</summary>
    public static void CheerNowAndThen(this Player resident, Player player, long? at = null)
    {
        var luck = player.Realm.Random;
        if (luck.Range(0, 2) == 0)
            resident.Cheer(player, luck.Range(1, MatchRules.Stamps + 1), at);
    }

    static int Pause(Realm realm) => realm.Random.Range(SoonestSeconds, LatestSeconds);

    static Player? DrawChallenger(Player player)
    {
        var realm = player.Realm;
        var strength = player.Units.Power(player.Defence()) * realm.Random.Range(Weakest, Strongest);
        return realm.Defences().Near((long)strength, Choice).Select(code => realm.ByFollowCode(code)!)
            .Where(realm.IsResident).Draw(1, realm.Random).FirstOrDefault();
    }

    static bool Holds(Player defender, Player attacker)
    {
        var master = defender.Realm.Master;
        var seed = defender.Realm.Random.Range(1, int.MaxValue);
        var builder = new BattleBuilder(master, seed);
        var battle = new BattleData
        {
            seed = seed,
            friends = builder.CreateCharacterStatuses(attacker.Units.ToBattleDeck(attacker.Defence())),
            waveDatas = builder.CreatePvPWaveData(defender.ToRivalDeck(defender.Defence()))
        };
        return new HeadlessBattle(master, battle, BattleType.PvP).Play() != BattleResult.Win;
    }
}
