using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public static partial class UnusedScreens
{
    extension(MainCanvas)
    {
        public static UIView? AddEventPointGachaView(SHOP.EventPointGachaPresenter.Context context) =>
            MainCanvas.Content(VIEW_EVENT_GACHA, context);
    }
}
