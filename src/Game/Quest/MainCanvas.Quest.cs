/*
 * Opens the quest screens by pairing a path constant from AssetPath with the context for that
 * screen, and hands both to Content, Overlay or Animation. The typed parameter of each method
 * keeps path and context matched, so change the two together. The result may be null, and callers
 * have to allow for that.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The portal, the maps, and what opens over them.
public sealed partial class MainCanvas
{
    public static UIView? AddQuestPortalView(QuestPortalPresenter.Context context) => Content(VIEW_QUEST_PORTAL, context);
    public static UIView? AddQuestSelectView(QuestSelectPresenter.Context context) => Content(VIEW_QUEST_SELECT, context);
    public static UIView? AddLimitedQuestSelectView(LimitedQuestSelectPresenter.Context context) =>
        Content(VIEW_QUEST_LMT_SELECT, context);
    public static UIView? AddLimitedQuestRewardView(LimitedQuestRewardPresenter.Context context) =>
        Overlay(VIEW_QUEST_LMT_REWARD, context);
    public static UIView? AddQuestMemoryView(QuestMemoryPresenter.Context context) => Overlay(VIEW_QUEST_MEMORY, context);
    public static UIView? AddQuestMemorySelectView(QuestMemorySelectPresenter.Context context) =>
        Overlay(VIEW_QUEST_MEMORY_SELECT, context);
    public static UIView? AddQuestScenarioOptionView(ScenarioStartArgument context) =>
        Overlay(VIEW_QUEST_SCENARIO_OPTION, context);
    /// <summary>
    /// Nothing varies between calls here, so the context is made on the spot with no arguments.
    /// </summary>
    public static UIView? AddChallengeAnimView() => Animation(VIEW_ANIM_ADD_CHALLENGE, new AddChallengeAnimPresenter.Context());
    public static UIView? AddRewardGetView(RewardGetPresenter.Context context) => Animation(VIEW_REWARD_GET, context);
}
