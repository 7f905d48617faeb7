namespace Nerith.UI;

// The templates of the screens of friends and players' profiles.
public static partial class AssetPath
{
    public const string VIEW_FRIEND_TOP = "UI_view_Friend";
    public const string VIEW_PROFILE = "UI_view_FriendProfile";
    public const string VIEW_USER_PROFILE = "UI_view_PlayerProfile";
    public const string VIEW_USER_PROFILE_BIRTHDAY_SETTING = "UI_sub_BirthdaySetting";
    public const string VIEW_USER_PROFILE_SELECT_TITLE = "UI_sub_selectTitle";
    public const string VIEW_USER_PROFILE_COMMENT_TOP = "UI_sub_commentTop";
    public const string VIEW_USER_PROFILE_COMMENT_TEMPLATE_SELECT = "UI_sub_commentSlect";
    public const string VIEW_USER_PROFILE_COMMENT_WORD_SELECT = "UI_sub_commentWordSlect";
}
