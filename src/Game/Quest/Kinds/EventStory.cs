/*
 * Runs the story quests of a limited event. Start looks up the quest and goes either to its
 * scenario or, when it has none, to its battle. EventId says whose map Arrive opens, so Visit and
 * StartAgain set it before they move on. StartData builds the scenario scene's data apart from
 * that state, which lets the reading of past events use it too.
 */
using Nerith.Battle;
using Nerith.Master;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>The story of an event, which runs for some weeks.</summary>
sealed class EventStory : StoryQuests
{
    public override QuestType Type => QuestType.EventQuest;

    public override BattleCategory? Category => BattleCategory.EventQuest;

    public override eQuestType Story => eQuestType.EventQuest;

    public override string Name => Word.QUEST_EVENT;

    public override eSoundIDs Music => eSoundIDs.bgm_0016_ev_19;

    public override string OpenQuestTitle => Word.ERROR_TITLE_EVENT_QUEST;

    /// <summary>Whether the map shows the extra quests.</summary>
    public bool IsExtraMap
    {
        get => Resume.EventMapDifficulty.Value != 0;
        set => Resume.EventMapDifficulty.Value = value ? 1 : 0;
    }

    /// <summary>The map as the player has left it.</summary>
    public EventQuestInfo? LastVisit
    {
        get => Resume.eventQuestInfo.Value;
        set => Resume.eventQuestInfo.Value = value;
    }

    protected override string[] MapArguments => [DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY];

    public override bool HasEnded(int eventId) => !IsValidEvent(eventId, TimeEx.NowDateTime);

    /// <summary>
    /// The portal delivers the view later, so the opening is a subscription tied to the life of the
    /// scene. A view of another type ends the arrival without showing a quest.
    /// </summary>
    public override void Arrive(QuestArrival arrival) => arrival.Portal.LimitedQuestButtonAction(EventId)
        .Subscribe(view => QuestArrival.WhenOpen<LimitedQuestSelectView>(
            view, map => arrival.ShowQuest(map.DirectOpenQuestInfo)))
        .AddTo(arrival.Scene);

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, record, SceneType.Quest, request: request);

    public Observable<QuestStartResult> Start(int questId, Api.Mainquest.Quest? record, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        // An id without a row stops here, before Current and QuestId change.
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest)
            return Error;
        Current = this;
        QuestId = questId;
        var start = StartData(quest, scene, arguments ?? ReturnTo(scene));
        // The quest scene reports the end of the story.
        start.KeepsBookmark = scene == SceneType.Quest && IsOnlyRead(questId);
        // The scenario is tried first, so a quest with both a valid scenario and a battle starts
        // as a story. The answer, the request and the record matter on this path alone; the battle
        // below doesn't use them.
        if (ValidScenario(quest.ScenarioId))
        {
            // Clears the cached past events, so that they are asked for anew once this story has
            // been read.
            Memory.Forget();
            var scenario = MasterData.GetMScenario(quest.ScenarioId);
            return GotoScenario(start,
                StoryOffer(LoadingScenarioType.Event, scenario, quest.EventStoryRewardId, record), answer, request);
        }
        if (!ValidBattle(quest.BattleId))
            return Error;
        // The quest and its battle are stored before the scene changes, because the battle scene
        // is given no more than the start data and the battle id.
        Cache.QuestData.Set(quest);
        ChooseBattle(quest.BattleId);
        return GotoBattle(start, quest.BattleId);
    }

    /// <summary>What the scenario scene is told of a quest, also when the event is over.</summary>
    public static ScenarioData StartData(MEventStoryQuest quest, SceneType scene, Arguments? arguments)
    {
        // A chapter id that can't be read becomes 0, and a chapter without a row gives a null
        // name, so neither stops the scene from starting.
        var chapter = quest.EventStoryChapterId.ToInt(0);
        return CreateScenarioData(MasterData.GetMScenario(quest.ScenarioId), scene, arguments,
            quest.Name, quest.QuestNo, MasterData.GetMEventStoryChapter(chapter)?.Name, chapter);
    }

    public override void Visit(int option)
    {
        if (!MissionUtility.IsAvailableCommunicate())
            return;
        // Must come before the move, since Arrive reads EventId to choose the map.
        EventId = option;
        MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);
    }

    protected override IStoryQuestColumns? RowOf(int questId) => MasterData.GetMEventStoryQuest(questId);

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.EventquestTerminate();

    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept)
    {
        // The kept battle names its quest but the map needs the event, so it is found through the
        // quest's row. Without a row it becomes 0, and Start then returns Error for the same
        // reason. No progress record is passed.
        EventId = MasterData.GetMEventStoryQuest(kept.QuestId)?.EventId ?? 0;
        return Start(kept.QuestId, null, SceneType.Quest);
    }
}
