/*
 * Builds the calls around a fight: fetching quests, starting, ending, quitting or skipping
 * battles, and raids, rank matches and rankings. A battle is opened by a start call and closed by
 * an end call, and most end calls are signed over a text that Signature makes from the other
 * player's code, the deck's power, the result, the missions and the seed. That text draws on
 * shared state, namely LocalUser, ChosenParty and Matches, as it stands when the end request is
 * built, so the state must still describe the battle just fought. Quitting uses unsigned end calls
 * with ForceQuit.
 */
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.Raid;
using Nerith.Quests;

namespace Nerith.Networking;

/// <summary>Quests, battles, raids, rank matches and rankings.</summary>
public static partial class API
{
    // The end type of battles that the player gives up or breaks off.
    const int ForceQuit = 3;

    public static RequestObject<Api.Quest.ResponseGet> QuestGet() =>
        Read("api/quest/get", new Api.Quest.RequestGet(), Api.Quest.ResponseGet.Parser);

    public static RequestObject<Api.Quest.ResponseAssist> QuestAssist() =>
        Read("api/quest/assist", new Api.Quest.RequestAssist(), Api.Quest.ResponseAssist.Parser);

    public static RequestObject<Api.Quest.ResponseMemory> QuestMemory() =>
        Read("api/quest/memory", new Api.Quest.RequestMemory(), Api.Quest.ResponseMemory.Parser);

    /// <summary>A quest that only tells its story.</summary>
    public static RequestObject<Api.Story.ResponseStart> MainquestStart(int questId, eQuestType questType) =>
        Post("api/story/start",
            new Api.Story.RequestStart { QuestId = questId, QuestType = (int)questType, DeckNo = 1, DeckScore = 1 },
            Api.Story.ResponseStart.Parser);

    /// <summary>
    /// Uses the same path as MainquestStart, but names a battle and a real deck where that one
    /// sends 1 for both deck number and score. The score is looked up here from deckNo, so callers
    /// cannot pass one that differs from the local deck. followCode must not be null, as Protobuf
    /// strings refuse it.
    /// </summary>
    public static RequestObject<Api.Story.ResponseStart> MainQuestBattleStart(
        int questId, int battleId, int deckNo, string followCode, int retryFlag, eQuestType questType) =>
        Post("api/story/start", new Api.Story.RequestStart
        {
            QuestId = questId, BattleId = battleId, DeckNo = deckNo,
            DeckScore = LocalUser.Instance.GetDeckTotalPower(deckNo), FollowCode = followCode,
            RetryFlag = retryFlag, QuestType = (int)questType
        }, Api.Story.ResponseStart.Parser);

    /// <summary>
    /// Ends a quest without a signature or missions, which suits stories without a battle and the
    /// two Terminate methods below. A fought battle ends through MainQuestBattleEnd, on the same
    /// path.
    /// </summary>
    public static RequestObject<Api.Story.ResponseEnd> MainquestEnd(int endType, eQuestType questType) =>
        Post("api/story/end", new Api.Story.RequestEnd { EndType = endType, QuestType = (int)questType },
            Api.Story.ResponseEnd.Parser);

    /// <summary>
    /// deckNo and seed are not fields of the request; they enter through the signed text alone.
    /// endType and missions go into both, so message and signature must be built from the same
    /// values. Null missions leave the message field unset. Pass the deckNo of the start call, so
    /// that the signed power belongs to the deck that was reported there.
    /// </summary>
    public static RequestObject<Api.Story.ResponseEnd> MainQuestBattleEnd(
        int endType, int deckNo, int seed, eQuestType questType, MissionResult? missions) =>
        Post("api/story/end",
            new Api.Story.RequestEnd { EndType = endType, MissionResult = missions, QuestType = (int)questType },
            Api.Story.ResponseEnd.Parser)
            .Signed(Signature(Assistant, deckNo, endType, missions, seed));

