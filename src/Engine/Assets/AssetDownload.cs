namespace Nerith.Engine;

/// <summary>
/// The download of everything behind a key. Bundles that have arrived stay, also when it is aborted or fails.
/// </summary>
public sealed class AssetDownload
{
    const int atOnce = 4;

    readonly List<BundleTransfer> running = [];
    readonly CancellationTokenSource abort = new();
    long arrived;

    internal AssetDownload(string key, IReadOnlyList<Bundle> bundles, Uri server)
    {
        Key = key;
        Total = bundles.Sum(bundle => bundle.Size);
        Work = RemoteAssets.Run(key, async () =>
        {
            await Parallel.ForEachAsync(bundles,
                new ParallelOptions { MaxDegreeOfParallelism = atOnce, CancellationToken = abort.Token },
                async (bundle, _) => await Fetch(bundle, server).ConfigureAwait(false)).ConfigureAwait(false);
            return Unit.Default;
        });
    }

    public string Key { get; }

    /// <summary>All bytes of this download; 0 when everything was here already.</summary>
    public long Total { get; }

    public long Received
    {
        get
        {
            lock (running)
                return arrived + running.Sum(transfer => transfer.Received);
        }
    }

    /// <summary>Ends when everything is here, at the first failure, or soon after <see cref="Abort"/>.</summary>
    public Pending<Unit> Work { get; }

    public void Abort()
    {
        abort.Cancel();
        lock (running)
        {
            running.ForEach(transfer => transfer.Leave());
            running.Clear();
        }
    }

    async Task Fetch(Bundle bundle, Uri server)
    {
        BundleTransfer transfer;
        lock (running)
        {
            abort.Token.ThrowIfCancellationRequested();
            transfer = RemoteAssets.Cache.Fetch(bundle, server);
            running.Add(transfer);
        }
        try
        {
            await transfer.Done.ConfigureAwait(false);
            lock (running)
                arrived += bundle.Size;
        }
        finally
        {
            lock (running)
                if (running.Remove(transfer))
                    transfer.Leave();
        }
    }
}
