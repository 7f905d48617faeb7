using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of quests.
public sealed partial class MainCanvas
{
    public static UIView? AddLimitedQuestSelectView(object context) => Content(VIEW_QUEST_LMT_SELECT, context);
    public static UIView? AddQuestPortalView(object context) => Content(VIEW_QUEST_PORTAL, context);
    public static UIView? AddQuestSelectView(object context) => Content(VIEW_QUEST_SELECT, context);
    public static UIView? AddLimitedQuestRewardView(object context) => Overlay(VIEW_QUEST_LMT_REWARD, context);
    public static UIView? AddQuestMemorySelectView(object context) => Overlay(VIEW_QUEST_MEMORY_SELECT, context);
    public static UIView? AddQuestMemoryView(object context) => Overlay(VIEW_QUEST_MEMORY, context);
    public static UIView? AddQuestScenarioOptionView(object context) => Overlay(VIEW_QUEST_SCENARIO_OPTION, context);
    public static UIView? AddChallengeAnimView() => Animation(VIEW_ANIM_ADD_CHALLENGE);
    public static UIView? AddRewardGetView(object context) => Animation(VIEW_REWARD_GET, context);
}
