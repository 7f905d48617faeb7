using Nerith.Api.DataRaid;
using Nerith.Api.Raid;

namespace Nerith.Server;

/// <summary>The raids of the realm, and which of them a player sees.</summary>
static class Raids
{
    [State("raid log")]
    public sealed class RaidLog
    {
        /// <summary>The raids in which the player has fought and that may still pay.</summary>
        public List<int> Joined { get; init; } = [];

        public int MaxDifficulty { get; set; } = 1;

        public bool HasSeenOpening { get; set; }
    }

    /// <summary>
    /// The latest raid that a player has found. It is kept under the player's follow code, so that friends can look it
    /// up.
    /// </summary>
    [State("found raid")]
    public sealed class FoundRaid
    {
        public int Id { get; set; }
    }

    [State("raid board")]
    public sealed class RaidBoard
    {
        /// <summary>The id of the oldest raid that is still kept.</summary>
        public int FirstId { get; set; } = 1;

        public int LastId { get; set; }

        /// <summary>The raids to which everybody is called, the newest last.</summary>
        public List<int> Calls { get; init; } = [];

        /// <summary>When the next resident finds a raid.</summary>
        public long NextCallAt { get; set; }
    }

    public static RaidBoard Board(this Realm realm) => realm.States.Get<RaidBoard>("");

    /// <summary>A raid as it is now; null if there is none with this id, or none any more.</summary>
    public static Raid? FindRaid(this Realm realm, int id)
    {
        if (id < realm.Board().FirstId || id > realm.Board().LastId)
            return null;
        var raid = realm.States.Get<Raid>($"{id}");
        raid.Advance(realm.Now);
        return raid;
    }

    /// <summary>Forgets the raids that are older than a month, with rewards that nobody has taken.</summary>
    public static void ForgetOldRaids(this Realm realm)
    {
        const int Month = 30 * GameDefine.SECOND_OF_DAY;
        for (var board = realm.Board(); realm.FindRaid(board.FirstId)?.FoundAt < realm.Now - Month; board.FirstId++)
            realm.States.Remove<Raid>($"{board.FirstId}");
    }

    /// <summary>The latest raid that the player has found.</summary>
    public static Raid? OwnRaid(this Player player) =>
        player.Realm.FindRaid(player.Realm.LatestFind(player.User.FollowCode).Id);

    /// <summary>The player's own raid first, then those being fought, then calls for help.</summary>
    public static IEnumerable<RaidData> RaidList(this Player player)
    {
        var realm = player.Realm;
        var code = player.User.FollowCode;
        // This comes first: a resident may find a new raid now, and then the oldest are forgotten.
        realm.LetResidentsSeek();
        var log = player.State<RaidLog>();
        log.Joined.RemoveAll(id =>
            realm.FindRaid(id) is not { } raid || !raid.IsRunning(realm.Now) && !raid.IsOwed(code, realm.Now));
        var joined = log.Joined.OrderByDescending(id => realm.FindRaid(id)!.Discoverer == code);
        return joined.Union(player.RaidCallsTo()).Select(id => player.Sees(realm.FindRaid(id)!));
    }

    public static RaidData Sees(this Player player, Raid raid) => new()
    {
        UserRaidBattleId = raid.Id,
        RaidBattleId = raid.BattleId,
        FollowCode = raid.Discoverer,
        DiscovererName = player.Realm.ProfileOf(raid.Discoverer).Name,
        DiscoveryTime = (int)raid.FoundAt,
        State = (int)raid.StateAt(player.Realm.Now),
        TotalDamage = raid.TotalDamage(),
        Damage = raid.Of(player.User.FollowCode)?.Damage ?? 0,
        ParticipantsNum = raid.Fighters.Count,
        IsParticipated = raid.HasTakenPart(player.User.FollowCode),
        IsRewardReceived = raid.Of(player.User.FollowCode)?.IsPaid == true
    };

    public static FoundRaid LatestFind(this Realm realm, string followCode) => realm.States.Get<FoundRaid>(followCode);

    [Operation("api/raid/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        var answer = player.Answer<ResponseGet>();
        answer.RaidDataList.Add(player.RaidList());
        answer.MaxDifficulty = player.State<RaidLog>().MaxDifficulty;
        answer.ScenarioId = OpeningFor(player);
        return answer;
    }

    [Operation("api/raid/update_list")]
    static ResponseUpdateList UpdateList(Player player, RequestUpdateList request) =>
        new() { RaidDataList = { player.RaidList() } };

    [Operation("api/raid/get_detail")]
    static ResponseGetDetail GetDetail(Player player, RequestGetDetail request)
    {
        var raid = player.Realm.FindRaid(request.UserRaidBattleId);
        if (raid is null || raid.Of(player.User.FollowCode) is null && !player.HasBeenCalledTo(raid))
            throw new GameError(ErrorCode.BattleDataNotFound, "このバトルの参加者は確認できません");
        var best = raid.MostValuable();
        return new()
        {
            FriendData = player.FriendData(),
            UserRaidParticipantDataList =
            {
                from fighter in raid.Fighters
                let other = player.Realm.ByFollowCode(fighter.FollowCode)
                where other is not null
                select new UserRaidParticipantData
                {
                    Friend = player.Sees(other), Damage = fighter.Damage, IsSmash = fighter.FollowCode == raid.Victor,
                    IsMvp = fighter == best && fighter.Damage > 0
                }
            }
        };
    }

    /// <summary>The scene with which the event opens, at the player's first visit; 0 after that.</summary>
    static int OpeningFor(Player player)
    {
        var log = player.State<RaidLog>();
        if (log.HasSeenOpening || player.Realm.Running(eEventTypes.Tarsk) is not { } held)
            return 0;
        log.HasSeenOpening = true;
        var first = player.Realm.Master.Rows<MRaidBattle>()
            .FirstOrDefault(row => row.EventId == held.Id && row.Difficulty == 1);
        return first?.ScenarioId1 ?? 0;
    }
}