    /// <summary>
    /// Giving up sends end type 3 with no missions and no signature, so neither deck nor seed is
    /// needed.
    /// </summary>
    public static RequestObject<Api.Story.ResponseEnd> MainquestTerminate() =>
        MainquestEnd(ForceQuit, eQuestType.MainQuest);

    /// <summary>
    /// Differs from MainquestTerminate in the quest type alone; the path and the end type are the
    /// same.
    /// </summary>
    public static RequestObject<Api.Story.ResponseEnd> EventquestTerminate() =>
        MainquestEnd(ForceQuit, eQuestType.EventQuest);

    /// <summary>
    /// A Spend, unlike the start calls, and complete in one request: skipCount 5 is one call for
    /// five runs, with no end call to follow from here.
    /// </summary>
    public static RequestObject<Api.Story.ResponseSkip> BattleSkip(
        int deckNo, eQuestType questType, int questId, int battleId, int skipCount) =>
        Spend("api/story/skip", new Api.Story.RequestSkip
        {
            DeckNo = deckNo, QuestType = (int)questType, QuestId = questId, BattleId = battleId, SkipCount = skipCount
        }, Api.Story.ResponseSkip.Parser);

    /// <summary>
    /// The caller supplies the deck score, whereas MainQuestBattleStart and DungeonStart look it
    /// up. towerId and hierarchy together name the floor.
    /// </summary>
    public static RequestObject<Api.Tower.ResponseStart> TowerStart(
        int towerId, int hierarchy, int deckNo, int deckScore, string followCode, int retryFlag) =>
        Post("api/tower/start", new Api.Tower.RequestStart
        {
            TowerId = towerId, Hierarchy = hierarchy, DeckNo = deckNo, DeckScore = deckScore, FollowCode = followCode,
            RetryFlag = retryFlag
        }, Api.Tower.ResponseStart.Parser);

    /// <summary>
    /// The request carries just the end type; deck power and seed are in the signed text. Towers
    /// pass null for missions, while the friend's code comes from ChosenParty, so that choice must
    /// not change before this is called.
    /// </summary>
    public static RequestObject<Api.Tower.ResponseEnd> TowerEnd(int endType, int deckNo, int seed) =>
        Post("api/tower/end", new Api.Tower.RequestEnd { EndType = endType }, Api.Tower.ResponseEnd.Parser)
            .Signed(Signature(Assistant, deckNo, endType, null, seed));

    /// <summary>
    /// Sends neither a deck score nor a follow code, unlike the quest, tower and dungeon starts,
    /// and its counterpart BattleEnd is not signed.
    /// </summary>
    public static RequestObject<Api.Battle.ResponseStart> BattleStart(int battleId, int deckNo, int retryFlag) =>
        Post("api/battle/start",
            new Api.Battle.RequestStart { BattleId = battleId, DeckNo = deckNo, RetryFlag = retryFlag },
            Api.Battle.ResponseStart.Parser);

    /// <summary>
    /// Null charges become an empty list, because adding a null sequence to a Protobuf list throws.
    /// Null missions need no such step: a message field may be null and is then left out.
    /// </summary>
    public static RequestObject<Api.Battle.ResponseEnd> BattleEnd(
        int endType, MissionResult? missions, IEnumerable<SkillChargeCount>? charges) =>
        Post("api/battle/end", new Api.Battle.RequestEnd
        {
            EndType = endType, MissionResult = missions, SkillChargeCountList = { charges ?? [] }
        }, Api.Battle.ResponseEnd.Parser);

    /// <summary>
    /// Shares its message types with BattleStart but has its own path, and leaves RetryFlag at its
    /// default of 0.
    /// </summary>
    public static RequestObject<Api.Battle.ResponseStart> DebugBattleStart(int battleId, int deckNo) =>
        Post("api/debugbattle/start", new Api.Battle.RequestStart { BattleId = battleId, DeckNo = deckNo },
            Api.Battle.ResponseStart.Parser);

