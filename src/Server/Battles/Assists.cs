using Google.Protobuf.Collections;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserFriend;
using Nerith.Api.Quest;

namespace Nerith.Server;

/// <summary>Characters that other players lend to a battle, one for each battle.</summary>
static class Assists
{
    /// <summary>Friend points for the day's first victory with a helper whom the player follows.</summary>
    public const int FriendPoints = 10;

    /// <summary>
    /// How many strangers one answer offers, and how many of those offered before can still be chosen.
    /// </summary>
    const int OfferedAtOnce = 10, Remembered = 60;

    [State("assists")]
    sealed class AssistLog
    {
        /// <summary>
        /// The strangers who were lately offered. By the time the battle starts, others may be recommended.
        /// </summary>
        public List<string> Offered { get; set; } = [];

        /// <summary>Who helped last. The player's choice stays, however many others are offered later.</summary>
        public string Last { get; set; } = "";

        public int Day { get; set; }

        /// <summary>The victories of that day, by the follow code of the helper.</summary>
        public Dictionary<string, int> Victories { get; set; } = [];
    }

    /// <summary>How often the player has won with a helper today.</summary>
    public static int AssistsToday(this Player player, Player helper)
    {
        var log = player.State<AssistLog>();
        return log.Day == player.Realm.Today ? log.Victories.GetValueOrDefault(helper.User.FollowCode) : 0;
    }

    /// <summary>The character that another player lends: with its own growth, but without cards and weapon.</summary>
    public static BattleCharacter Borrow(this Player player, string followCode)
    {
        var ties = player.State<Friends.Ties>();
        var log = player.State<AssistLog>();
        var offered = ties.Follows.Concat(ties.Followers).Concat(log.Offered).Append(log.Last).Concat(player.Strangers());
        if (!offered.Contains(followCode) || player.Realm.ByFollowCode(followCode) is not { } lender || lender == player
            || lender.Units.Character(lender.User.FriendCharacterId).Record is not { } lent)
            throw new GameError(ErrorCode.InvalidBattleStart, "このプレイヤーにはアシストを頼めません");
        log.Last = followCode;
        return lender.Units.ToBattleCharacter(new Deck { CharacterId = lent.CharacterId });
    }

    /// <summary>Counts a victory with a helper; null if there was nobody.</summary>
    public static FriendResult? Thank(this Player player, string followCode)
    {
        if (player.Realm.ByFollowCode(followCode) is not { } helper)
            return null;
        var log = player.State<AssistLog>();
        var before = player.AssistsToday(helper);
        if (log.Day != player.Realm.Today)
            log.Victories.Clear();
        log.Day = player.Realm.Today;
        log.Victories[followCode] = before + 1;
        var points = before == 0 && player.Follows(helper) ? FriendPoints : 0;
        player.Give(eRewardTypes.FriendPoint, 0, points);
        return new() { Friend = player.Sees(helper), FriendPoint = points };
    }

    [Operation("api/quest/assist")]
    static ResponseAssist Offer(Player player, RequestAssist request)
    {
        var drawn = player.Strangers().Draw(OfferedAtOnce, player.Realm.Random);
        var log = player.State<AssistLog>();
        log.Offered = [.. drawn.Union(log.Offered).Take(Remembered)];
        var offer = player.FriendData(drawn);
        foreach (var list in (RepeatedField<Friend>[])[offer.FollowList, offer.FollowerList, offer.RecommendList])
            PutFirst(list, log.Last);
        return new() { FriendData = offer };
    }

    /// <summary>The game proposes the first of a list, so that is whoever helped last.</summary>
    static void PutFirst(RepeatedField<Friend> list, string followCode)
    {
        if (list.FirstOrDefault(friend => friend.FollowCode == followCode) is not { } chosen)
            return;
        list.Remove(chosen);
        list.Insert(0, chosen);
    }
}
