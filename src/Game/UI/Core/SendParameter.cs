using Nerith.Download;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

/// <summary>What one scene tells the next about where to begin. A flag counts by being there; what is missing reads as nothing.</summary>
public static class SendParameter
{
    public const string DATA_KEY_MAIN_QUEST = "MainQuest";
    public const string DATA_KEY_EVENT_QUEST = "EventQuest";
    public const string DATA_KEY_MEMORY = "Memory";
    public const string DATA_KEY_DUNGEON = "Dungeon";
    public const string DATA_KEY_TOWER = "Tower";
    public const string DATA_KEY_PVP = "pvp";
    public const string DATA_KEY_PVP_MOCK = "mock";
    public const string DATA_KEY_LIMITED_PVP = "LimitedPvP";
    public const string DATA_KEY_TARSK = "tarsk";
    public const string DATA_KEY_OPEN_QUESTINFO = "OpenQuestInfo";
    public const string NEED_API_KEY = "NeedApi";
    public const string SKIP_PLAY_BGM_KEY = "SkipPlayBGM";
    public const string DATA_KEY_QUEST_RESULT = "result";
    public const string DATA_KEY_PROFILE_TAB = "profile_tab";
    public const string DATA_KEY_SELECT_ID = "select_id";
    public const string DATA_KEY_DATE_TAB = "date_tab";
    public const string DATA_KEY_OPEN_LIST = "open_list";
    public const string DOWNLOAD_SCENE_KEY = "DSK";
    public const string STRENGTHEN_STATE_KEY = "StrengthenState";
    public const string LIST_CATEGORY_KEY = "ListCategory";
    public const string FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY = "FormationSceneAfterOpenView";
    public const string DATA_KEY_WORLD_MAP_TUTORIAL = "Tutorial";
    public const string FORMATION_MAIN_KEY = "main";
    public const string CAMPAIGN_TRANSIT_KEY = "CampaignTransit";
    public const string COMMUNICATE_HEROINE_KEY = "heroineId";

    /// <summary>What the scene of a heroine is told: whom it shows, which of her screens and tabs, and in which state.</summary>
    public static readonly string[] CommunicateKeys = [COMMUNICATE_HEROINE_KEY, "sub", DATA_KEY_PROFILE_TAB, "heroine_communicate_state"];

    public static void AddMainQuest(this Arguments data) => Put(data, DATA_KEY_MAIN_QUEST);
    public static void AddEventQuest(this Arguments data) => Put(data, DATA_KEY_EVENT_QUEST);
    public static void AddMemory(this Arguments data) => Put(data, DATA_KEY_MEMORY);
    public static void AddDungeonQuest(this Arguments data) => Put(data, DATA_KEY_DUNGEON);
    public static void AddTowerQuest(this Arguments data) => Put(data, DATA_KEY_TOWER);
    public static void AddPvPQuest(this Arguments data) => Put(data, DATA_KEY_PVP);
    public static void AddLimitedPvP(this Arguments data) => Put(data, DATA_KEY_LIMITED_PVP);
    public static void AddTarskQuest(this Arguments data) => Put(data, DATA_KEY_TARSK);
    public static void AddOpenQuestInfo(this Arguments data) => Put(data, DATA_KEY_OPEN_QUESTINFO);
    public static void AddNeedApi(this Arguments data) => Put(data, NEED_API_KEY);
    public static void AddSkipPortalBGM(this Arguments data) => Put(data, SKIP_PLAY_BGM_KEY);
    public static void AddBattleResult(this Arguments data, int type) => Put(data, DATA_KEY_QUEST_RESULT, type);
    public static void AddStrengthenState(this Arguments data, StrengthenState state) => Put(data, STRENGTHEN_STATE_KEY, state);
    public static void AddListDispType(this Arguments data, StrengthenListCategory category) => Put(data, LIST_CATEGORY_KEY, category);
    public static void AddWorldMapTutorial(this Arguments data, Tutorial.WorldMapTop type) => Put(data, DATA_KEY_WORLD_MAP_TUTORIAL, type);
    public static void AddIsExistFromCampaignTransit(this Arguments data, bool isTransit) => Put(data, CAMPAIGN_TRANSIT_KEY, isTransit);

    public static void AddPvPMock(this Arguments data)
    {
        data.AddPvPQuest();
        Put(data, DATA_KEY_PVP_MOCK);
    }

