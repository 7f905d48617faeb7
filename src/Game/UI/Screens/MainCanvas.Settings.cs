using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of notices, settings and support.
public sealed partial class MainCanvas
{
    public static UIView? AddGameSetting() => Overlay(VIEW_GAME_SETTING);
    public static UIView? AddGemInfo() => Overlay(VIEW_GEM_INFO);
    public static UIView? AddNoticeView(NoticePresenter.AwakeData context) => Overlay(VIEW_NOTICE_TOP, context);
    public static UIView? AddUserSupport() => Overlay(VIEW_USER_SUPPORT);
}
