/*
 * Opens the screens of heroines and lessons by pairing an asset path with the context its screen
 * takes, and hands both to Content, Overlay or Animation. The result can be null, so callers have
 * to filter it or use a null-conditional access.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the heroines and their lessons.
public sealed partial class MainCanvas
{
    public static UIView? AddHeroineProfileView(HeroineProfileData context) => Content(VIEW_HEROINE_PROFILE, context);
    public static UIView? AddHeroineTopView(HeroineTopPresenter.AwakeData context) => Content(VIEW_HEROINE_TOP, context);
    public static UIView? AddTrainingView() => Content(VIEW_USER_TRAINING);
    public static UIView? AddLessonSelectCharacterView(TrainingCharaSelectPresenter.Context context) =>
        Overlay(VIEW_USER_TRAINING_CHARA_SELECT, context);
    public static UIView? AddLessonSelectItemView(TrainingItemSelectPresenter.Context context) =>
        Overlay(VIEW_USER_TRAINING_ITEM_SELECT, context);
    public static UIView? AddHeroineExpGet(HeroineExpGetArgument context) => Animation(VIEW_USER_HEROINE_EXP_GET, context);
    public static UIView? AddHeroineLvUp(HeroineLvUpArgument context) => Animation(VIEW_USER_HEROINE_LV_UP, context);
    public static UIView? AddLessonResultView(TrainingResultAnimPresenter.Context context) =>
        Animation(VIEW_USER_TRAINING_RESULT, context);
    /// <summary>
    /// The three story tabs lead to the scenario screen and any other, such as Voice, to the voice
    /// screen. Both take the same context.
    /// </summary>
    public static UIView? AddHeroineContents(HeroineProfileContentsPresenter.Argument context) => Overlay(
        HeroineProfileUtility.IsMemory(context.Contents) ? VIEW_HEROINEs_SCENARIO : VIEW_HEROINEs_VOICE, context);
}
