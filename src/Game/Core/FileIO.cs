using System.Security.Cryptography;
using System.Text.Json;

namespace Nerith;

/// <summary>
/// Keeps whole records as files in the game's private folder. A file is written beside the old one and takes its place when
/// it is complete; one that is damaged, or of another version, counts as absent.
/// </summary>
public static class FileIO
{
    const byte Version = 1;
    const int HeaderLength = 1 + SHA256.HashSizeInBytes;

    public static bool IsExists(string path) => File.Exists(Full(path));

    public static void Delete(string path) => File.Delete(Full(path));

    public static void Save<T>(string path, T record) where T : class
    {
        var content = JsonSerializer.SerializeToUtf8Bytes(record);
        var full = Full(path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        var unfinished = full + ".new";
        using (var file = File.Create(unfinished))
        {
            file.WriteByte(Version);
            file.Write(SHA256.HashData(content));
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(unfinished, full, overwrite: true);
    }

    public static T? Load<T>(string path) where T : class
    {
        var full = Full(path);
        if (!File.Exists(full))
            return null;
        var file = File.ReadAllBytes(full);
        if (file.Length < HeaderLength || file[0] != Version || !SHA256.HashData(file.AsSpan(HeaderLength)).AsSpan().SequenceEqual(file.AsSpan(1, SHA256.HashSizeInBytes)))
        {
            Log.Warn($"{path} is damaged or of another version and counts as absent.");
            return null;
        }
        return JsonSerializer.Deserialize<T>(file.AsSpan(HeaderLength));
    }

    static string Full(string path) => Path.Combine(Device.DataFolder, path);
}
