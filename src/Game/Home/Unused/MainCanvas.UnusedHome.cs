using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// Entry points of the screens in this folder. Nothing in the game calls them yet.
public sealed partial class MainCanvas
{
    public static UIView? AddPointRewardView(int eventPoints) => Overlay(VIEW_POINT_REWARD, eventPoints);
}
