using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.ResumeSettings;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.General;

// How each kind of quest begins. Every start takes the scene to come back to, and what that scene is to be told.
public static partial class QuestUtility
{
    public enum QuestStartResult { None, Scenario, Battle, Cancel, Error }

    /// <summary>Matches have no battle row, and any valid id stands for them.</summary>
    const int MatchBattleId = 1;

    static ResumeSettings Resume => ResumeSettings.Instance;

    static Observable<QuestStartResult> Error => Observable.Return(QuestStartResult.Error);

    public static bool ValidScenario(int id) => id > 0;

    public static bool ValidBattle(int id) => id > 0;

    /// <summary>Starts the quest that the resume record names. Matches and heroines' stories start from their own screens.</summary>
    public static Observable<QuestStartResult> CoStartQuest(Progress? progress = null) => Resume.questType.Value switch
    {
        QuestType.MainQuest => StartMainStory(Resume.WorldMapEpisodeID.Value, progress, SceneType.Quest),
        QuestType.EventQuest => StartEventStory(Resume.WorldMapEpisodeID.Value, progress, SceneType.Quest),
        QuestType.Dungeon => StartDungeon(Resume.DungeonQuestID.Value, SceneType.Quest),
        QuestType.Tower => StartTower(Resume.TowerQuestID.Value, SceneType.Quest),
        QuestType.Tarsk => StartRaid(Resume.UserRaidBattleID.Value, Resume.DiscovererFollowCode.Value, 0, SceneType.Quest),
        QuestType.Memory => GotoScenario(),
        _ => Observable.Return(QuestStartResult.None)
    };

    public static Observable<QuestStartResult> StartMainStory(
        int questId, Progress? progress, SceneType scene, Arguments? arguments = null)
    {
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return Error;
        if (ValidScenario(quest.ScenarioId))
            return GotoScenario();
        if (!ValidBattle(quest.BattleId))
            return Error;
        var chapter = quest.MainStoryChapterId.ToInt(0);
        var episode = 1 + MasterData.GetMMainStoryQuestAll().Where(row => row.MainStoryChapterId == quest.MainStoryChapterId)
            .TakeWhile(row => row.QuestNo != quest.QuestNo).Count(row => row.ScenarioId != 0);
        Cache.QuestData.Set(quest, progress);
        WriteQuestBattle(quest.BattleId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? Usual(scene, ReturnParametersMainQuest()),
            quest.Name, episode, MasterData.GetMMainStoryChapter(chapter)?.Name, chapter), quest.BattleId);
    }

    public static Observable<QuestStartResult> StartEventStory(
        int questId, Progress? progress, SceneType scene, Arguments? arguments = null)
    {
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest)
            return Error;
        if (ValidScenario(quest.ScenarioId))
            return GotoScenario();
        if (!ValidBattle(quest.BattleId))
            return Error;
        var chapter = quest.EventStoryChapterId.ToInt(0);
        Cache.QuestData.Set(quest);
        WriteQuestBattle(quest.BattleId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? Usual(scene, ReturnParametersEventQuest()),
            quest.Name, quest.QuestNo, MasterData.GetMEventStoryChapter(chapter)?.Name, chapter), quest.BattleId);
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

    /// <summary>The id 0 looks for a new raid; any other joins the one that was found.</summary>
    public static Observable<QuestStartResult> StartRaid(
        int userRaidBattleId, string discoverer, int scenarioId, SceneType scene, Arguments? arguments = null)
    {
        if (ValidScenario(scenarioId))
            return GotoScenario();
        if (userRaidBattleId < 0)
            return Error;
        Cache.QuestData.Reset();
        WriteBattle(BattleType.Raid, userRaidBattleId);
        Resume.DiscovererFollowCode.Value = discoverer;
        if (Resume.IsRetry.Value == 0)
            Resume.BattleData.Value = "";
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? Usual(scene, ReturnParametersRaid())), userRaidBattleId);
    }

    public static Observable<QuestStartResult> StartPvP(string rival, SceneType scene, Arguments? arguments = null) =>
        StartMatch(BattleType.PvP, rival, scene, arguments ?? Usual(scene, ReturnParametersPvP(Resume.IsLimitedPvP.Value)));

    public static Observable<QuestStartResult> StartPvPMock(SceneType scene, Arguments? arguments = null) =>
        StartMatch(BattleType.PvPMock, "", scene, arguments ?? Usual(scene, ReturnParametersPvPMock(Resume.IsLimitedPvP.Value)));

    public static ScenarioData CreateScenarioData(MScenario? scenario, SceneType scene, Arguments? arguments,
        string? episode = null, int? episodeNo = null, string? chapter = null, int? chapterId = null, int? heroineId = null) => new()
    {
        id = scenario?.Id ?? -1,
        sceneType = scene,
        returnParameters = arguments,
        flashParameters = new()
        {
            ["$title$"] = scenario?.Name ?? "",
            ["$episode$"] = episode ?? "",
            ["$episode_no$"] = $"{episodeNo}",
            ["$chapter_name$"] = chapter ?? "",
            ["$chapter_id$"] = $"{chapterId}",
            ["$heroine_id$"] = $"{heroineId}"
        }
    };

    static Observable<QuestStartResult> GotoScenario() => NotBuilt.Yet("quests that tell a story", Error);

    static Observable<QuestStartResult> StartMatch(BattleType type, string rival, SceneType scene, Arguments? arguments)
    {
        WriteBattle(type, 0);
        Resume.RivalFollowCode.Value = rival;
        return GotoBattle(CreateScenarioData(null, scene, arguments), MatchBattleId);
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
        foreach (var offer in LocalUser.Instance.ValidSpecialOfferIdList.Except(Resume.ValidSpecialOfferIdList).ToList())
            Resume.ValidSpecialOfferIdList.Add(offer);
    }

    /// <summary>Only the quest scene needs to be told where the player had been.</summary>
    static Arguments? Usual(SceneType scene, Arguments arguments) => scene == SceneType.Quest ? arguments : null;
}