    public static void AddSelectID(this Arguments? data, int targetId) => data?[DATA_KEY_SELECT_ID] = targetId;
    public static void AddProfileTab(this Arguments? data, Contents tab) => data?[DATA_KEY_PROFILE_TAB] = tab;
    public static void AddDatingTab(this Arguments? data, DateTabMean tab) => data?[DATA_KEY_DATE_TAB] = tab;
    public static void AddScenarioSceneArgument(this Arguments? data, ScenarioData scenario) => data?[ScenarioData.key] = scenario;
    public static void AddDownloadSceneArgument(this Arguments? data, DownloadSceneArgument argument) =>
        data?[DOWNLOAD_SCENE_KEY] = argument;
    public static void AddOpenScenarioList(this Arguments? data) => data?[DATA_KEY_OPEN_LIST] = null;

    public static void AddAfterOpenViewActionForFormationScene(this Arguments? data, Action action) =>
        data?[FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY] = action;

    public static bool IsMainQuest(this Received? data) => Has(data, DATA_KEY_MAIN_QUEST);
    public static bool IsEventQuest(this Received? data) => Has(data, DATA_KEY_EVENT_QUEST);
    public static bool IsMemory(this Received? data) => Has(data, DATA_KEY_MEMORY);
    public static bool IsDungeonQuest(this Received? data) => Has(data, DATA_KEY_DUNGEON);
    public static bool IsTowerQuest(this Received? data) => Has(data, DATA_KEY_TOWER);
    public static bool IsPvPQuest(this Received? data) => Has(data, DATA_KEY_PVP);
    public static bool IsPvPMock(this Received? data) => Has(data, DATA_KEY_PVP_MOCK);
    public static bool IsLimitedPvP(this Received? data) => Has(data, DATA_KEY_LIMITED_PVP);
    public static bool IsTarskQuest(this Received? data) => Has(data, DATA_KEY_TARSK);
    public static bool IsOpenQuestInfo(this Received? data) => Has(data, DATA_KEY_OPEN_QUESTINFO);
    public static bool IsNeedApi(this Received? data) => Has(data, NEED_API_KEY);
    public static bool IsSkipPortalBGM(this Received? data) => Has(data, SKIP_PLAY_BGM_KEY);
    public static bool GetOpenScenarioList(this Received? data) => Has(data, DATA_KEY_OPEN_LIST);

    public static int BattleResult(this Received? data) => Number(data, DATA_KEY_QUEST_RESULT);
    public static int GetSelectID(this Received? data) => Number(data, DATA_KEY_SELECT_ID);
    public static Contents GetProfileTab(this Received? data) => (Contents)Number(data, DATA_KEY_PROFILE_TAB);
    public static DateTabMean GetDatingTab(this Received? data) => (DateTabMean)Number(data, DATA_KEY_DATE_TAB);

    public static StrengthenState GetStrengthenState(this Received? data, StrengthenState defaultState) =>
        data?.GetValueOrDefault(STRENGTHEN_STATE_KEY) is StrengthenState state ? state : defaultState;

    public static StrengthenListCategory GetListDispType(this Received? data, StrengthenListCategory defaultType) =>
        data?.GetValueOrDefault(LIST_CATEGORY_KEY) is StrengthenListCategory category ? category : defaultType;

    public static DownloadSceneArgument? GetDownloadSceneArgument(this Received? data, DownloadSceneArgument? fallback) =>
        data?.GetValueOrDefault(DOWNLOAD_SCENE_KEY) as DownloadSceneArgument ?? fallback;

    public static bool GetIsExistFromCampaignTransit(this Received? data, bool defaultValue) =>
        data?.GetValueOrDefault(CAMPAIGN_TRANSIT_KEY) as bool? ?? defaultValue;

    public static Action? GetAfterOpenViewActionForFormationScene(this Received? data) =>
        data?.GetValueOrDefault(FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY) as Action;

    static void Put(Arguments data, string key, object? value = null) =>
        (data ?? throw new ArgumentNullException(nameof(data), "Dictionary<string,object> data is null"))[key] = value;

    static bool Has(Received? data, string key) => data?.ContainsKey(key) == true;

    /// <summary>A whole number, or the value of an enumeration.</summary>
    static int Number(Received? data, string key) =>
        Has(data, key) ? (int)(data![key] ?? throw new InvalidCastException($"The argument \"{key}\" holds no number.")) : 0;
}
