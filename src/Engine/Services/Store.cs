using System.Text.Json;

namespace Nerith.Engine;

/// <param name="Id">The game's own name for it.</param>
/// <param name="StoreId">The name under which the store sells it.</param>
public sealed record StoreProduct(string Id, string StoreId);

/// <param name="Receipt">What proves the purchase to the game server: an object whose "Payload" holds "json" and "signature".</param>
public sealed record StorePurchase(StoreProduct Product, string TransactionId, string Receipt);

public enum StoreFailure { Unavailable = 0, NoProducts = 1, UnknownGame = 2 }

/// <summary>Hears what the store has to say. Calls come in a frame, never inside a call to the store.</summary>
public interface IStoreListener
{
    void OnInitialized(IStore store);

    void OnInitializeFailed(StoreFailure reason);

    /// <summary>Something has been paid. True closes the purchase; otherwise it stays open until it is confirmed, also over restarts.</summary>
    bool OnPurchased(StorePurchase purchase);

    void OnPurchaseFailed(StoreProduct product, int reason);
}

/// <summary>A store that sells for real money.</summary>
public interface IStore
{
    /// <summary>Says what there is to sell. Purchases that are still open are delivered again afterwards.</summary>
    void Initialize(IReadOnlyList<StoreProduct> products, IStoreListener listener);

    void Purchase(string productId);

    void Confirm(StoreProduct product);

    /// <summary>Asks for purchases that the player made on another device, and says whether it could.</summary>
    void Restore(Action<bool> done);
}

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
        var purchase = new StorePurchase(product, transaction, JsonSerializer.Serialize(new { Store = nameof(FreeStore), TransactionID = transaction, Payload = payload }));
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
