namespace Nerith;

/// <summary>
/// Holds one downloadable asset at a time, such as the picture of an image that shows one after the other.
/// </summary>
public sealed class AssetSlot<T> : IDisposable where T : class
{
    readonly SerialDisposable loading = new();

    /// <summary>The asset that was loaded last; null until there is one.</summary>
    public T? Asset { get; private set; }

    /// <summary>
    /// Loads the next asset, and drops a load that is still under way. The former asset stays until the new one has
    /// been shown, so that nothing is ever drawn with what has been given back.
    /// </summary>
    /// <param name="ended">The load is over, with an asset or without.</param>
    public void Load(string? path, Action<T> show, Action? ended = null)
    {
        loading.Disposable = null;
        loading.Disposable = ResourceLoader.AssetBundleLoadAsync<T>(path).WhereNotNull().Subscribe(next =>
        {
            var former = Asset;
            Asset = next;
            show(next);
            ResourceLoader.Release(former);
        }, _ => ended?.Invoke());
    }

    /// <summary>Gives the asset back, and drops a load that is under way.</summary>
    public void Clear()
    {
        loading.Disposable = null;
        ResourceLoader.Release(Asset);
        Asset = null;
    }

    /// <summary>Gives the asset back and ends the slot for good.</summary>
    public void Dispose()
    {
        Clear();
        loading.Dispose();
    }
}
