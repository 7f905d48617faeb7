namespace Nerith.Util;

/// <summary>Measures a text by its line feeds. No text is one empty line.</summary>
public static class String
{
    public static string[] Lines(string? text) => (text ?? "").Split('\n');

    public static int LineCount(string? text) => Lines(text).Length;

    public static int GetMaxLineLength(string? text) => Lines(text).Max(line => line.Length);
}
