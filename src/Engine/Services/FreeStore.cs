using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// Replaces the store where there is none, and takes no money. Like a real one it asks first and signs its receipts. It
/// keeps open purchases apart from the game's settings, so that they outlive those.
/// </summary>
/// <param name="key">The key that signs the receipts; null makes the store unavailable.</param>
/// <param name="ask">Shows the store's own dialog for a product, and reports whether the player has agreed.</param>
public sealed class FreeStore(string? key, Action<StoreProduct, Action<bool>> ask) : IStore
{
    /// <summary>The reason given for a purchase that the player has cancelled.</summary>
    public const int Cancelled = 4;

    /// <summary>The reason given for a purchase that could not be written down. It has not taken place.</summary>
    public const int NotKept = 7;

    IReadOnlyList<StoreProduct> products = [];
    IStoreListener? listener;

    /// <summary>The purchases that are paid and not confirmed yet.</summary>
    public static List<StorePurchase> Open
    {
        get => Ledger.Read(static file => JsonSerializer.Deserialize<List<StorePurchase>>(file)!, out _) ?? [];
        private set => Ledger.TryWrite(JsonSerializer.SerializeToUtf8Bytes(value));
    }

    static KeptFile Ledger => new(DataFolder.At("store.json"));

    public void Initialize(IReadOnlyList<StoreProduct> products, IStoreListener listener)
    {
        this.products = products;
        this.listener = listener;
        var left = Open;
        MainThread.Post(() =>
        {
            if (key is null || products.Count == 0)
            {
                listener.OnInitializeFailed(key is null ? StoreFailure.Unavailable : StoreFailure.NoProducts);
                return;
            }
            listener.OnInitialized(this);
            left.ForEach(Deliver);
        });
    }

    public void Purchase(string productId)
    {
        var product = products.First(product => product.Id == productId);
        ask(product, hasAgreed =>
        {
            if (!hasAgreed)
            {
                Fail(Cancelled);
                return;
            }
            var purchase = Sell(product);
            Open = [.. Open, purchase];
            if (Open.Contains(purchase))
                MainThread.Post(() => Deliver(purchase));
            else
                Fail(NotKept);
        });

        void Fail(int reason) => MainThread.Post(() => listener!.OnPurchaseFailed(product, reason));
    }

    /// <summary>If this cannot be written down, the purchase is delivered again at the next start.</summary>
    public void Confirm(StorePurchase purchase) =>
        Open = Open.FindAll(open => open.TransactionId != purchase.TransactionId);

    public void Restore(Action<bool> done) => MainThread.Post(() => done(true));

    StorePurchase Sell(StoreProduct product)
    {
        var transaction = Guid.NewGuid().ToString();
        var json = JsonSerializer.Serialize(new { orderId = transaction, productId = product.StoreId });
        var payload = JsonSerializer.Serialize(new { json, signature = StoreSignature.Of(json, key!) });
        return new(product, transaction,
            JsonSerializer.Serialize(new { Store = nameof(FreeStore), TransactionID = transaction, Payload = payload }));
    }

    void Deliver(StorePurchase purchase)
    {
        if (listener!.OnPurchased(purchase))
            Confirm(purchase);
    }
}
