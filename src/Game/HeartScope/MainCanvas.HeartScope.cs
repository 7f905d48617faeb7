using Nerith.HeartScope;
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the growth board.
public sealed partial class MainCanvas
{
    public static UIView? AddHeartScopeSelectView(HeartScopeCharaSelectPresenter.Argument context) =>
        Content(VIEW_HEART_SCOPE_SELECT, context);
    public static UIView? AddHeartScopeView(HeartScopeData context) => Content(VIEW_HEART_SCOPE, context);
    public static UIView? AddGetHexAnim(HeartScopeReleaseData context) => Animation(VIEW_HEART_SCOPE_GETHEX, context);
    public static UIView? AddCharacterScopeOpen() => Direction(VIEW_CHARA_IVREL_SCOPE_OPEN);
}
