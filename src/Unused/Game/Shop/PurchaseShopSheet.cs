namespace Nerith.UI.PRODUCT;

/// <summary>A product of the store as a narrow row, for lists on other screens.</summary>
public sealed class PurchaseShopSheet : Component
{
    public const string Template = "Prefabs/UI/Shop/ProductLine";

    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Button buyButton = null!, infoButton = null!;
    [Authored] readonly Text productNameText = null!, remainingNumberText = null!, priceText = null!;
    [Authored] readonly Scenode soldOutObject = null!;

    public ProductData? Product { get; private set; }

    public Observable<PurchaseShopSheet> OnClickBuy => buyButton.Clicked.Select(_ => this);

    public Observable<PurchaseShopSheet> OnClickInfo => infoButton.Clicked.Select(_ => this);

    public void SetProduct(ProductData product)
    {
        Product = product;
        itemIcon.SetItem(0);
        productNameText.Value = product.Name;
        remainingNumberText.Node.Parent!.ActiveSelf = product.LimitCount >= 0;
        remainingNumberText.Value = $"{product.LimitCount}個";
        priceText.Value = $"{product.Price:#,0}";
        soldOutObject.ActiveSelf = product.LimitCount == 0;
    }
}
