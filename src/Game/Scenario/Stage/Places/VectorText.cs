using System.Globalization;
using static System.FormattableString;

namespace Nerith.EventMacro;

/// <summary>Reads and writes vectors in position files: comma-separated numbers in any kind of brackets.</summary>
static class VectorText
{
    public static Vector3 Read(string? text, Vector3 otherwise) => Bracketed(text, 3) is { } all ? new(all) : otherwise;

    public static Vector2 Read(string? text, Vector2 otherwise) => Bracketed(text, 2) is { } all ? new(all) : otherwise;

    public static string Write(Vector3 vector) => Invariant($"[{vector.X}, {vector.Y}, {vector.Z}]");

    public static string Write(Vector2 vector) => Invariant($"({vector.X}, {vector.Y})");

    /// <summary>A part as a number; null if it is missing or malformed.</summary>
    public static float? Number(IReadOnlyList<string>? parts, int index) =>
        index < parts?.Count && float.TryParse(parts[index], CultureInfo.InvariantCulture, out var number) ? number : null;

    static float[]? Bracketed(string? text, int count)
    {
        var parts = text is { Length: >= 2 } ? text[1..^1].Split(',') : [];
        float[] numbers = [.. Enumerable.Range(0, count).Select(index => Number(parts, index)).OfType<float>()];
        return numbers.Length == count ? numbers : null;
    }
}
