using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>What the main story and the stories of events share: the server has one set of calls for both.</summary>
abstract class StoryQuests : QuestKind
{
    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        Terminate().Answered(_ => PyrelleUtilities.QuestTerminate(kept.QuestId, Story));

    public override Observable<Unit> Close(int deckNo, Action<ResponseHeader>? failed) => Send(Terminate(), failed);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => results.EndStory(Story);

    public override void Skip(QuestSkip skip) =>
        QuestSkipManager.Send(API.BattleSkip(skip.DeckNo, Story, skip.QuestId, skip.BattleId, skip.Count), response =>
        {
            PyrelleUtilities.QuestSkip(skip.QuestId, skip.BattleId, skip.Count, Story, response);
            skip.Show(response);
            skip.Actions?.UpdateEventPoint?.Invoke();
        });

    protected abstract RequestObject<Api.Story.ResponseEnd> Terminate();

    protected override Observable<Unit> ReportDefeat(int deckNo, int seed)
    {
        const int Lost = (int)BattleEndType.Lose;
        return API.MainQuestBattleEnd(Lost, deckNo, seed, Story, null).Answered(end =>
        {
            PyrelleUtilities.QuestComplete(Lost, Story, end);
            TakeDefeat(end.UserData, end.MissionList);
        });
    }
}

/// <summary>The main story, on a map for each chapter, in two difficulties.</summary>
sealed class MainStory : StoryQuests
{
    public override QuestType Type => QuestType.MainQuest;

    public override BattleCategory? Category => BattleCategory.MainQuest;

    public override string Name => Word.QUEST_MAIN;

    public override eEventTypes DropCampaign => eEventTypes.MainQuestDropBonus;

    public override string OpenQuestTitle => Word.ERROR_TITLE_MAIN_QUEST;

    public override int? StaminaAgain => MasterData.GetMMainStoryQuest(QuestId)?.NeedStamina;

    /// <summary>The chapter that the map shows.</summary>
    public int Chapter
    {
        get => Resume.WorldMapChapterID.Value;
        set => Resume.WorldMapChapterID.Value = value;
    }

    /// <summary>Whether the map shows the hard quests.</summary>
    public bool IsHardMap
    {
        get => Resume.WorldMapDifficulty.Value != 0;
        set => Resume.WorldMapDifficulty.Value = value ? 1 : 0;
    }

    /// <summary>The map as the player has left it.</summary>
    public MainQuestInfo? LastVisit
    {
        get => Resume.mainQuestInfo.Value;
        set => Resume.mainQuestInfo.Value = value;
    }

    protected override string[] MapArguments => [DATA_KEY_MAIN_QUEST];

    public override bool IsHard(int questId) => MasterData.GetMMainStoryQuest(questId) is { IsHard: 1 };

    public override bool IsOnlyRead(int questId) => MasterData.GetMMainStoryQuest(questId) is { BattleId: 0 };

    public override string ChapterPicture(int chapterId) => $"Cp{chapterId - 1}";

    public override string Describe(Api.Myhome.ResponseGet kept) => $"{Name}\n{MasterData.GetMMainStoryQuest(kept.QuestId)?.Name}";

    public override void Arrive(QuestArrival arrival) => QuestArrival.WhenOpen<QuestSelectView>(
        arrival.Portal.AddMainQuestView(), map => arrival.ShowQuest(map.DirectOpenQuestInfo));

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, record, SceneType.Quest, answer: IsInFirstQuests ? PresetAnswer : null, request: request);

    public Observable<QuestStartResult> Start(int questId, Api.Mainquest.Quest? record, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return Error;
        Current = this;
        QuestId = questId;
        var chapter = quest.MainStoryChapterId.ToInt(0);
        var episode = 1 + MasterData.Tables.Story().Quests.Where(row => row.MainStoryChapterId == quest.MainStoryChapterId)
            .TakeWhile(row => row.QuestNo != quest.QuestNo).Count(row => row.ScenarioId != 0);
        var scenario = MasterData.GetMScenario(quest.ScenarioId);
        var start = CreateScenarioData(scenario, scene, arguments ?? ReturnTo(scene),
            quest.Name, episode, MasterData.GetMMainStoryChapter(chapter)?.Name, chapter);
        if (ValidScenario(quest.ScenarioId))
            return GotoScenario(start, StoryOffer(LoadingScenarioType.Main, scenario, quest.MainStoryRewardId, record),
                answer, request);
        if (!ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest, record);
        ChooseBattle(quest.BattleId);
        if (Tutorial.Utility.IsTutorialBattle(chapter, episode))
            start.returnParameters?.AddWorldMapTutorial(Tutorial.WorldMapTop.ToMain);
        return GotoBattle(start, quest.BattleId);
    }

    public override IEnumerator<Wait> TakeUp(Api.Myhome.ResponseGet kept, Action<QuestStartResult> started)
    {
        Api.Mainquest.Quest? record = null;
        yield return Wait.For(API.QuestGet().Do(request =>
        {
            User.UpdateQuest(request.Response);
            record = request.Response.MainQuestNormalProgressList.Concat(request.Response.MainQuestHardProgressList)
                .FirstOrDefault(quest => quest.QuestId == kept.QuestId);
        }));
        ShowOnMap(kept.QuestId);
        yield return Wait.For(Start(kept.QuestId, record, SceneType.Quest).Do(result => started(result)));
    }

    public override void Visit(int option)
    {
        if (option > 0)
            Chapter = option;
        MissionUtility.GoToQuests(DATA_KEY_MAIN_QUEST);
    }

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.MainquestTerminate();

    /// <summary>Chooses a quest, and makes the map open in its chapter and difficulty.</summary>
    public void ShowOnMap(int questId)
    {
        QuestId = questId;
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return;
        Chapter = quest.MainStoryChapterId.ToInt(0);
        IsHardMap = quest.IsHard != 0;
    }
}

