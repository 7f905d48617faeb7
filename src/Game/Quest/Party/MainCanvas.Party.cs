using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens between a map and the battle, the skip, the dungeons and the tower.
public sealed partial class MainCanvas
{
    public static UIView? AddQuestInfoView(QuestInfoPresenter.Context context) => Overlay(VIEW_QUEST_INFO, context);
    public static UIView? AddQuestEnemyView(QuestEnemyPresenter.Context context) => Overlay(VIEW_QUEST_ENEMY, context);
    public static UIView? AddBonusCardView(BonusCardPresenter.Context context) => Overlay(VIEW_QUEST_LMT_BONUS, context);

    public static UIView? AddQuestCaseSelectView(QuestSelectPresenter.Context context) =>
        Content(VIEW_QUEST_CASE_SELECT, context);

    public static UIView? AddQuestFirstRewardView(QuestFirstRewardPresenter.Context context) =>
        Overlay(VIEW_QUEST_FIRST_REWARD, context);

    public static UIView? AddQuestMissionRewardView(QuestMissionRewardPresenter.Context context) =>
        Overlay(VIEW_QUEST_MISSION_REWARD, context);

    public static UIView? AddFriendAssistSelectView(FriendAssistSelectPresenter.Context context) =>
        Overlay(VIEW_FRIEND_ASSIST_SELECT, context);

    public static UIView? AddFriendAssistDetailView(FriendAssistDetailPresenter.Context context) =>
        Overlay(VIEW_FRIEND_ASSIST, context);

    public static UIView? AddQuestSkipAnimView() => Animation(VIEW_QUEST_SKIP_ANIM);

    public static UIView? AddQuestSkiExpResultView(QuestSkipExpResultPresenter.Context context) =>
        Overlay(VIEW_QUEST_SKIP_EXP_RESULT, context);

    public static UIView? AddQuestSkipMissionView(QuestSkipMissionPresenter.Context context) =>
        Overlay(VIEW_QUEST_SKIP_MISSION, context);

    public static UIView? AddQuestSkipRewardResultView(QuestSkipRewardResultPresenter.Context context) =>
        Overlay(VIEW_QUEST_SKIP_REWARD_RESULT, context);

    public static UIView? AddDungeonPortalView(DungeonPortalPresenter.Context context) => Content(VIEW_DUNGEON_PORTAL, context);

    public static UIView? AddDungeonQuestSelectView(DungeonQuestSelectPresenter.Context context) =>
        Content(VIEW_DUNGEON_QUEST_SELECT, context);

    public static UIView? AddTowerFloorSelectView(TowerFloorSelectArgument context) => Content(VIEW_TOWER_FLOOR_SELECT, context);
}
