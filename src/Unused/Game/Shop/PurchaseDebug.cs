namespace Nerith.Migrate;

/// <summary>Switches with which a test build could make purchases fail. Here they are all off.</summary>
public static class PurchaseDebug
{
    public static bool ForceStopGameServer => false;

    public static bool ForceStopStoreServer => false;

    public static Observable<Unit> PurchaseFailurePossible(Action fail) => Observable.ReturnUnit();

    public static Observable<Unit> PurchaseFailureReason() => Observable.ReturnUnit();
}
