using System.IO.Compression;
using System.Security.Cryptography;

namespace Nerith.Formats;

/// <summary>Packs assets into bundles. The same assets always give the same file.</summary>
public static class BundleWriter
{
    static readonly DateTimeOffset noTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
    static readonly HashSet<string> packed = [".png", ".jpg", ".webp", ".ogg", ".avi", ".zip"];

    /// <summary>
    /// Writes a bundle into a folder, under a name with the hash of its content, and returns its entry for the catalog.
    /// </summary>
    /// <param name="files">The file of each asset, by address. In the archive it keeps its own ending.</param>
    public static Bundle Write(
        string folder, string name, IReadOnlyDictionary<string, string> files, string[] labels, params string[] needs)
    {
        var temporary = Path.Combine(folder, name + ".next");
        Directory.CreateDirectory(Path.GetDirectoryName(temporary)!);
        var assets = new SortedDictionary<string, string>(StringComparer.Ordinal);
        using (var archive = new ZipArchive(File.Create(temporary), ZipArchiveMode.Create))
            foreach (var (address, file) in files.OrderBy(entry => entry.Key, StringComparer.Ordinal))
            {
                assets[address] = Path.ChangeExtension(address, Path.GetExtension(file));
                var entry = archive.CreateEntry(assets[address],
                    packed.Contains(Path.GetExtension(file)) ? CompressionLevel.NoCompression : CompressionLevel.SmallestSize);
                entry.LastWriteTime = noTime;
                using var target = entry.Open();
                using var source = File.OpenRead(file);
                source.CopyTo(target);
            }
        string hash;
        using (var written = File.OpenRead(temporary))
            hash = Convert.ToHexStringLower(SHA256.HashData(written));
        var bundle = new Bundle($"{name}-{hash[..12]}.zip", new FileInfo(temporary).Length, hash, labels, needs, assets);
        File.Move(temporary, Path.Combine(folder, bundle.File), overwrite: true);
        return bundle;
    }
}
