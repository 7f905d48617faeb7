using System.Text.Json;

namespace Nerith.Engine;

/// <summary>Takes the place of a store where there is none: every purchase succeeds at once, and nobody pays.</summary>
public sealed class FreeStore : IStore
{
    const string openPurchases = "FreeStore";

    IReadOnlyList<StoreProduct> products = [];
    IStoreListener? listener;

    public void Initialize(IReadOnlyList<StoreProduct> products, IStoreListener listener)
    {
        (this.products, this.listener) = (products, listener);
        var left = Open;
        MainThread.Post(() =>
        {
            if (products.Count == 0)
            {
                listener.OnInitializeFailed(StoreFailure.NoProducts);
                return;
            }
            listener.OnInitialized(this);
            left.ForEach(Deliver);
        });
    }

    public void Purchase(string productId)
    {
        var product = products.First(product => product.Id == productId);
        var transaction = Guid.NewGuid().ToString();
        var json = JsonSerializer.Serialize(new { orderId = transaction, productId = product.StoreId });
        var payload = JsonSerializer.Serialize(new { json, signature = "" });
        var purchase = new StorePurchase(product, transaction,
            JsonSerializer.Serialize(new { Store = nameof(FreeStore), TransactionID = transaction, Payload = payload }));
        Open = [.. Open, purchase];
        MainThread.Post(() => Deliver(purchase));
    }

    public void Confirm(StoreProduct product) => Open = Open.FindAll(purchase => purchase.Product.StoreId != product.StoreId);

    public void Restore(Action<bool> done) => MainThread.Post(() => done(true));

    static List<StorePurchase> Open
    {
        get => JsonSerializer.Deserialize<List<StorePurchase>>(Preferences.Game.GetString(openPurchases, "[]"))!;
        set
        {
            Preferences.Game.Set(openPurchases, JsonSerializer.Serialize(value));
            Preferences.Game.Save();
        }
    }

    void Deliver(StorePurchase purchase)
    {
        if (listener!.OnPurchased(purchase))
            Confirm(purchase.Product);
    }
}
