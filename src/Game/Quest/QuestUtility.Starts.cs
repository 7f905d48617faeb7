using Nerith.Battle;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.ADV.FlashVariable;
using static Nerith.General.LevelManager;

namespace Nerith.General;

// The starts of quests, which are those of their kinds. Each takes the scene to come back to, and the arguments of that scene.
// Quests with a story also take an answer that replaces the popup, and a request that must succeed before the scene changes.
public static partial class QuestUtility
{
    public enum QuestStartResult { None, Scenario, Battle, Cancel, Error }

    static ResumeSettings Resume => ResumeSettings.Instance;

    internal static Observable<QuestStartResult> Error => Observable.Return(QuestStartResult.Error);

    public static bool ValidScenario(int id) => id > 0;

    public static bool ValidBattle(int id) => id > 0;

    /// <summary>
    /// Starts the chosen quest of the present kind. Matches and heroines' stories start from their own screens.
    /// </summary>
    public static Observable<QuestStartResult> CoStartQuest(Api.Mainquest.Quest? progress = null, Observable<Unit>? request = null) =>
        QuestKind.Current.Start(progress, request);

    /// <summary>Whether the first scene or the first battle of the tutorial is due. Both start without a popup.</summary>
    public static bool IsInFirstQuests => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstQuest)
        || TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstBattle);

    public static Observable<QuestStartResult> StartMainStory(int questId, Api.Mainquest.Quest? progress, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null) =>
        QuestKind.MainStory.Start(questId, progress, scene, arguments, answer, request);

    public static Observable<QuestStartResult> StartEventStory(int questId, Api.Mainquest.Quest? progress, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null) =>
        QuestKind.EventStory.Start(questId, progress, scene, arguments, answer, request);

    /// <summary>A scene of an event that is over.</summary>
    public static Observable<QuestStartResult> StartMemory(
        int questId, SceneType scene, Arguments? arguments = null, Observable<Unit>? request = null) =>
        QuestKind.Memory.Start(questId, scene, arguments, request);

    public static Observable<QuestStartResult> StartDungeon(int questId, SceneType scene, Arguments? arguments = null) =>
        QuestKind.Dungeons.Start(questId, scene, arguments);

    public static Observable<QuestStartResult> StartTower(int floorId, SceneType scene, Arguments? arguments = null) =>
        QuestKind.Tower.Start(floorId, scene, arguments);

    /// <summary>Plays a scene of the raid event if one is named, and otherwise starts a battle. The id 0 finds a new raid.</summary>
    public static Observable<QuestStartResult> StartRaid(
        int userRaidBattleId, string discoverer, int scenarioId, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null) =>
        ValidScenario(scenarioId)
            ? QuestKind.Raid.StartStory(scenarioId, scene, arguments, answer, request)
            : QuestKind.Raid.Start(userRaidBattleId, discoverer, scene, arguments);

    public static Observable<QuestStartResult> StartPvP(string rival, SceneType scene, Arguments? arguments = null) =>
        QuestKind.MatchOf(Matches.IsInEvent).Start(rival, scene, arguments);

    public static Observable<QuestStartResult> StartPvPMock(SceneType scene, Arguments? arguments = null) =>
        QuestKind.Practice.Start(rival: "", scene, arguments);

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

    /// <summary>Saves the open limited shops and offers, so that the results can show new ones.</summary>
    public static void NoteOffers()
    {
        Resume.OpenLimitedShopCount.Value = LocalUser.Instance.OpenLimitedShopCount.CurrentValue;
        foreach (var offer in LocalUser.Instance.ValidSpecialOfferIdList.Except(Resume.ValidSpecialOfferIdList).ToList())
            Resume.ValidSpecialOfferIdList.Add(offer);
    }
}
