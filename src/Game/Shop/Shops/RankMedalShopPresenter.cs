namespace Nerith.UI.SHOP;

/// <summary>The shop that sells for the medals of ranked matches.</summary>
public sealed class RankMedalShopPresenter : UIPresenter<RankMedalShopPresenter.Context>
{
    [Authored] readonly RankMedalShopView view = null!;

    protected override void OnAwake(Context context)
    {
        view.SetHeaderMode(context.HeaderMode);
        view.Initialize(context.ShopData);
    }

    public sealed record Context(ShopData ShopData, HeaderMode HeaderMode = HeaderMode.UI);
}

public sealed class RankMedalShopView : SingleFunctionShopViewBase;
