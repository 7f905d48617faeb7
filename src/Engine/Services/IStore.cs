namespace Nerith.Engine;

/// <summary>A store that sells for real money.</summary>
public interface IStore
{
    /// <summary>Says what there is to sell. Purchases that are still open are delivered again afterwards.</summary>
    void Initialize(IReadOnlyList<StoreProduct> products, IStoreListener listener);

    void Purchase(string productId);

    void Confirm(StorePurchase purchase);

    /// <summary>Asks for purchases that the player made on another device, and says whether it could.</summary>
    void Restore(Action<bool> done);
}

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

    /// <summary>
    /// Something has been paid. True closes the purchase; otherwise it stays open until it is confirmed, also over restarts.
    /// </summary>
    bool OnPurchased(StorePurchase purchase);

    void OnPurchaseFailed(StoreProduct product, int reason);
}
