namespace Nerith.Util;

/// <summary>Counts and measures the lines of a text. Null counts as one empty line.</summary>
public static class String
{
    public static string[] Lines(string? text) => (text ?? "").Split('\n');

    public static int LineCount(string? text) => Lines(text).Length;

    public static int GetMaxLineLength(string? text) => Lines(text).Max(line => line.Length);
}
