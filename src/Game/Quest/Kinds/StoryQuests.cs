using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;
using Kept = Nerith.Api.Myhome.ResponseGet;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.Quests;

/// <summary>What the main story and the stories of events share: the server has one set of calls for both.</summary>
public abstract class StoryQuests : QuestKind
{
    /// <summary>What these calls name it.</summary>
    public abstract eQuestType Story { get; }

    /// <summary>The scenario that a quest tells; 0 if it has none.</summary>
    public abstract int ScenarioOf(int questId);

    public override Observable<Unit> GiveUp(Kept battle) =>
        Terminate().Answered(_ => PyrelleUtilities.QuestTerminate(battle.QuestId, Story));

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

sealed class MainStory : StoryQuests
{
    public override QuestType Type => QuestType.MainQuest;

    public override BattleCategory? Category => BattleCategory.MainQuest;

    public override eQuestType Story => eQuestType.MainQuest;

    public override string Name => Word.QUEST_MAIN;

    public override eEventTypes DropCampaign => eEventTypes.MainQuestDropBonus;

    public override string OpenQuestTitle => Word.ERROR_TITLE_MAIN_QUEST;

    public override int? StaminaAgain => MasterData.GetMMainStoryQuest(Resume.WorldMapEpisodeID.Value)?.NeedStamina;

    public override bool IsHard(int questId) => MasterData.GetMMainStoryQuest(questId) is { IsHard: 1 };

    public override bool IsOnlyRead(int questId) => MasterData.GetMMainStoryQuest(questId) is { BattleId: 0 };

    public override int ScenarioOf(int questId) => MasterData.GetMMainStoryQuest(questId)?.ScenarioId ?? 0;

    public override string ChapterPicture(int chapterId) => $"Cp{chapterId - 1}";

    public override string Describe(Kept battle) => $"{Name}\n{MasterData.GetMMainStoryQuest(battle.QuestId)?.Name}";

    public override Observable<QuestStartResult> Start(Progress? progress, Observable<Unit>? request) => StartMainStory(
        Resume.WorldMapEpisodeID.Value, progress, SceneType.Quest, null, IsInFirstQuests ? PresetAnswer : null, request);

    public override IEnumerator<Wait> TakeUp(Kept battle, Action<QuestStartResult> started)
    {
        Progress? progress = null;
        yield return Wait.For(API.QuestGet().Do(request =>
        {
            User.UpdateQuest(request.Response);
            progress = request.Response.MainQuestNormalProgressList.Concat(request.Response.MainQuestHardProgressList)
                .FirstOrDefault(quest => quest.QuestId == battle.QuestId);
        }));
        Resume.questType.Value = Type;
        Resume.WorldMapEpisodeID.Value = battle.QuestId;
        ChooseChapter(MasterData.GetMMainStoryQuest(battle.QuestId));
        yield return Wait.For(StartMainStory(battle.QuestId, progress, SceneType.Quest).Do(result => started(result)));
    }

    public override void Visit(int option)
    {
        if (option > 0)
            Resume.WorldMapChapterID.Value = option;
        MissionUtility.GoToQuests(DATA_KEY_MAIN_QUEST);
    }

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.MainquestTerminate();

    /// <summary>Makes the map open in the chapter of the quest.</summary>
    static void ChooseChapter(MMainStoryQuest? quest)
    {
        if (quest is null)
            return;
        Resume.WorldMapChapterID.Value = quest.MainStoryChapterId.ToInt(0);
        Resume.WorldMapDifficulty.Value = quest.IsHard;
    }
}

sealed class EventStory : StoryQuests
{
    public override QuestType Type => QuestType.EventQuest;

    public override BattleCategory? Category => BattleCategory.EventQuest;

    public override eQuestType Story => eQuestType.EventQuest;

    public override string Name => Word.QUEST_EVENT;

    public override eSoundIDs Music => eSoundIDs.bgm_0016_ev_19;

    public override string OpenQuestTitle => Word.ERROR_TITLE_EVENT_QUEST;

    public override int? StaminaAgain => MasterData.GetMEventStoryQuest(Resume.WorldMapEpisodeID.Value)?.NeedStamina;

    public override bool HasEnded(int eventId) => !IsValidEvent(eventId, TimeEx.NowDateTime);

    public override bool IsOnlyRead(int questId) => MasterData.GetMEventStoryQuest(questId) is { BattleId: 0 };

    public override int ScenarioOf(int questId) => MasterData.GetMEventStoryQuest(questId)?.ScenarioId ?? 0;

    public override string Describe(Kept battle) => $"{Name}\n{MasterData.GetMEventStoryQuest(battle.QuestId)?.Name}";

    public override Observable<QuestStartResult> Start(Progress? progress, Observable<Unit>? request) =>
        StartEventStory(Resume.WorldMapEpisodeID.Value, progress, SceneType.Quest, request: request);

    public override void Visit(int option)
    {
        if (!MissionUtility.IsAvailableCommunicate())
            return;
        Resume.EventID.Value = option;
        MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);
    }

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.EventquestTerminate();

    protected override Observable<QuestStartResult> StartAgain(Kept battle)
    {
        Resume.WorldMapEpisodeID.Value = battle.QuestId;
        Resume.EventID.Value = MasterData.GetMEventStoryQuest(battle.QuestId)?.EventId ?? 0;
        return StartEventStory(battle.QuestId, null, SceneType.Quest);
    }
}

/// <summary>The scenes of an event that is over, which can only be read.</summary>
sealed class Memory : QuestKind
{
    public override QuestType Type => QuestType.Memory;

    public override string Name => "";

    public override Observable<QuestStartResult> Start(Progress? progress, Observable<Unit>? request) =>
        StartMemory(Resume.WorldMapEpisodeID.Value, SceneType.Quest, request: request);
}
