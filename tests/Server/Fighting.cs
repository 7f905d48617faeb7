/*
 * Builds the requests with which tests start, skip and end battles, and sends them through a
 * Device. Start, Skip and End choose the path and message by category: dungeon and tower have
 * their own, and the remaining categories go to the story's. A battle has to be started on the
 * server before End is called, because End reads the open battle's seed to sign the result. Call
 * and Refusal pass that signature on in the visitor, and Begin and Win join the steps for the
 * common case.
 */
using Google.Protobuf;
using Nerith.Api.DataUserBattle;

namespace Nerith.Server.Tests;

/// <summary>A call that the game would send.</summary>
sealed record Request(string Path, IMessage Body, string Signed = "");

/// <summary>The requests of battles, for all kinds of quests alike.</summary>
static class Fighting
{
    public static Quest QuestOf(BattleCategory category, int id) => Quest.Of(Testbed.Master, category, id);

    /// <summary>
    /// For a tower, id is the floor within tower 1 and no battle id is sent.
    /// </summary>
    public static Request Start(BattleCategory category, int id, string helper = "0", int retry = 0, int deckNo = 1)
    {
        // A quest that is not found, or has no battle, gives battle id 0 instead of an exception,
        // so tests can also send starts that the server should refuse.
        var battleId = Quest.All(Testbed.Master, category).FirstOrDefault(quest => quest.Id == id)?.Battle?.Id ?? 0;
        return category switch
        {
            BattleCategory.Dungeon => new("dungeon/start", new Api.Dungeon.RequestStart
            {
                DungeonQuestId = id, BattleId = battleId, DeckNo = deckNo, FollowCode = helper, RetryFlag = retry
            }),
            BattleCategory.Tower => new("tower/start", new Api.Tower.RequestStart
            {
                TowerId = 1, Hierarchy = id, DeckNo = deckNo, FollowCode = helper, RetryFlag = retry
            }),
            _ => new("story/start", new Api.Story.RequestStart
            {
                QuestType = (int)category, QuestId = id, BattleId = battleId, DeckNo = deckNo, FollowCode = helper, RetryFlag = retry
            })
        };
    }

    /// <summary>
    /// Everything but a dungeon is sent to story/skip, with the category as its quest type.
    /// </summary>
    public static Request Skip(BattleCategory category, int id, int runs, int deckNo = 1) => category == BattleCategory.Dungeon
        ? new("dungeon/skip", new Api.Dungeon.RequestSkip { DungeonQuestId = id, SkipCount = runs, DeckNo = deckNo })
        : new("story/skip", new Api.Story.RequestSkip
        {
            QuestType = (int)category, QuestId = id, BattleId = QuestOf(category, id).Battle?.Id ?? 0, SkipCount = runs, DeckNo = deckNo
        });

    /// <summary>Signed with the open battle's seed, as a game that has got the start would.</summary>
    public static Request End(this Device device, BattleCategory category, BattleEndType type, params int[] met)
    {
        // The same missions object goes into the signature and into the request, so the two agree.
        // Without any met values it is null in both.
        var missions = met.Length == 0 ? null : new MissionResult { IsMissionClearList = { met } };
        // Without an open battle, or with a casual one, the signature is empty. Otherwise it
        // covers the power of party 1, whatever deck number the battle was started with, and an
        // empty opponent is written as "0".
        var signed = device.Read(player => player.OpenBattle is not { IsCasual: false } battle ? "" : BattleSignature.Text(
            battle.OtherPlayer is "" ? "0" : battle.OtherPlayer, player.Units.Power(player.Party(1)), (int)type, missions, battle.Seed));
        // A tower's request is built without a mission result, so met values would reach its
        // signature alone.
        return category switch
        {
            BattleCategory.Dungeon =>
                new("dungeon/end", new Api.Dungeon.RequestEnd { EndType = (int)type, MissionResult = missions }, signed),
            BattleCategory.Tower => new("tower/end", new Api.Tower.RequestEnd { EndType = (int)type }, signed),
            _ => new("story/end",
                new Api.Story.RequestEnd { QuestType = (int)category, EndType = (int)type, MissionResult = missions }, signed)
        };
    }

    public static T Call<T>(this Device device, Request request) where T : IMessage, new() =>
        device.Call<T>(request.Path, request.Body, device.Visit(request.Signed));

    /// <summary>
    /// Null means that the server accepted the request.
    /// </summary>
    public static GameError? Refusal(this Device device, Request request) =>
        device.Refusal(request.Path, request.Body, device.Visit(request.Signed));

    /// <summary>The starts of all kinds are answered in the same form.</summary>
    public static Api.Story.ResponseStart Begin(this Device device, BattleCategory category, int id, string helper = "0", int retry = 0) =>
        device.Call<Api.Story.ResponseStart>(Start(category, id, helper, retry));

    /// <summary>A dungeon answers with the same first fields as the story.</summary>
    public static Api.Story.ResponseEnd Win(this Device device, BattleCategory category, int id, params int[] met)
    {
        device.Begin(category, id);
        // End is evaluated after Begin has returned; built earlier, it would find no open battle
        // and carry no signature for this one.
        return device.Call<Api.Story.ResponseEnd>(device.End(category, BattleEndType.Win, met));
    }

    public static Api.Quest.ResponseGet Quests(this Device device) =>
        device.Call<Api.Quest.ResponseGet>("quest/get", new Api.Quest.RequestGet());

    public static Api.Myhome.ResponseGet Home(this Device device) =>
        device.Call<Api.Myhome.ResponseGet>("myhome/get", new Api.Myhome.RequestGet());
}
