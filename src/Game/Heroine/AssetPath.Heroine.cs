namespace Nerith.UI;

// The templates of the screens of the heroines and their lessons.
public static partial class AssetPath
{
    public const string VIEW_USER_HEROINE_LV_UP = "UI_anim_HeroineLvUP";
    public const string VIEW_USER_HEROINE_EXP_GET = "UI_anim_HeroineEXP";
    public const string VIEW_HEROINEs_VOICE = "UI_sub_HeroineVoice";
    public const string VIEW_HEROINEs_SCENARIO = "UI_sub_HeroineScenario";
    public const string VIEW_USER_TRAINING = "UI_view_Lesson";
    public const string VIEW_USER_TRAINING_CHARA_SELECT = "UI_sub_LessonCharaSelect";
    public const string VIEW_USER_TRAINING_ITEM_SELECT = "UI_sub_LessonItemSelect";
    public const string VIEW_USER_TRAINING_RESULT = "UI_anim_LessonResult";
    public const string VIEW_HEROINE_TOP = "UI_view_heroine";
    public const string VIEW_HEROINE_PROFILE = "UI_view_HeroineProfile";
}
