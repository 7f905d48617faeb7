/*
 * Writes and reads the arguments that tell the quest scene what to open. The sender calls the Add
 * methods on an Arguments object, and the receiving scene asks the matching Is methods, or
 * BattleResult, about the dictionary it gets. The two sides share nothing but the key constants,
 * so a writer and its reader must use the same one. Most keys are plain flags that count by being
 * present, while the battle result and the world map tutorial carry a value.
 */
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// The arguments of the quest scene.
public static partial class SendParameter
{
    /// <summary>
    /// The keys share one dictionary with all other arguments of the scene, so each text must stay
    /// unique, including its upper and lower case.
    /// </summary>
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
    public const string DATA_KEY_WORLD_MAP_TUTORIAL = "Tutorial";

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
    /// <summary>
    /// Unlike the flags, this stores a number, which BattleResult reads back under the same key.
    /// </summary>
    public static void AddBattleResult(this Arguments data, int type) => Put(data, DATA_KEY_QUEST_RESULT, type);
    public static void AddWorldMapTutorial(this Arguments data, Tutorial.WorldMapTop type) => Put(data, DATA_KEY_WORLD_MAP_TUTORIAL, type);

    public static void AddPvPMock(this Arguments data)
    {
        // A mock battle sets both keys, so IsPvPQuest is true for it as well. A receiver that
        // treats mock battles differently must also ask IsPvPMock. AddLimitedPvP, in contrast,
        // sets only its own key.
        data.AddPvPQuest();
        Put(data, DATA_KEY_PVP_MOCK);
    }

    /// <summary>
    /// The receiver may be null, as an extension method can be called on null without an exception
    /// at the call. The null is passed on to Has, so callers need no check of their own for a scene
    /// without arguments.
    /// </summary>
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
    public static int BattleResult(this Received? data) => Number(data, DATA_KEY_QUEST_RESULT);
}
