namespace Nerith.UI;

/// <summary>
/// Announces the limited-time shop by an animation. After a battle the game announces it by a dialog instead.
/// </summary>
public sealed class BattleLimitedShopPresenter : AnimationPresenterBase<BattleLimitedShopPresenter.Context>
{
    public const string Template = "Prefabs/UI/Shop/BattleLimitedShop";

    public sealed record Context;
}

public sealed class BattleLimitedShopView : UIView;
