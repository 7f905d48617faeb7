/*
 * Runs the daily dungeon quests from the map to the result. Start checks the master rows,
 * remembers the quest and heads for the battle; Fetch then asks the server for the battle data,
 * and End or AfterDefeat reports the outcome. The dungeon, the quest and the last list are kept in
 * Resume, so Start has to set QuestId before Fetch sends it. GiveUp terminates a kept battle, and
 * Skip asks for results without a battle.
 */
using Google.Protobuf;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>The daily quests: four dungeons, each with a few tries a day.</summary>
sealed class Dungeons : QuestKind
{
    public override QuestType Type => QuestType.Dungeon;

    public override BattleCategory? Category => BattleCategory.Dungeon;

    public override string Name => Word.DUNGEON;

    public override eEventTypes DropCampaign => eEventTypes.DungeonQuestDropBonus;

    public override string OpenQuestTitle => Word.ERROR_TITLE_DUNGEON_QUEST;

    public override int QuestId
    {
        get => Resume.DungeonQuestID.Value;
        set => Resume.DungeonQuestID.Value = value;
    }

    /// <summary>Which of the dungeons the player is in.</summary>
    public DungeonType DungeonType
    {
        get => Resume.dungeonType.Value;
        set => Resume.dungeonType.Value = value;
    }

    /// <summary>The list of quests as the player has left it.</summary>
    public DungeonQuestInfo? LastVisit
    {
        get => Resume.dungeonQuestInfo.Value;
        set => Resume.dungeonQuestInfo.Value = value;
    }

    public override bool IsRepeatable => true;

    /// <summary>
    /// Null when QuestId has no row in the master data, so callers must cope with an unknown cost.
    /// </summary>
    public override int? StaminaAgain => MasterData.GetMDungeonQuest(QuestId)?.NeedStamina;

    protected override string[] MapArguments => [DATA_KEY_DUNGEON];

    /// <summary>
    /// The id is ignored: the dungeons share one picture.
    /// </summary>
    public override string ChapterPicture(int chapterId) => "D1";

    /// <summary>
    /// Two screens open in turn, the portal and then the list of the remembered dungeon. For
    /// DungeonType.Portal there is no second screen, so null is passed: WhenOpen treats that as an
    /// unexpected screen and ends the arrival, which leaves the player on the portal.
    /// </summary>
    public override void Arrive(QuestArrival arrival) =>
        QuestArrival.WhenOpen<DungeonPortalView>(arrival.Portal.AddDungeonPortalView(), dungeons =>
            QuestArrival.WhenOpen<DungeonQuestSelectView>(
                DungeonType == DungeonType.Portal ? null : dungeons.DungeonButtonAction(DungeonType),
                quests => arrival.ShowQuest(quests.DirectOpenQuestInfo)));

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, SceneType.Quest);

    public Observable<QuestStartResult> Start(int questId, SceneType scene, Arguments? arguments = null)
    {
        // Both checks come before the first assignment, so an unknown quest or an invalid battle
        // gives Error and leaves the former quest chosen.
        if (MasterData.GetMDungeonQuest(questId) is not { } quest || !ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest);
        Current = this;
        QuestId = questId;
        ChooseBattle(quest.BattleId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? ReturnTo(scene)), questId);
    }

    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        API.DungeonTerminate().Answered(_ => PyrelleUtilities.DungeonTerminate(kept.QuestId));

    /// <summary>
    /// The quest comes from QuestId, which Start has set, while the battle and deck come from the
    /// caller.
    /// </summary>
    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag) => BattleDataProvider.Start(
        () => API.DungeonStart(QuestId, battleId, deckNo, ChosenParty.AssistCode, retryFlag),
        StartRefusal.OfQuest(battleId, deckNo, API.DungeonTerminate), battleId, deckNo, start =>
        {
            User.UpdateStamina(start.UserData?.Stamina);
            // Only a first attempt, with flag 0, is passed on as a start; a retry of the same
            // battle isn't counted again.
            if (retryFlag == 0)
                PyrelleUtilities.DungeonStart(QuestId, battleId, deckNo, ChosenParty.AssistCode, start.FriendData);
            return BattleDataProvider.Build(start);
        });

    public override IReport End(BattleEndType end, BattleData battle) => API.DungeonEnd(
        (int)end, battle.deckNo, battle.seed, battle.GetMissionResult(MasterData.Tables).ToMissionResult());

    /// <summary>
    /// The parser must belong to the message that answers the call made in End, since the repeated
    /// call's answer is read with it.
    /// </summary>
    public override Observable<IMessage?> Repeat(SentCall report) => Repeat(report, Api.Dungeon.ResponseEnd.Parser);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results)
    {
        // Worked out at once, before the server has answered, because this method is no iterator
        // itself. The callback then uses the captured value for the spoils.
        var cleared = results.Battle.GetMissionResult(MasterData.Tables);
        return results.AfterReport<Api.Dungeon.ResponseEnd>(answer =>
        {
            PyrelleUtilities.DungeonComplete((int)results.EndType, answer);
            return results.ShowSpoils(answer, cleared);
        });
    }

    /// <summary>
    /// A defeat sends its own end call, with null in place of the mission result. The advice is
    /// handed this call to go with, and the answer's user data and missions are taken over when it
    /// arrives.
    /// </summary>
    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        const int Lost = (int)BattleEndType.Lose;
        var lost = battle.Context.BattleData;
        return battle.ShowAdviceAfter(API.DungeonEnd(Lost, lost.deckNo, lost.seed, null).Answered(static end =>
        {
            PyrelleUtilities.DungeonComplete(Lost, end);
            TakeAnswer(end.UserData, end.MissionList);
        }));
    }

    public override void Skip(QuestSkip skip) =>
        QuestSkipManager.Send(API.DungeonQuestSkip(skip.DeckNo, skip.QuestId, skip.Count), response =>
        {
            PyrelleUtilities.DungeonSkip(skip.BattleId, skip.Count, response);
            // The player's own list is updated before the screens are told, so what they read from
            // User already counts the skip. The open screen's callback is optional and gets a list
            // of its own.
            User.UpdateDungeonQuest(response.DungeonList);
            skip.Actions?.UpdateDungeonParam?.Invoke([.. response.DungeonList]);
            skip.Show(response);
        });

    public override void Visit(int option)
    {
        if (!MissionUtility.IsAvailableDungeon())
            return;
        var kind = (DungeonType)option;
        // Both bounds are exclusive: an option that is Portal, negative, or equal to Count or
        // above opens the portal, and a value between them opens that dungeon.
        MissionUtility.GoToDungeonView(kind is > DungeonType.Portal and < DungeonType.Count ? kind : DungeonType.Portal);
    }
}
