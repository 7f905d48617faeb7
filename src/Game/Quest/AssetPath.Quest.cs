/*
 * Gives the quest screens constant names for their templates, as one part of AssetPath. The values
 * carry the meaning, and a constant's name may differ from its template's, so compare the values
 * before reusing or renaming one. Being public constants, they are copied into assemblies that use
 * them, which must be rebuilt after a change.
 */
namespace Nerith.UI;

// The templates of the screens of quests.
public static partial class AssetPath
{
    public const string VIEW_QUEST_INFO = "UI_sub_QuestInfo";
    public const string VIEW_QUEST_ENEMY = "UI_sub_QuestEnemy";

    /// <summary>The blank at its end belongs to the name, but not to its file.</summary>
    public const string VIEW_QUEST_SKIP_EXP_RESULT = "UI_view_BattleResultExp ";

    /// <summary>
    /// The skip results use templates with BattleResult in their names, so a change to such a
    /// template reaches whatever else loads it.
    /// </summary>
    public const string VIEW_QUEST_SKIP_REWARD_RESULT = "UI_view_BattleResultReward";
    public const string VIEW_QUEST_SKIP_MISSION = "UI_sub_BattleMissionInfo";
    public const string VIEW_QUEST_SKIP_ANIM = "UI_anim_QuestSkipResult";
    public const string VIEW_FRIEND_ASSIST_SELECT = "UI_sub_FriendAssistSelect";
    public const string VIEW_FRIEND_ASSIST = "UI_sub_FriendAssist";
    /// <summary>
    /// The value has to match the template's name letter by letter, so keep its spelling.
    /// </summary>
    public const string VIEW_QUEST_FIRST_REWARD = "UI_sub_Quest1tReward";
    public const string VIEW_QUEST_MISSION_REWARD = "UI_sub_QuestCompReward";
    public const string VIEW_QUEST_SCENARIO_OPTION = "UI_sub_QuestScenarioOP";
    public const string VIEW_QUEST_MEMORY = "UI_sub_QuestMemory";
    public const string VIEW_QUEST_MEMORY_SELECT = "UI_sub_QuestMemorySelect";
    public const string VIEW_REWARD_GET = "UI_anim_EventGet";
    public const string VIEW_QUEST_PORTAL = "UI_Portal_Quest";
    public const string VIEW_DUNGEON_PORTAL = "UI_view_Quest_PortalDungeon";
    public const string VIEW_DUNGEON_QUEST_SELECT = "UI_view_QuestDungeonSelect";
    public const string VIEW_QUEST_SELECT = "UI_view_QuestSelect";
    public const string VIEW_QUEST_CASE_SELECT = "UI_view_QuestCaseSelect";
    public const string VIEW_QUEST_LMT_SELECT = "UI_view_QuestLMTSelect";
    public const string VIEW_QUEST_LMT_BONUS = "UI_sub_QuestBonusCard";
    public const string VIEW_QUEST_LMT_REWARD = "UI_sub_QuestLMTReward";
    public const string VIEW_TOWER_FLOOR_SELECT = "UI_view_QuestTower";
    public const string VIEW_ANIM_ADD_CHALLENGE = "UI_anim_AddChallenge";
}