    public static RequestObject<Api.Dungeonquest.ResponseGet> DungeonquestGet() =>
        Read("api/dungeonquest/get", new Api.Dungeonquest.RequestGet(), Api.Dungeonquest.ResponseGet.Parser);

    /// <summary>
    /// Looks the deck score up from deckNo, as MainQuestBattleStart does. dungeonId ends up in the
    /// field DungeonQuestId, the same field that DungeonQuestSkip fills.
    /// </summary>
    public static RequestObject<Api.Dungeon.ResponseStart> DungeonStart(
        int dungeonId, int battleId, int deckNo, string followCode, int retryFlag) =>
        Post("api/dungeon/start", new Api.Dungeon.RequestStart
        {
            DungeonQuestId = dungeonId, BattleId = battleId, DeckNo = deckNo,
            DeckScore = LocalUser.Instance.GetDeckTotalPower(deckNo), FollowCode = followCode, RetryFlag = retryFlag
        }, Api.Dungeon.ResponseStart.Parser);

    /// <summary>
    /// Here seed comes before missions, while Signature takes missions first. deckNo, seed and
    /// endType are all ints, so swapped arguments compile and merely yield another signed text.
    /// </summary>
    public static RequestObject<Api.Dungeon.ResponseEnd> DungeonEnd(int endType, int deckNo, int seed,
        MissionResult? missions) =>
        Post("api/dungeon/end", new Api.Dungeon.RequestEnd { EndType = endType, MissionResult = missions },
            Api.Dungeon.ResponseEnd.Parser)
            .Signed(Signature(Assistant, deckNo, endType, missions, seed));

    /// <summary>
    /// Builds its own request instead of calling DungeonEnd, which would sign it and so need a deck
    /// and a seed.
    /// </summary>
    public static RequestObject<Api.Dungeon.ResponseEnd> DungeonTerminate() =>
        Post("api/dungeon/end", new Api.Dungeon.RequestEnd { EndType = ForceQuit }, Api.Dungeon.ResponseEnd.Parser);

    /// <summary>
    /// As with BattleSkip, the whole skipCount goes in one Spend.
    /// </summary>
    public static RequestObject<Api.Dungeon.ResponseSkip> DungeonQuestSkip(int deckNo, int dungeonQuestId,
        int skipCount) =>
        Spend("api/dungeon/skip",
            new Api.Dungeon.RequestSkip { DeckNo = deckNo, DungeonQuestId = dungeonQuestId, SkipCount = skipCount },
            Api.Dungeon.ResponseSkip.Parser);

    public static RequestObject<Api.Dungeon.ResponseRecovery> DungeonRecovery(int dungeonType) =>
        Spend("api/dungeon/recovery", new Api.Dungeon.RequestRecovery { Type = dungeonType },
            Api.Dungeon.ResponseRecovery.Parser);

    public static RequestObject<Api.Scenario.ResponseComplete> ScenarioEnd(int heroineScenarioId) =>
        Post("api/scenario/complete", new Api.Scenario.RequestComplete { HeroineScenarioId = heroineScenarioId },
            Api.Scenario.ResponseComplete.Parser);

    /// <summary>
    /// RequestGet and ResponseGet are those of Nerith.Api.Raid, through the using directive above.
    /// In the account calls the same short names mean the types of Nerith.Api.User, so take care
    /// when moving methods between the two.
    /// </summary>
    public static RequestObject<ResponseGet> RaidGet() => Post("api/raid/get", new RequestGet(), ResponseGet.Parser);

    public static RequestObject<ResponseGetDetail> RaidGetDetail(int userRaidBattleId) =>
        Read("api/raid/get_detail", new RequestGetDetail { UserRaidBattleId = userRaidBattleId },
            ResponseGetDetail.Parser);

