using System.Text.RegularExpressions;

namespace Nerith.Makers.Screenplays;

/// <summary>Fits texts into the places where they are shown. Widths are counted in full-width letters.</summary>
static partial class Lettering
{
    const int ChoiceWidth = 28;

    /// <summary>The player's name, which is counted at its longest.</summary>
    public const string PlayerName = "$主人公$";

    const int LongestName = 12;

    public static string Talk(string text) => Fit(text, width: 41, most: 2);

    public static string Caption(string text) => Fit(text, width: 32, most: 4);

    /// <summary>
    /// Breaks a text where its author has put "|", and between sentences or clauses where it is still too wide.
    /// </summary>
    static string Fit(string text, int width, int most)
    {
        var lines = text.Replace("@", PlayerName).Split('|').SelectMany(line => Break(line, width)).ToList();
        return lines.Count <= most
            ? string.Join('\n', lines)
            : throw new FormatException($"this takes {lines.Count} lines and the window has {most}; make two of it");
    }

    public static string Choice(string text)
    {
        var shown = text.Replace("@", PlayerName);
        return Width(shown) <= ChoiceWidth
            ? shown
            : throw new FormatException($"a choice has room for {ChoiceWidth} letters, and this has {Width(shown)}");
    }

    static float Width(string text) =>
        Markup().Replace(text, "").Replace(PlayerName, new string('あ', LongestName))
            .Sum(letter => char.IsAscii(letter) ? 0.6f : 1);

    /// <summary>Prefers the end of a sentence to a comma, and then the break nearest to the middle.</summary>
    static IEnumerable<string> Break(string line, int width)
    {
        if (Width(line) <= width)
            return [line];
        var breaks = Pause().Matches(line).Select(pause => (At: pause.Index + pause.Length, IsComma: pause.Value == "、"))
            .Where(pause => pause.At < line.Length && Width(line[..pause.At]) <= width).ToList();
        if (breaks.Count == 0)
            throw new FormatException($"the window is {width} letters wide; put a \"|\" into \"{line}\"");
        var (at, _) = breaks.MinBy(pause => (Width(line[pause.At..]) > width, pause.IsComma,
            Math.Abs(2 * pause.At - line.Length)));
        return [line[..at].TrimEnd('　'), .. Break(line[at..], width)];
    }

    [GeneratedRegex("[。！？]+[」』）　]*|、")]
    private static partial Regex Pause();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Markup();
}
