namespace Nerith.UI;

/// <summary>What the back key does.</summary>
public static class BackButtonManager
{
    /// <summary>The key is ignored until the handle is disposed.</summary>
    public static IDisposable CreateStopBackKeyHandle() => NotBuilt.Yet("the back key", Disposable.Empty);
}