    public static RequestObject<ResponseUpdateList> UpdateList() =>
        Read("api/raid/update_list", new RequestUpdateList(), ResponseUpdateList.Parser);

    /// <summary>
    /// Takes no raid battle id, unlike RaidStart. The retry flag is a bool in the raid messages but
    /// an int in those of quests, towers, dungeons and rank matches.
    /// </summary>
    public static RequestObject<ResponseEncounter> RaidEncounter(
        string followCode, int difficulty, int deckNo, int deckScore, bool retry) =>
        Post("api/raid/encounter", new RequestEncounter
        {
            FollowCode = followCode, Difficulty = difficulty, DeckNo = deckNo, DeckScore = deckScore, RetryFlag = retry
        }, ResponseEncounter.Parser);

    /// <summary>
    /// Holds two follow codes that are easily swapped, as both are strings. The discoverer's code
    /// is needed again by RaidEnd for the signature, so the caller has to keep it until then.
    /// </summary>
    public static RequestObject<ResponseStartBattle> RaidStart(
        string followCode, int userRaidBattleId, int deckNo, int deckScore, bool retry, string discovererFollowCode) =>
        Post("api/raid/start_battle", new RequestStartBattle
        {
            FollowCode = followCode, UserRaidBattleId = userRaidBattleId, DeckNo = deckNo, DeckScore = deckScore,
            RetryFlag = retry, DiscovererFollowCode = discovererFollowCode
        }, ResponseStartBattle.Parser);

    /// <summary>
    /// Signs the damage as the result where the other battles sign the end type: with endType 1 and
    /// damage 5000, the signed result is 5000. The other player is the discoverer, not the
    /// assisting friend. A null code is accepted here, although RaidStart needs one that is set.
    /// </summary>
    public static RequestObject<ResponseEndBattle> RaidEnd(int endType, int damage, int deckNo,
        string? discovererFollowCode, int seed) =>
        Post("api/raid/end_battle", new RequestEndBattle { EndType = endType, Damage = damage }, ResponseEndBattle.Parser)
            .Signed(Signature(discovererFollowCode, deckNo, damage, null, seed));

    public static RequestObject<ResponseReceiveReward> RaidReceiveReward(int userRaidBattleId) =>
        Post("api/raid/receive_reward", new RequestReceiveReward { UserRaidBattleId = userRaidBattleId },
            ResponseReceiveReward.Parser);

    /// <summary>
    /// The enum is sent as its number, so renumbering eRaidState would change what the server
    /// receives.
    /// </summary>
    public static RequestObject<ResponseRequestRelief> RaidRequestRelief(int userRaidBattleId, eRaidState state) =>
        Post("api/raid/request_relief",
            new RequestRequestRelief { UserRaidBattleId = userRaidBattleId, State = (int)state },
            ResponseRequestRelief.Parser);

    public static RequestObject<Api.Pvp.ResponseTop> PvPTop(bool isLimited) =>
        Post("api/pvp/top", new Api.Pvp.RequestTop { IsLimited = isLimited }, Api.Pvp.ResponseTop.Parser);

    /// <summary>
    /// The request type comes from Api.Rank, while the path and the answer belong to Pvp.
    /// </summary>
    public static RequestObject<Api.Pvp.ResponseGetList> PvPGetList() =>
        Post("api/pvp/get_list", new Api.Rank.RequestGetList(), Api.Pvp.ResponseGetList.Parser);

    /// <summary>
    /// As with DeckSet, the score is the caller's and must fit the units passed along; isLimited
    /// goes with them in the same message.
    /// </summary>
    public static RequestObject<Api.Pvp.ResponseSetDeck> PvPDeck(bool isLimited, IEnumerable<Deck> units,
        int deckScore) =>
        Post("api/pvp/set_deck",
            new Api.Pvp.RequestSetDeck { IsLimited = isLimited, DeckList = { units }, DeckScore = deckScore },
            Api.Pvp.ResponseSetDeck.Parser);

