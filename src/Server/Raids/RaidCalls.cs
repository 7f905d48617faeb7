using Nerith.Api.Raid;

namespace Nerith.Server;

/// <summary>
/// Calls for help with raids. Residents answer players' calls and send some of their own, so that a lone player can
/// defeat a boss that is too strong for one, and has somebody to help.
/// </summary>
static class RaidCalls
{
    /// <summary>How many calls to everybody are kept. New ones push out the oldest.</summary>
    const int PublicCalls = 30;

    /// <summary>Seconds between the calls of residents.</summary>
    const int SoonestCall = 30 * 60, LatestCall = 90 * 60;

    /// <summary>Whether the player has been asked for help. The raid may be over, or have no seat left.</summary>
    public static bool HasBeenCalledTo(this Player player, Raid raid) => raid.Call switch
    {
        eRaidState.HelpRequestForAll => true,
        eRaidState.HelpRequestForFriends => Tied(player).Contains(raid.Discoverer),
        _ => false
    };

    /// <summary>Whether the player may join: the raid is running and has a seat, and the player was asked.</summary>
    public static bool IsCalledTo(this Player player, Raid raid) =>
        raid.IsRunning(player.Realm.Now) && raid.Fighters.Count < raid.Seats && player.HasBeenCalledTo(raid);

    /// <summary>The raids to which the player is called, by friends first.</summary>
    public static IEnumerable<int> RaidCallsTo(this Player player)
    {
        var realm = player.Realm;
        return Tied(player).Select(code => realm.LatestFind(code).Id).Concat(Enumerable.Reverse(realm.Board().Calls))
            .Where(id => realm.FindRaid(id) is { } raid && player.IsCalledTo(raid));
    }

    /// <summary>
    /// Only who has found a raid calls for help; a call is never taken back. If the raid has ended meanwhile, nobody
    /// comes, and the list tells why.
    /// </summary>
    [Operation("api/raid/request_relief")]
    static ResponseRequestRelief RequestRelief(Player player, RequestRequestRelief request)
    {
        var asked = (eRaidState)request.State;
        if (asked is not (eRaidState.HelpRequestForFriends or eRaidState.HelpRequestForAll))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "救援を依頼する相手が正しくありません");
        if (player.OwnRaid() is not { } raid || raid.Id != request.UserRaidBattleId)
            throw new GameError(ErrorCode.BattleDataNotFound, "このバトルでは救援を依頼できません");
        // A call to friends can still become one to everybody, but not the other way round.
        var reachesMore = raid.Call != eRaidState.HelpRequestForAll && raid.Call != asked;
        if (raid.IsRunning(player.Realm.Now) && reachesMore)
            Call(player, raid, asked);
        return new() { RaidDataList = { player.RaidList() }, FriendData = player.FriendData() };
    }

    static void Call(Player finder, Raid raid, eRaidState asked)
    {
        var realm = finder.Realm;
        raid.Call = asked;
        SendResidents(finder, raid);
        if (asked != eRaidState.HelpRequestForAll)
            return;
        var calls = realm.Board().Calls;
        calls.RemoveAll(id => realm.FindRaid(id)?.IsRunning(realm.Now) != true);
        calls.Add(raid.Id);
        calls.RemoveRange(0, Math.Max(0, calls.Count - PublicCalls));
    }

    /// <summary>The players whom the player follows, and the player's followers.</summary>
    static IEnumerable<string> Tied(Player player)
    {
        var ties = player.State<Friends.Ties>();
        return ties.Follows.Union(ties.Followers);
    }

    /// <summary>
    /// Lets residents answer a call, one after another. Those come whose level suits the boss, and together they can
    /// defeat it.
    /// </summary>
    static void SendResidents(Player finder, Raid raid)
    {
        const int Soonest = 2 * 60;
        var realm = finder.Realm;
        var latest = Math.Max(Soonest, (int)(raid.FoundAt + RaidRules.Seconds - realm.Now) * 3 / 4);
        var level = realm.Master.Row<MRaidBattle>(raid.BattleId).RaidBattleEnemyLevelsArray[0];
        var free = realm.ResidentsNear(level).Except(raid.Fighters.Select(static fighter => fighter.FollowCode))
            .Except(raid.Helpers.Select(static helper => helper.FollowCode));
        if (raid.Call == eRaidState.HelpRequestForFriends)
            free = free.Intersect(Tied(finder));
        foreach (var code in free.Take(raid.Seats - raid.Fighters.Count - raid.Helpers.Count).ToList())
        {
            var damage = (int)(realm.Random.Range(1.2f, 1.6f) * raid.Hp / raid.Seats);
            raid.Helpers.Add(new(code, realm.Now + realm.Random.Range(Soonest, latest + 1), damage));
        }
    }

    /// <summary>Now and then lets a resident find a boss that suits the resident's level, and call everybody.</summary>
    public static void LetResidentsSeek(this Realm realm)
    {
        var board = realm.Board();
        if (!realm.IsDue(board.NextCallAt, LatestCall) || realm.Running(eEventTypes.Tarsk) is not { } held)
            return;
        if (realm.ResidentsNear(0) is not { Count: > 0 } residents)
            return;
        board.NextCallAt = realm.Now + realm.Random.Range(SoonestCall, LatestCall);
        var finder = realm.ByFollowCode(residents[realm.Random.Range(0, residents.Count)])!;
        var bosses = realm.Master.Rows<MRaidBattle>().Where(row => row.EventId == held.Id).ToList();
        var suited = bosses.LastOrDefault(row => row.RaidBattleEnemyLevelsArray[0] <= finder.User.Level) ?? bosses[0];
        var raid = finder.FindBoss(suited);
        raid.Strike(raid.Join(finder.User.FollowCode)!, raid.Hp / raid.Seats, realm.Now);
        Call(finder, raid, eRaidState.HelpRequestForAll);
    }
}
