namespace Nerith.UI;

// The templates of the screens of notices, settings and support.
public static partial class AssetPath
{
    public const string VIEW_NOTICE_TOP = "UI_view_home_notice";
    public const string VIEW_GAME_SETTING = "UI_sub_gamesetting";
    public const string VIEW_GEM_INFO = "UI_sub_geminfo";
    public const string VIEW_USER_SUPPORT = "UI_sub_support";
}
