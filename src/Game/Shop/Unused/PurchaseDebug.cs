namespace Nerith.Migrate;

/// <summary>What a build may make go wrong in a purchase. This one disturbs nothing; tests cut the wire instead.</summary>
public static class PurchaseDebug
{
    public static bool ForceStopGameServer => false;

    public static bool ForceStopStoreServer => false;

    public static Observable<Unit> PurchaseFailurePossible(Action fail) => Observable.ReturnUnit();

    public static Observable<Unit> PurchaseFailureReason() => Observable.ReturnUnit();
}
