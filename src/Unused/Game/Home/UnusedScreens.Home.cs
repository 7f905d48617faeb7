using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public static partial class UnusedScreens
{
    extension(MainCanvas)
    {
        public static UIView? AddPointRewardView(int eventPoints) => MainCanvas.Overlay(VIEW_POINT_REWARD, eventPoints);
    }
}