/// <summary>The story of an event, which runs for some weeks.</summary>
sealed class EventStory : StoryQuests
{
    public override QuestType Type => QuestType.EventQuest;

    public override BattleCategory? Category => BattleCategory.EventQuest;

    public override eQuestType Story => eQuestType.EventQuest;

    public override string Name => Word.QUEST_EVENT;

    public override eSoundIDs Music => eSoundIDs.bgm_0016_ev_19;

    public override string OpenQuestTitle => Word.ERROR_TITLE_EVENT_QUEST;

    public override int? StaminaAgain => MasterData.GetMEventStoryQuest(QuestId)?.NeedStamina;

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

    public override bool IsOnlyRead(int questId) => MasterData.GetMEventStoryQuest(questId) is { BattleId: 0 };

    public override string Describe(Api.Myhome.ResponseGet kept) => $"{Name}\n{MasterData.GetMEventStoryQuest(kept.QuestId)?.Name}";

    public override void Arrive(QuestArrival arrival) => arrival.Portal.LimitedQuestButtonAction(EventId)
        .Subscribe(view => QuestArrival.WhenOpen<LimitedQuestSelectView>(view, map => arrival.ShowQuest(map.DirectOpenQuestInfo)))
        .AddTo(arrival.Scene);

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, record, SceneType.Quest, request: request);

    public Observable<QuestStartResult> Start(int questId, Api.Mainquest.Quest? record, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest)
            return Error;
        Current = this;
        QuestId = questId;
        var start = StartData(quest, scene, arguments ?? ReturnTo(scene));
        if (ValidScenario(quest.ScenarioId))
        {
            Memory.Forget();
            var scenario = MasterData.GetMScenario(quest.ScenarioId);
            return GotoScenario(start,
                StoryOffer(LoadingScenarioType.Event, scenario, quest.EventStoryRewardId, record), answer, request);
        }
        if (!ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest);
        ChooseBattle(quest.BattleId);
        return GotoBattle(start, quest.BattleId);
    }

    /// <summary>What the scenario scene is told of a quest, also when the event is over.</summary>
    public static ScenarioData StartData(MEventStoryQuest quest, SceneType scene, Arguments? arguments)
    {
        var chapter = quest.EventStoryChapterId.ToInt(0);
        return CreateScenarioData(MasterData.GetMScenario(quest.ScenarioId), scene, arguments,
            quest.Name, quest.QuestNo, MasterData.GetMEventStoryChapter(chapter)?.Name, chapter);
    }

    public override void Visit(int option)
    {
        if (!MissionUtility.IsAvailableCommunicate())
            return;
        EventId = option;
        MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);
    }

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.EventquestTerminate();

    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept)
    {
        EventId = MasterData.GetMEventStoryQuest(kept.QuestId)?.EventId ?? 0;
        return Start(kept.QuestId, null, SceneType.Quest);
    }
}

/// <summary>The scenes of an event that is over, which can only be read.</summary>
sealed class Memory : QuestKind
{
    public override QuestType Type => QuestType.Memory;

    public override string Name => "";

    protected override string[] MapArguments => [DATA_KEY_MEMORY];

    /// <summary>The past events and their scenes, as the server has sent them; null before it is asked.</summary>
    public Api.Quest.ResponseMemory? Scenes
    {
        get => Resume.ResponseMemory.Value;
        set => Resume.ResponseMemory.Value = value;
    }

    /// <summary>Has the server asked again, because a story has been read that may belong to the past events.</summary>
    public void Forget() => Scenes = null;

    public override void Arrive(QuestArrival arrival) => arrival.Portal.ClickMemory()
        .Subscribe(static view => QuestArrival.WhenOpen<QuestMemoryView>(view, static events =>
        {
            if (!events.ExternalButtonAction(EventId, QuestArrival.HideLoading))
                QuestArrival.HideLoading();
        })).AddTo(arrival.Scene);

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, SceneType.Quest, request: request);

    public Observable<QuestStartResult> Start(
        int questId, SceneType scene, Arguments? arguments = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest || !ValidScenario(quest.ScenarioId))
            return Error;
        Current = this;
        QuestId = questId;
        return GotoScenario(EventStory.StartData(quest, scene, arguments ?? ReturnTo(scene)),
            Offer(LoadingScenarioType.Event, MasterData.GetMScenario(quest.ScenarioId)), null, request);
    }
}
