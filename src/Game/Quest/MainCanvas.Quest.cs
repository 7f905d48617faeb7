using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of quests.
public sealed partial class MainCanvas
{
    public static UIView? AddDungeonPortalView(object context) => Content(VIEW_DUNGEON_PORTAL, context);
    public static UIView? AddDungeonQuestSelectView(object context) => Content(VIEW_DUNGEON_QUEST_SELECT, context);
    public static UIView? AddLimitedQuestSelectView(object context) => Content(VIEW_QUEST_LMT_SELECT, context);
    public static UIView? AddQuestCaseSelectView(object context) => Content(VIEW_QUEST_CASE_SELECT, context);
    public static UIView? AddQuestPortalView(object context) => Content(VIEW_QUEST_PORTAL, context);
    public static UIView? AddQuestSelectView(object context) => Content(VIEW_QUEST_SELECT, context);
    public static UIView? AddTowerFloorSelectView(object context) => Content(VIEW_TOWER_FLOOR_SELECT, context);
    public static UIView? AddBonusCardView(object context) => Overlay(VIEW_QUEST_LMT_BONUS, context);
    public static UIView? AddFriendAssistDetailView(object context) => Overlay(VIEW_FRIEND_ASSIST, context);
    public static UIView? AddFriendAssistSelectView(object context) => Overlay(VIEW_FRIEND_ASSIST_SELECT, context);
    public static UIView? AddLimitedQuestRewardView(object context) => Overlay(VIEW_QUEST_LMT_REWARD, context);
    public static UIView? AddQuestEnemyView(object context) => Overlay(VIEW_QUEST_ENEMY, context);
    public static UIView? AddQuestFirstRewardView(object context) => Overlay(VIEW_QUEST_FIRST_REWARD, context);
    public static UIView? AddQuestInfoView(object context) => Overlay(VIEW_QUEST_INFO, context);
    public static UIView? AddQuestMemorySelectView(object context) => Overlay(VIEW_QUEST_MEMORY_SELECT, context);
    public static UIView? AddQuestMemoryView(object context) => Overlay(VIEW_QUEST_MEMORY, context);
    public static UIView? AddQuestMissionRewardView(object context) => Overlay(VIEW_QUEST_MISSION_REWARD, context);
    public static UIView? AddQuestScenarioOptionView(object context) => Overlay(VIEW_QUEST_SCENARIO_OPTION, context);
    public static UIView? AddQuestSkiExpResultView(object context) => Overlay(VIEW_QUEST_SKIP_EXP_RESULT, context);
    public static UIView? AddQuestSkipMissionView(object context) => Overlay(VIEW_QUEST_SKIP_MISSION, context);
    public static UIView? AddQuestSkipRewardResultView(object context) => Overlay(VIEW_QUEST_SKIP_REWARD_RESULT, context);
    public static UIView? AddChallengeAnimView() => Animation(VIEW_ANIM_ADD_CHALLENGE);
    public static UIView? AddQuestSkipAnimView() => Animation(VIEW_QUEST_SKIP_ANIM);
    public static UIView? AddRewardGetView(object context) => Animation(VIEW_REWARD_GET, context);
}
