using System.Security.Cryptography;
using System.Text.Json;

namespace Nerith;

/// <summary>
/// Keeps whole records as files of the player's. One that is damaged, or of another version, counts as absent.
/// </summary>
public static class FileIO
{
    const byte Version = 1;
    const int HeaderLength = 1 + SHA256.HashSizeInBytes;

    public static bool IsExists(string path) => File.Exists(DataFolder.At(path));

    public static void Delete(string path) => File.Delete(DataFolder.At(path));

    public static void Save<T>(string path, T record) where T : class
    {
        var content = JsonSerializer.SerializeToUtf8Bytes(record);
        SafeFile.Write(DataFolder.At(path), [Version, .. SHA256.HashData(content), .. content]);
    }

    public static T? Load<T>(string path) where T : class
    {
        if (SafeFile.Read(DataFolder.At(path)) is not { } file)
            return null;
        if (file.Length > HeaderLength && file[0] == Version && SHA256.HashData(file.AsSpan(HeaderLength)).AsSpan().SequenceEqual(file.AsSpan(1, SHA256.HashSizeInBytes)))
            return JsonSerializer.Deserialize<T>(file.AsSpan(HeaderLength));
        Log.Warn($"{path} is damaged or of another version and counts as absent.");
        return null;
    }
}
