using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Nerith;

/// <summary>
/// Stores records as files in the game's data folder. A file that is damaged, or of another version or type, counts as
/// absent.
/// </summary>
public static class FileIO
{
    const byte Version = 1;
    const int HeaderLength = 1 + SHA256.HashSizeInBytes;

    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    public static bool IsExists(string path) => File.Exists(DataFolder.At(path));

    /// <summary>A file that another program holds stays; what it belongs to is over, and must end all the same.</summary>
    public static void Delete(string path)
    {
        try
        {
            if (IsExists(path))
                File.Delete(DataFolder.At(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} could not be deleted: {error.Message}");
        }
    }

    public static void Save<T>(string path, T record) where T : class
    {
        var content = JsonSerializer.SerializeToUtf8Bytes(record, format);
        SafeFile.Write(DataFolder.At(path), [.. HeaderOf<T>(content), .. content]);
    }

    public static T? Load<T>(string path) where T : class
    {
        if (SafeFile.Read(DataFolder.At(path)) is not { } file)
            return null;
        if (file.Length > HeaderLength && file.AsSpan().StartsWith(HeaderOf<T>(file.AsSpan(HeaderLength))))
            return JsonSerializer.Deserialize<T>(file.AsSpan(HeaderLength), format);
        Log.Warn($"{path} is damaged, or of another version or kind, and counts as absent.");
        return null;
    }

    static byte[] HeaderOf<T>(ReadOnlySpan<byte> content) =>
        [Version, .. SHA256.HashData([.. Encoding.UTF8.GetBytes(typeof(T).Name), .. content])];
}
