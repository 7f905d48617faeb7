using Nerith.Battle;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.ADV.FlashVariable;
using static Nerith.General.LevelManager;
using static Nerith.General.ResumeSettings;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.General;

// The starts of all kinds of quests. Each takes the scene to come back to, and the arguments of that scene.
// Quests with a story also take an answer that replaces the popup, and a request that must succeed before the scene changes.
public static partial class QuestUtility
{
    public enum QuestStartResult { None, Scenario, Battle, Cancel, Error }

    /// <summary>Matches have no battle row, so any valid id will do.</summary>
    const int MatchBattleId = 1;

    static ResumeSettings Resume => ResumeSettings.Instance;

    static Observable<QuestStartResult> Error => Observable.Return(QuestStartResult.Error);

    public static bool ValidScenario(int id) => id > 0;

    public static bool ValidBattle(int id) => id > 0;

    /// <summary>
    /// Starts the quest that the resume record names. Matches and heroines' stories start from their own screens.
    /// </summary>
    public static Observable<QuestStartResult> CoStartQuest(Progress? progress = null, Observable<Unit>? request = null) =>
        QuestKind.Current.Start(progress, request);

    /// <summary>Whether the first scene or the first battle of the tutorial is due. Both start without a popup.</summary>
    public static bool IsInFirstQuests => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstQuest)
        || TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstBattle);

    public static Observable<QuestStartResult> StartMainStory(int questId, Progress? progress, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return Error;
        var chapter = quest.MainStoryChapterId.ToInt(0);
        var episode = 1 + MasterData.Tables.Story().Quests.Where(row => row.MainStoryChapterId == quest.MainStoryChapterId)
            .TakeWhile(row => row.QuestNo != quest.QuestNo).Count(row => row.ScenarioId != 0);
        var scenario = MasterData.GetMScenario(quest.ScenarioId);
        var start = CreateScenarioData(scenario, scene, arguments ?? Usual(scene, ReturnParametersMainQuest()),
            quest.Name, episode, MasterData.GetMMainStoryChapter(chapter)?.Name, chapter);
        // The quest scene reports the story.
        start.KeepsBookmark = scene == SceneType.Quest && !ValidBattle(quest.BattleId);
        if (ValidScenario(quest.ScenarioId))
            return GotoScenario(start, StoryOffer(LoadingScenarioType.Main, scenario, quest.MainStoryRewardId, progress),
                answer, request);
        if (!ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest, progress);
        WriteQuestBattle(quest.BattleId);
        if (Tutorial.Utility.IsTutorialBattle(chapter, episode))
            start.returnParameters?.AddWorldMapTutorial(WorldMapTop.ToMain);
        return GotoBattle(start, quest.BattleId);
    }

    public static Observable<QuestStartResult> StartEventStory(int questId, Progress? progress, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest)
            return Error;
        var start = EventStart(quest, scene, arguments ?? Usual(scene, ReturnParametersEventQuest()));
        start.KeepsBookmark = scene == SceneType.Quest && !ValidBattle(quest.BattleId);
        if (ValidScenario(quest.ScenarioId))
        {
            // This story may be added to the list of past events.
            Resume.ResponseMemory.Value = null;
            var scenario = MasterData.GetMScenario(quest.ScenarioId);
            return GotoScenario(start,
                StoryOffer(LoadingScenarioType.Event, scenario, quest.EventStoryRewardId, progress), answer, request);
        }
        if (!ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest);
        WriteQuestBattle(quest.BattleId);
        return GotoBattle(start, quest.BattleId);
    }

    public static Observable<QuestStartResult> StartDungeon(int questId, SceneType scene, Arguments? arguments = null)
    {
        if (MasterData.GetMDungeonQuest(questId) is not { } quest || !ValidBattle(quest.BattleId))
            return Error;
        Cache.QuestData.Set(quest);
        WriteQuestBattle(quest.BattleId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? Usual(scene, ReturnParametersDungeon())), questId);
    }

    public static Observable<QuestStartResult> StartTower(int floorId, SceneType scene, Arguments? arguments = null)
    {
        if (MasterData.GetMTowerHierarchy(floorId) is not { } floor)
            return Error;
        Cache.QuestData.Set(floor);
        Resume.questType.Value = QuestType.Tower;
        Resume.TowerType.Value = floor.TowerId;
        Resume.TowerHierarchy.Value = floor.Hierarchy;
        WriteBattle(BattleType.Tower, floorId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? Usual(scene, ReturnParametersTower())), floorId);
    }

    /// <summary>Starts a raid battle. The id 0 finds a new raid.</summary>
    public static Observable<QuestStartResult> StartRaid(
        int userRaidBattleId, string discoverer, int scenarioId, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        var scenario = MasterData.GetMScenario(scenarioId);
        var start = CreateScenarioData(scenario, scene, arguments ?? Usual(scene, ReturnParametersRaid()),
            scenario?.Name, episodeNo: 1, MasterData.GetMEvent(Resume.EventID.Value)?.Name);
        if (ValidScenario(scenarioId))
            return GotoScenario(start, Offer(LoadingScenarioType.Event, scenario), answer, request);
        if (userRaidBattleId < 0)
            return Error;
        Cache.QuestData.Reset();
        WriteBattle(BattleType.Raid, userRaidBattleId);
        Resume.DiscovererFollowCode.Value = discoverer;
        ForgetFormerBattle();
        return GotoBattle(start, userRaidBattleId);
    }

    public static Observable<QuestStartResult> StartPvP(string rival, SceneType scene, Arguments? arguments = null) =>
        StartMatch(BattleType.PvP, rival, scene, arguments ?? Usual(scene, ReturnParametersPvP(Resume.IsLimitedPvP.Value)));

    public static Observable<QuestStartResult> StartPvPMock(SceneType scene, Arguments? arguments = null) =>
        StartMatch(BattleType.PvPMock, "", scene,
            arguments ?? Usual(scene, ReturnParametersPvPMock(Resume.IsLimitedPvP.Value)));

    public static ScenarioData CreateScenarioData(
        MScenario? scenario, SceneType scene, Arguments? arguments, string? episode = null, int? episodeNo = null,
        string? chapter = null, int? chapterId = null, int? heroineId = null) => new()
    {
        id = scenario?.Id ?? -1,
        sceneType = scene,
        returnParameters = arguments,
        flashParameters = new()
        {
            [KEY_TITLE] = scenario?.Name ?? "",
            [KEY_EPISODE] = episode ?? "",
            [KEY_EPISODE_NO] = $"{episodeNo}",
            [KEY_CHAPTER_NAME] = chapter ?? "",
            [KEY_CHAPTER_ID] = $"{chapterId}",
            [KEY_HEROINE_ID] = $"{heroineId}"
        }
    };

    static ScenarioData EventStart(MEventStoryQuest quest, SceneType scene, Arguments? arguments)
    {
        var chapter = quest.EventStoryChapterId.ToInt(0);
        return CreateScenarioData(MasterData.GetMScenario(quest.ScenarioId), scene, arguments,
            quest.Name, quest.QuestNo, MasterData.GetMEventStoryChapter(chapter)?.Name, chapter);
    }

    static Observable<QuestStartResult> StartMatch(BattleType type, string rival, SceneType scene, Arguments? arguments)
    {
        WriteBattle(type, 0);
        ForgetFormerBattle();
        Resume.RivalFollowCode.Value = rival;
        return GotoBattle(CreateScenarioData(null, scene, arguments), MatchBattleId);
    }

    /// <summary>
    /// Deletes the data of the last battle, which remain if the game was closed during the results. A resumed battle needs
    /// them.
    /// </summary>
    static void ForgetFormerBattle()
    {
        if (Resume.IsRetry.Value == 0)
            Resume.BattleData.Value = "";
    }

    static void WriteBattle(BattleType type, int battleId)
    {
        Resume.BattleType.Value = (int)type;
        Resume.BattleId.Value = battleId;
        Resume.OpenLimitedShopCount.Value = LocalUser.Instance.OpenLimitedShopCount.CurrentValue;
    }

    static void WriteQuestBattle(int battleId)
    {
        WriteBattle(BattleType.Normal, battleId);
        NoteOffers();
    }

    /// <summary>Saves the open limited shops and offers, so that the results can show new ones.</summary>
    public static void NoteOffers()
    {
        Resume.OpenLimitedShopCount.Value = LocalUser.Instance.OpenLimitedShopCount.CurrentValue;
        foreach (var offer in LocalUser.Instance.ValidSpecialOfferIdList.Except(Resume.ValidSpecialOfferIdList).ToList())
            Resume.ValidSpecialOfferIdList.Add(offer);
    }

    /// <summary>The arguments for the return to the quest scene; other scenes need none.</summary>
    static Arguments? Usual(SceneType scene, Arguments arguments) => scene == SceneType.Quest ? arguments : null;
}
