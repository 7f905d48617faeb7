namespace Nerith.UI;

/// <summary>Announces the limited shop as an animation; the results of a battle ask with a dialog instead.</summary>
public sealed class BattleLimitedShopPresenter : AnimationPresenterBase<BattleLimitedShopPresenter.Context>
{
    public const string Template = "Prefabs/UI/Shop/BattleLimitedShop";

    public sealed record Context;
}

public sealed class BattleLimitedShopView : UIView;
