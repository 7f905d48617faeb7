namespace Nerith.Engine;

/// <summary>A store that sells for real money.</summary>
public interface IStore
{
    /// <summary>Sets the products for sale. Purchases that are still open are delivered again afterwards.</summary>
    void Initialize(IReadOnlyList<StoreProduct> products, IStoreListener listener);

    void Purchase(string productId);

    void Confirm(StorePurchase purchase);

    /// <summary>
    /// Asks for purchases that the player made on another device, and reports whether that was possible.
    /// </summary>
    void Restore(Action<bool> done);
}

/// <param name="Id">The game's own name for the product.</param>
/// <param name="StoreId">The name under which the store sells it.</param>
public sealed record StoreProduct(string Id, string StoreId);

/// <param name="Receipt">
/// The proof of the purchase for the game server: an object whose "Payload" holds "json" and "signature".
/// </param>
public sealed record StorePurchase(StoreProduct Product, string TransactionId, string Receipt);

public enum StoreFailure { Unavailable = 0, NoProducts = 1, UnknownGame = 2 }

/// <summary>Receives the answers of the store. They come in a frame, never inside a call to the store.</summary>
public interface IStoreListener
{
    void OnInitialized(IStore store);

    void OnInitializeFailed(StoreFailure reason);

    /// <summary>
    /// Called when a purchase is paid. True confirms it; otherwise it stays open until it is confirmed, also over
    /// restarts.
    /// </summary>
    bool OnPurchased(StorePurchase purchase);

    void OnPurchaseFailed(StoreProduct product, int reason);
}
