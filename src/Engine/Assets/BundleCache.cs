using System.Collections.Concurrent;
using System.IO.Compression;
using System.Security.Cryptography;

namespace Nerith.Engine;

/// <summary>
/// Downloaded bundles on the disk, under the hash of their content. Only a whole file has its final name; the beginning
/// of one that was cut off is kept beside it and completed later.
/// </summary>
sealed class BundleCache(string folder)
{
    /// <summary>Seconds without a byte after which a server counts as gone.</summary>
    const double longestSilence = 30;

    const int mostOpen = 32;

    readonly Dictionary<string, BundleTransfer> transfers = [];
    readonly ConcurrentDictionary<string, bool> provenWhole = new();
    readonly OrderedDictionary<string, OpenBundle> open = [];

    public string Folder => folder;

    public bool Has(Bundle bundle) => new FileInfo(PathOf(bundle)) is { Exists: true } file && file.Length == bundle.Size;

    /// <summary>Reads a file from a bundle that is here; null if the bundle does not hold it.</summary>
    /// <param name="reader">Gets the file and its length.</param>
    public T? Read<T>(Bundle bundle, string path, Func<Stream, int, T> reader) where T : class
    {
        while (true)
        {
            var opened = Open(bundle);
            // An archive serves one reader at a time; other bundles are read meanwhile.
            lock (opened)
                if (!opened.IsClosed)
                    return opened.Read(path, reader);
        }
    }

    /// <summary>Downloads a bundle unless it is here. All who ask for the same one share one transfer.</summary>
    public BundleTransfer Fetch(Bundle bundle, Uri server)
    {
        lock (transfers)
        {
            if (transfers.TryGetValue(bundle.Hash, out var former) && former.Join())
                return former;
            var transfer = transfers[bundle.Hash] = new BundleTransfer();
            transfer.Start(async () =>
            {
                if (former is not null)
                    await former.Done.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
                try
                {
                    await Download(bundle, new Uri(server, bundle.File), transfer).ConfigureAwait(false);
                }
                catch (Exception error) when (error is IOException or UnauthorizedAccessException)
                {
                    throw new AssetException(bundle.File, WebResult.CannotWrite,
                        WebResult.Failed(WebResult.CannotWrite), error);
                }
                finally
                {
                    lock (transfers)
                        if (transfers.GetValueOrDefault(bundle.Hash) == transfer)
                            transfers.Remove(bundle.Hash);
                }
            });
            return transfer;
        }
    }

    /// <summary>Deletes every file that is not one of the bundles.</summary>
    public void KeepOnly(IEnumerable<Bundle> bundles)
    {
        var known = bundles.Select(PathOf).ToHashSet();
        if (Directory.Exists(folder))
            foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
                .Where(file => !known.Contains(file)))
                File.Delete(file);
    }

    /// <summary>
    /// Finding out what a bundle holds takes longer than reading most of its files, so it stays open for a while.
    /// </summary>
    OpenBundle Open(Bundle bundle)
    {
        lock (open)
        {
            if (open.TryGetValue(bundle.Hash, out var known))
                return known;
            if (open.Count == mostOpen)
                Close(open.GetAt(0).Key);
            return open[bundle.Hash] = new OpenBundle(PathOf(bundle));
        }
    }

    void Close(string hash)
    {
        lock (open)
            if (open.Remove(hash, out var opened))
                lock (opened)
                    opened.Close();
    }

    string PathOf(Bundle bundle) => Path.Combine(folder, bundle.Hash[..2], bundle.Hash);

    async Task Download(Bundle bundle, Uri address, BundleTransfer transfer)
    {
        var path = PathOf(bundle);
        if (Has(bundle) && (provenWhole.ContainsKey(bundle.Hash) || IsWhole(path, bundle)))
            return;
        Close(bundle.Hash);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(path);
        var begun = path + ".part";
        while (true)
        {
            var before = LengthOf(begun);
            if (before < bundle.Size)
            {
                var result = await transfer.Run(new WebExchange("GET", address.AbsoluteUri)
                {
                    File = begun,
                    MostInFile = bundle.Size,
                    TimeLimit = longestSilence
                }).ConfigureAwait(false);
                // A file that is too long is another one, which the check below finds.
                if (result.Error is { } error && LengthOf(begun) <= bundle.Size)
                    throw new AssetException(bundle.File, error, result);
            }
            if (IsWhole(begun, bundle))
            {
                File.Move(begun, path, overwrite: true);
                return;
            }
            File.Delete(begun);
            // The beginning from an earlier download may have been wrong. A file that came in one piece is what the
            // server has.
            if (before == 0)
                throw new AssetException(bundle.File, "the server's file is not the one that the catalog tells of");
        }
    }

    static long LengthOf(string path) => new FileInfo(path) is { Exists: true } file ? file.Length : 0;

    bool IsWhole(string path, Bundle bundle)
    {
        using var file = File.OpenRead(path);
        if (file.Length != bundle.Size || Convert.ToHexStringLower(SHA256.HashData(file)) != bundle.Hash)
            return false;
        provenWhole[bundle.Hash] = true;
        return true;
    }

    sealed class OpenBundle(string file)
    {
        ZipArchive? archive;

        public bool IsClosed { get; private set; }

        public T? Read<T>(string path, Func<Stream, int, T> reader) where T : class
        {
            archive ??= new ZipArchive(new FileStream(file, FileMode.Open, FileAccess.Read,
                FileShare.Read | FileShare.Delete));
            if (archive.GetEntry(path) is not { } entry)
                return null;
            using var content = entry.Open();
            return reader(content, (int)entry.Length);
        }

        public void Close()
        {
            IsClosed = true;
            archive?.Dispose();
        }
    }
}
