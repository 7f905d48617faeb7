/*
 * Opens the notice screen by passing its template's name and its data to Overlay.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public sealed partial class MainCanvas
{
    public static UIView? AddNoticeView(NoticePresenter.AwakeData context) => Overlay(VIEW_NOTICE_TOP, context);
}

public static partial class AssetPath
{
    public const string VIEW_NOTICE_TOP = "UI_view_home_notice";
}
