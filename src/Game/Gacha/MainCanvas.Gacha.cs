using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the gacha.
public sealed partial class MainCanvas
{
    public static UIView? AddGachaResultView(Nerith.Gacha.ResultPresenter.Context context) =>
        Content(VIEW_GACHA_RESULT, context);
    public static UIView? AddGachaTopView() => Content(VIEW_GACHA_TOP);
    public static UIView? AddGachaExchangeListView(int itemNum) => Overlay(VIEW_GACHA_EXCHANGE_LIST, itemNum);
    public static UIView? AddGachaGemCostWidowView(string gachaName) => Overlay(VIEW_GACHA_GEM_COST, gachaName);
    public static UIView? AddGachaProvisionRateView(int gachaId) => Overlay(VIEW_GACHA_PROVISION_RATE, gachaId);
    public static UIView? AddGachaSkillMovieView(int data) => Overlay(VIEW_GACHA_SKILL_MOVIE, data);
}
