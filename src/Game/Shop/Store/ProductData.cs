using Nerith.Api.Product;

namespace Nerith.UI.PRODUCT;

/// <summary>A pack of crystals that is sold for money.</summary>
public sealed class ProductData(Product product)
{
    public static string PriceUnit => PaxoraPurchase.IsOrvex ? "Orvexポイント" : "￥";

    public int ID => product.ProductId;
    public string Name => product.Name;
    public int Price => product.Price;
    public int DisplayOrderID => product.Disp;
    public int IconID => product.Icon;
    public long CloseAtUTC => product.EndAt;
    public int CrystalPayment => product.CreditJewelNum;
    public int CrystalFree => product.BonusJewelNum;
    public int CrystalTotal => CrystalPayment + CrystalFree;

    /// <summary>How often the player can still buy it; negative if there is no limit.</summary>
    public int LimitCount { get; set; } = product.LimitCount;

    public StoreProduct ProductDefinition { get; } = new($"{product.ProductId}", product.ProductIdForPlatform);

    /// <summary>The product's id at the store.</summary>
    public string ProductID => ProductDefinition.StoreId;

    public long SecondsRemaining() => TimeEx.SecondsUntil(CloseAtUTC);

    public override string ToString() =>
        $"{{ ID:{ID}, Name:{Name}, ProductID:{ProductID}, Price:{Price}, DisplayOrderID:{DisplayOrderID}, IconID:{IconID}, "
        + $"CrystalPayment:{CrystalPayment}, CrystalFree:{CrystalFree}, LimitCount:{LimitCount}, CloseAtUTC:{CloseAtUTC} }}";
}

/// <summary>The products that the store shows while it is open.</summary>
public sealed class ProductDatas(IEnumerable<Product> products)
{
    public List<ProductData> ProductList { get; } = [.. products.Select(static product => new ProductData(product))];

    /// <summary>Whether the store opens over another screen instead of replacing it.</summary>
    public bool IsOverlayView { get; set; }

    public IReadOnlyList<StoreProduct> ProductDefinitions =>
        ProductList.ConvertAll(static product => product.ProductDefinition);

    public ProductData? Find(int id) => ProductList.Find(product => product.ID == id);

    public ProductData? Find(string productID) => ProductList.Find(product => product.ProductID == productID);

    public override string ToString() =>
        $"{{ ProductList:{{{string.Join(',', ProductList)}}}, IsOverlayView:{IsOverlayView} }}";
}
