using Nerith.Api.DataUserFriend;
using Nerith.Api.Friend;

namespace Nerith.Server;

/// <summary>Who follows whom. Each tie is stored with both players, so that neither list needs a search.</summary>
static class Friends
{
    public const int MostFollows = 50, MostFollowers = 100;

    const int Recommended = 20;

    /// <summary>Seconds that a resident lets pass before following back.</summary>
    const int SoonestReply = 10 * 60, LatestReply = 3 * 60 * 60;

    /// <summary>Other players by their follow codes, the oldest tie first.</summary>
    [State("ties")]
    public sealed class Ties
    {
        public List<string> Follows { get; init; } = [];
        public List<string> Followers { get; init; } = [];

        /// <summary>Residents whom the player has followed, and the time at which each follows back.</summary>
        public Dictionary<string, long> Replies { get; init; } = [];
    }

    /// <summary>What other players see of a player beyond the player's own record.</summary>
    [State("presence")]
    public sealed class Presence
    {
        public long LoginAt { get; set; }

        /// <summary>
        /// Whether the player counts as logging in every day, at the time of day of <see cref="LoginAt"/>.
        /// </summary>
        public bool IsRegular { get; set; }

        /// <summary>The power of the party that the player last took into a battle.</summary>
        public int DeckScore { get; set; }

        public long LastLogin(long now) =>
            IsRegular && now > LoginAt ? now - (now - LoginAt) % GameDefine.SECOND_OF_DAY : LoginAt;
    }

    public static bool Follows(this Player player, Player other) =>
        player.State<Ties>().Follows.Contains(other.User.FollowCode);

    /// <summary>Why the player cannot follow the other; null if nothing is in the way.</summary>
    public static GameError? Hindrance(this Player player, Player other)
    {
        if (other == player)
            return new(ErrorCode.FriendErrorMyself, "自分自身をフォローすることはできません");
        if (player.Follows(other))
            return new(ErrorCode.FriendErrorAlready, "既にフォローしているプレイヤーです");
        if (player.State<Ties>().Follows.Count >= MostFollows)
            return new(ErrorCode.FriendErrorFollowMax, "フォロー数が上限に達しています");
        if (other.State<Ties>().Followers.Count >= MostFollowers)
            return new(ErrorCode.FriendErrorFollowerMax, "相手のフォロワー数が上限に達しています");
        return null;
    }

    /// <summary>
    /// The players who are recommended: the newest people, then the residents nearest to the player's level.
    /// </summary>
    public static IEnumerable<string> Strangers(this Player player)
    {
        var residents = player.Realm.ResidentsNear(player.User.Level);
        var newest = player.Realm.NewestFollowCodes(Recommended + MostFollows + residents.Count, except: player);
        return newest.Except(residents).Concat(residents)
            .Except(player.State<Ties>().Follows).Take(Recommended);
    }

    /// <param name="strangers">The players to recommend. Without it, all of <see cref="Strangers"/>.</param>
    public static FriendData FriendData(this Player player, IEnumerable<string>? strangers = null)
    {
        player.TakeReplies();
        var ties = player.State<Ties>();
        return new()
        {
            FollowList = { ties.Follows.Select(Seen) },
            FollowerList = { ties.Followers.Select(Seen) },
            RecommendList = { (strangers ?? player.Strangers()).Select(Seen) }
        };

        Friend Seen(string code) => player.Sees(Named(player, code));
    }

    [Operation("api/friend/get")]
    static ResponseGet Get(Player player, RequestGet request) =>
        new() { FriendData = player.FriendData(), UserDataspotList = { player.All<Api.DataUserDating.DateSpot>() } };

    [Operation("api/friend/follow")]
    static ResponseFollow Follow(Player player, RequestFollow request)
    {
        var other = Named(player, request.FollowCode);
        if (player.Hindrance(other) is { } refusal)
            throw refusal;
        Tie(player, other);
        if (player.Realm.IsResident(other))
            player.State<Ties>().Replies[other.User.FollowCode] =
                player.Realm.Now + player.Realm.Random.Range(SoonestReply, LatestReply);
        return new() { FriendData = player.FriendData() };
    }

    [Operation("api/friend/follow_release")]
    static ResponseFollowRelease ReleaseFollow(Player player, RequestFollowRelease request)
    {
        player.TakeReplies();
        Untie(player, Named(player, request.FollowCode));
        player.State<Ties>().Replies.Remove(request.FollowCode);
        return new() { FriendData = player.FriendData() };
    }

    [Operation("api/friend/follower_release")]
    static ResponseFollowerRelease ReleaseFollower(Player player, RequestFollowerRelease request)
    {
        Untie(Named(player, request.FollowCode), player);
        return new() { FriendData = player.FriendData() };
    }

    [Listener]
    static void ShowPower(Player player, BattleStarted news) => player.State<Presence>().DeckScore = news.DeckPower;

    /// <summary>
    /// Lets the residents follow back whose time has come. Only the player could notice, so it waits until the player
    /// looks.
    /// </summary>
    static void TakeReplies(this Player player)
    {
        var replies = player.State<Ties>().Replies;
        foreach (var (code, _) in replies.Where(reply => player.Realm.IsDue(reply.Value, LatestReply)).ToList())
        {
            replies.Remove(code);
            var resident = Named(player, code);
            if (resident.Hindrance(player) is null)
                Tie(resident, player);
        }
    }

    static void Tie(Player follower, Player followed)
    {
        follower.State<Ties>().Follows.Add(followed.User.FollowCode);
        followed.State<Ties>().Followers.Add(follower.User.FollowCode);
    }

    static void Untie(Player follower, Player followed)
    {
        if (!follower.State<Ties>().Follows.Remove(followed.User.FollowCode))
            throw new GameError(ErrorCode.FriendErrorNotFollow, "フォローしていないプレイヤーです");
        followed.State<Ties>().Followers.Remove(follower.User.FollowCode);
    }

    static Player Named(Player player, string followCode) =>
        player.Realm.ByFollowCode(followCode) ?? throw new GameError(ErrorCode.FriendErrorUserBAN, "プレイヤーが見つかりません");

    /// <summary>Another player as the player's lists show them.</summary>
    public static Friend Sees(this Player player, Player other) => new()
    {
        FollowCode = other.User.FollowCode,
        Name = other.User.Name,
        Level = other.User.Level,
        TitleId = other.User.TitleId,
        LoginAt = other.State<Presence>().LastLogin(player.Realm.Now),
        DeckScore = other.State<Presence>().DeckScore,
        TodayAssistCount = player.AssistsToday(other),
        IsFollow = player.Follows(other) ? 1 : 0,
        IsRequest = player.Hindrance(other) is null ? 1 : 0,
        FriendCharacter = other.Character(other.User.FriendCharacterId) is not { } lent ? null : new()
        {
            CharacterId = lent.CharacterId, Rare = lent.Rare, CharacterLevel = lent.Level, SkillLevel = lent.SkillLevel,
            HeartScopeStatusUp = new()
            {
                Hp = lent.Hp, Atk = lent.Atk, Def = lent.Def, Int = lent.Int, Mgr = lent.Mgr, Agi = lent.Agi,
                CriticalRate = lent.CriticalRate, CriticalDamageRate = lent.CriticalDamageRate
            }
        }
    };
}
