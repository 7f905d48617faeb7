using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Nerith.Makers.Content;

/// <summary>Hashes files by their content. Many steps share large sources, so each is read once as long as it stays as it is.</summary>
static class FileHash
{
    /// <summary>How long a file may change again without a new time: the clocks of file systems are coarse.</summary>
    static readonly TimeSpan coarse = TimeSpan.FromSeconds(2);

    static readonly ConcurrentDictionary<(string Path, long Length, DateTime Written), byte[]> known = [];

    public static byte[] Of(string path)
    {
        var file = new FileInfo(path);
        return DateTime.UtcNow - file.LastWriteTimeUtc < coarse
            ? Read(path)
            : known.GetOrAdd((path, file.Length, file.LastWriteTimeUtc), static file => Read(file.Path));
    }

    static byte[] Read(string path)
    {
        using var content = File.OpenRead(path);
        return SHA256.HashData(content);
    }
}
