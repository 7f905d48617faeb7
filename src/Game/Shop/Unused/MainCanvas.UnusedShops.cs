using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// Entry points of the screens in this folder. Nothing in the game calls them yet.
public sealed partial class MainCanvas
{
    public static UIView? AddEventPointGachaView(SHOP.EventPointGachaPresenter.Context context) =>
        Content(VIEW_EVENT_GACHA, context);
}
