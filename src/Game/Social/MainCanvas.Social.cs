using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of friends and players' profiles.
public sealed partial class MainCanvas
{
    public static UIView? AddFriendTopView(FriendTopPresenter.Context context) => Content(VIEW_FRIEND_TOP, context);
    public static UIView? AddProfileView(FriendProfilePresenter.Context context) => Content(VIEW_PROFILE, context);
    public static UIView? AddUserProfileView(UserProfileArgument context) => Content(VIEW_USER_PROFILE, context);
    public static UIView? AddUserProfileBirthdaySettingView() => Overlay(VIEW_USER_PROFILE_BIRTHDAY_SETTING);
    public static UIView? AddUserProfileCommentTemplateSelectView(int data) =>
        Overlay(VIEW_USER_PROFILE_COMMENT_TEMPLATE_SELECT, data);
    public static UIView? AddUserProfileCommentTopView(Api.User.UserData context) =>
        Overlay(VIEW_USER_PROFILE_COMMENT_TOP, context);
    public static UIView? AddUserProfileCommentWordSelectView(int data) =>
        Overlay(VIEW_USER_PROFILE_COMMENT_WORD_SELECT, data);
    public static UIView? AddUserProfileSelectTitleView(Api.Title.ResponseGet context) =>
        Overlay(VIEW_USER_PROFILE_SELECT_TITLE, context);
}
