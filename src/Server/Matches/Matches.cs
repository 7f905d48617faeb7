/*
 * Serves the arena's entrance, its history, the choice of the defending deck, and cheers. The
 * operations share the player's MatchLog, which they get through EnterArena, so they fail until
 * ranked matches are unlocked. Cheers and held defences pile up there as counters, and Top turns
 * them into medals and clears them.
 */
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>The arena: what a player finds there, the deck for the defence, and cheers.</summary>
static class Matches
{
    /// <summary>The party that other players fight.</summary>
    public static List<Api.DataUserDeck.Deck> Defence(this Player player) =>
        player.Party(player.State<MatchLog>().DefenceDeck);

    /// <summary>The player's record of ranked matches; the call fails until they are unlocked.</summary>
    public static MatchLog EnterArena(this Player player) => player.HasUnlocked(eTutorialIds.RANKMATCH_PREPARATION_32)
        ? player.State<MatchLog>()
        : throw new GameError(Battles.Refused, "ランクマッチはまだ解放されていません");

    /// <summary>Pays for the cheers and won defences since the last visit, and reports them once.</summary>
    [Operation("api/pvp/top")]
    static ResponseTop Top(Player player, RequestTop request)
    {
        var log = player.EnterArena();
        // Compares with the kind of the last visit, so it must run before the next line overwrites
        // that. Coming from the event to ordinary matches, or after a fight, gives false, and new
        // rivals are drawn.
        log.IsReturning = log.IsAtEvent == request.IsLimited && !log.HasFought;
        log.IsAtEvent = request.IsLimited;
        player.User.RankRights = MatchRules.HighBountyRound;
        if (request.IsLimited)
            player.EnterMatchEvent();
        player.ShowStrength();
        // Played before the counting below, so that defences and cheers from challenges that fall
        // due now are paid in this same visit.
        player.MeetChallengers();

        var cheers = log.NewCheers * MatchRules.MedalsPerCheer;
        var defences = request.IsLimited ? log.NewEventDefences : log.NewDefences;
        // An event defence is worth one medal, an ordinary one as many as the player's rank: three
        // held at rank 5 bring 15, three in the event bring 3. Defences of the other kind wait for
        // a visit there.
        player.Give(eRewardTypes.RankMedal, 0, cheers + defences * (request.IsLimited ? 1 : player.User.Rank));
        log.NewCheers = 0;
        if (request.IsLimited)
            log.NewEventDefences = 0;
        else
            log.NewDefences = 0;

        var answer = player.Answer<ResponseTop>();
        answer.EventList.Add(player.Realm.EventIds);
        answer.YellList.Add(log.Cheers);
        // This is a sum of medals, whereas the next field holds the number of defences.
        answer.YellBonus = cheers;
        answer.ProtectBonus = defences;
        answer.HighBountyChallenge = player.MatchesToHighBounty();
        return answer;
    }

    [Operation("api/pvp/history")]
    static ResponseHistory History(Player player, RequestHistory request) =>
        new() { RankHistoryList = { player.EnterArena().History } };

    /// <summary>Saves a deck and makes it the player's defence.</summary>
    [Operation("api/pvp/set_deck")]
    static ResponseSetDeck SetDeck(Player player, RequestSetDeck request)
    {
        var log = player.EnterArena();
        log.DefenceDeck = player.SaveDeck(request.DeckList);
        // Must follow the change of deck, since the strength entered for others to find is that of
        // the current defence.
        player.ShowStrength();
        return player.Answer<ResponseSetDeck>();
    }

    /// <summary>Sends a cheer to the latest rival, one for each match.</summary>
    [Operation("api/pvp/yell_send")]
    static ResponseYellSend Cheer(Player player, RequestYellSend request)
    {
        var log = player.EnterArena();
        if (request.StampId is < 1 or > MatchRules.Stamps)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "スタンプが正しくありません");
        // The empty code is refused by itself because Cheerable is also empty when no cheer is
        // open, and the two would match.
        if (request.TargetFollowCode == "" || request.TargetFollowCode != log.Cheerable
            || player.Realm.ByFollowCode(log.Cheerable) is not { } rival)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "このプレイヤーにはエールを贈れません");
        log.Cheerable = "";
        player.Cheer(rival, request.StampId);
        // Conclude has set this amount with the match; it is 0 after one of the event.
        player.Give(eRewardTypes.RankMedal, 0, log.CheerMedals);
        if (player.Realm.IsResident(rival))
            rival.CheerNowAndThen(player);
        return player.Answer<ResponseYellSend>();
    }

    /// <summary>
    /// Adds to the receiver's log, where it also counts as news to be paid at the next visit.
    /// Challenges played afterwards pass their own time; without one, the present is noted.
    /// </summary>
    public static void Cheer(this Player player, Player receiver, int stamp, long? at = null) =>
        receiver.State<MatchLog>().Add(new Yell
        {
            FollowCode = player.User.FollowCode, SendUserName = player.User.Name, TitleId = player.User.TitleId,
            StampId = stamp, ReceiveAt = at ?? player.Realm.Now
        });
}
