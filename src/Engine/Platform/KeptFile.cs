using System.Security.Cryptography;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>What became of a file that was damaged or gone when it was read.</summary>
public enum FileDamage
{
    None,
    /// <summary>Its copy has taken its place.</summary>
    Restored,
    /// <summary>There was no copy that could be read.</summary>
    Lost
}

/// <summary>
/// A small file that the player cannot do without. A copy of it lies beside it, and takes its place when it is damaged
/// or gone.
/// </summary>
/// <param name="path">Where the file lies.</param>
sealed class KeptFile(string path)
{
    public const string CopyEnding = ".copy";

    readonly string copy = path + CopyEnding;

    public void Write(ReadOnlySpan<byte> content)
    {
        SafeFile.Write(path, content);
        // The file itself is safe by now, so the copy need not reach the disk at once.
        SafeFile.Write(copy, content, isUrgent: false);
    }

    /// <summary>Writes the file where it may stay as it is if that fails, which only the log tells then.</summary>
    public void TryWrite(ReadOnlySpan<byte> content)
    {
        try
        {
            Write(content);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} could not be written: {error.Message}");
        }
    }

    /// <summary>Reads the file, or else its copy.</summary>
    /// <param name="decode">Reads the content, or throws if it is damaged.</param>
    /// <returns>Null when there is no file, or none that can be read.</returns>
    public T? Read<T>(Func<byte[], T> decode, out FileDamage damage) where T : class
    {
        var file = SafeFile.Read(path);
        var second = SafeFile.Read(copy);
        damage = FileDamage.None;
        if (file is null && second is null)
            return null;
        if (Try(file, decode) is { } value)
        {
            // An earlier version has left no copy, and a machine that lost its power perhaps an old one.
            if (second is null || !file.AsSpan().SequenceEqual(second))
                TryWrite(file);
            return value;
        }
        if (file is not null)
            Keep(file);
        if (Try(second, decode) is { } restored)
        {
            Log.Warn($"{path} is damaged or gone. Its copy takes its place.");
            TryWrite(second);
            damage = FileDamage.Restored;
            return restored;
        }
        Log.Error($"{path} is damaged and counts as empty. It is kept as {path}.damaged.");
        damage = FileDamage.Lost;
        return null;
    }

    static T? Try<T>(byte[]? file, Func<byte[], T> decode) where T : class
    {
        try
        {
            return file is null ? null : decode(file);
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException or CryptographicException)
        {
            return null;
        }
    }

    void Keep(byte[] damaged)
    {
        try
        {
            SafeFile.Write(path + ".damaged", damaged);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path}.damaged could not be written: {error.Message}");
        }
    }
}
