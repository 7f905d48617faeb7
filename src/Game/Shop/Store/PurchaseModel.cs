using Nerith.UI.PRODUCT;

namespace Nerith.UI;

/// <summary>
/// A row of the store: one product. Its button is disabled when the product is sold out or its sale has ended.
/// </summary>
public sealed class PurchaseModel : Component, IUpdate
{
    [Authored] readonly Text product_name = null!, price = null!, quantity = null!, limit = null!, bonusText = null!;
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Scenode limitRoot = null!, bonus = null!;
    [Authored] readonly Button buy_button = null!;

    public ProductData? ProductData { get; private set; }

    public void SetProduct(ProductData product)
    {
        ProductData = product;
        Node.Name = $"product{product.ID}";
        product_name.Value = product.Name;
        price.Value = $"{ProductData.PriceUnit}{product.Price:N0}";
        quantity.Value = $"×{product.CrystalTotal}";
        bonus.ActiveSelf = product.CrystalFree > 0;
        bonusText.Value = $"うち{product.CrystalFree:N0}個はおまけ";
        limitRoot.ActiveSelf = product.LimitCount >= 0;
        limit.Value = $"あと{product.LimitCount}回";
        icon.SetItem(ItemIconType.Product, product.IconID);
        Update();
    }

    public void Update() =>
        buy_button.Interactable = ProductData is { LimitCount: not 0 } && ProductData.SecondsRemaining() > 0;

    void ClickBuy() => Node.Above<PurchaseView>()!.OnClickBuy(ProductData!);
}
