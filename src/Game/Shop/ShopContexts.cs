namespace Nerith.UI.SHOP;

// What the screens of the shops are opened with.

public sealed partial class ShopToggleGroupPresenter
{
    public sealed record Context(ShopData ShopData, int PurchaseID = -1);
}

public sealed partial class EventPointShopPresenter
{
    public sealed record Context(int EventID, ShopData ShopData, HeaderMode HeaderMode);
}

public sealed partial class RankMedalShopPresenter
{
    public sealed record Context(ShopData ShopData, HeaderMode HeaderMode);
}

public sealed partial class PurchasePresenter
{
    /// <summary>Asks the server what can be bought for money.</summary>
    public static Observable<Context> APIProductGet() => NotBuilt.Yet("the store's products", Observable.Empty<Context>());

    public sealed record Context(bool IsShowHamburger);
}
