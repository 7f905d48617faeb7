using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Nerith.Makers.Content;

/// <summary>
/// Packs bundles, and keeps those whose files are the same as the last time: packing takes long, and a change concerns few of them.
/// </summary>
/// <param name="folder">The folder of the catalog, from which the bundles' paths count.</param>
/// <param name="record">A file that tells what each bundle was packed from.</param>
sealed class BundlePacker(string folder, string record)
{
    readonly Dictionary<string, Entry> former = Read(record);
    readonly ConcurrentDictionary<string, Entry> packed = [];

    /// <summary>Packs files, by their addresses. The entry for the catalog that it returns names no assets yet.</summary>
    public Bundle Pack(string name, IReadOnlyDictionary<string, string> files, string[] labels)
    {
        var key = KeyOf(files);
        if (!former.TryGetValue(name, out var entry) || entry.Key != key || !IsHere(entry))
        {
            var bundle = BundleWriter.Write(folder, name, files, labels);
            entry = new(bundle.File, bundle.Size, bundle.Hash, key);
        }
        packed[name] = entry;
        return new(entry.File, entry.Size, entry.Hash, labels, [], new Dictionary<string, string>());
    }

    /// <summary>Remembers what has been packed for the next time.</summary>
    public void Save()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(record)!);
        File.WriteAllLines(record, packed.Select(static bundle =>
            string.Join('\t', bundle.Key, bundle.Value.File, bundle.Value.Size, bundle.Value.Hash, bundle.Value.Key)));
    }

    bool IsHere(Entry entry) => new FileInfo(Path.Combine(folder, entry.File)) is { Exists: true } file && file.Length == entry.Size;

    static Dictionary<string, Entry> Read(string record) => File.Exists(record)
        ? (from line in File.ReadLines(record)
           let words = line.Split('\t')
           // The last line of a build that was interrupted may be cut off.
           where words.Length == 5
           select (Name: words[0], Entry: new Entry(words[1], long.Parse(words[2]), words[3], words[4])))
            .ToDictionary(static line => line.Name, static line => line.Entry)
        : [];

    /// <summary>Tells the files' addresses and contents, and the code that packs them.</summary>
    static string KeyOf(IReadOnlyDictionary<string, string> files)
    {
        var lines = files.OrderBy(static file => file.Key, StringComparer.Ordinal)
            .Select(static file => $"{file.Key} {Path.GetExtension(file.Value)} {Convert.ToHexString(FileHash.Of(file.Value))}")
            .Prepend($"{typeof(BundleWriter).Module.ModuleVersionId}");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', lines))));
    }

    /// <param name="Key">See <see cref="KeyOf"/>. It stands last in the record, so that a line that is cut off fits no files.</param>
    sealed record Entry(string File, long Size, string Hash, string Key);
}