    public static RequestObject<Api.Pvp.ResponseHistory> PvPHistory(bool isLimited) =>
        Read("api/pvp/history", new Api.Pvp.RequestHistory { IsLimited = isLimited }, Api.Pvp.ResponseHistory.Parser);

    /// <summary>
    /// A score of 0 is raised to 1, each side on its own: attack 0 and defence 5400 are sent as 1
    /// and 5400. Other values go out unchanged. Both scores come from the caller, since the
    /// opponent's deck is not the local player's.
    /// </summary>
    public static RequestObject<Api.Pvp.ResponseStart> PvPStart(
        bool isLimited, string targetFollowCode, int attackDeckNo, int retryFlag, int attackDeckScore,
        int defenseDeckScore) =>
        Post("api/pvp/start", new Api.Pvp.RequestStart
        {
            IsLimited = isLimited, TargetFollowCode = targetFollowCode, DeckNo = attackDeckNo, RetryFlag = retryFlag,
            DeckScore = attackDeckScore == 0 ? 1 : attackDeckScore,
            DefenceDeckScore = defenseDeckScore == 0 ? 1 : defenseDeckScore
        }, Api.Pvp.ResponseStart.Parser);

    /// <summary>
    /// The other player in the signed text is Matches.Rival, read while the request is built, so it
    /// must still name this opponent. Whether the match was limited is not sent again.
    /// </summary>
    public static RequestObject<Api.Pvp.ResponseEnd> PvPEnd(int endType, int deckNo, int seed) =>
        Post("api/pvp/end", new Api.Rank.RequestEnd { EndType = endType }, Api.Pvp.ResponseEnd.Parser)
            .Signed(Signature(Matches.Rival, deckNo, endType, null, seed));

    /// <summary>
    /// Giving up a rank match has its own path and an empty request, instead of an end call with
    /// ForceQuit.
    /// </summary>
    public static RequestObject<Api.Pvp.ResponseRetire> PvPRetire() =>
        Post("api/pvp/retire", new Api.Pvp.RequestRetire(), Api.Pvp.ResponseRetire.Parser);

    public static RequestObject<Api.Pvp.ResponseYellSend> PvPYellSend(bool isLimited, string targetFollowCode,
        int stampId) =>
        Post("api/pvp/yell_send", new Api.Pvp.RequestYellSend
        {
            IsLimited = isLimited, TargetFollowCode = targetFollowCode, StampId = stampId
        }, Api.Pvp.ResponseYellSend.Parser);

    /// <summary>A page of a ranking; without both bounds the one around the player.</summary>
    public static RequestObject<Api.Ranking.ResponseGet> RankignGet(int rankingType, int heroineId, int top,
        int bottom) =>
        Read("api/ranking/get", new Api.Ranking.RequestGet
        {
            RankingType = rankingType, HeroineId = heroineId, Top = bottom == 0 ? 0 : top, Bottom = top == 0 ? 0 : bottom
        }, Api.Ranking.ResponseGet.Parser);

    /// <summary>
    /// The number of arguments picks the overload: one int fetches the list of rewards from its own
    /// path, four fetch a page of the ranking. The answer types differ as well.
    /// </summary>
    public static RequestObject<Api.Ranking.ResponseGetRewardList> RankignGet(int rankingType) =>
        Read("api/ranking/get_reward_list", new Api.Ranking.RequestGetRewardList { RankingType = rankingType },
            Api.Ranking.ResponseGetRewardList.Parser);

    /// <summary>The follow code of the assisting friend, for signatures.</summary>
    static string Assistant => ChosenParty.AssistCode;

    /// <summary>The text that is signed at the end of a battle.</summary>
    static string Signature(string? otherPlayer, int deckNo, int result, MissionResult? missions, int seed) =>
        BattleSignature.Text(otherPlayer, LocalUser.Instance.GetDeckTotalPower(deckNo), result, missions, seed);
}
