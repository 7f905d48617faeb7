using System.Globalization;

namespace Nerith;

/// <summary>Writes a number of bytes as players read it.</summary>
public static class DataSize
{
    /// <summary>The units, each with the size from which it is used: about nine tenths of the unit.</summary>
    static readonly (long From, int Power, string Name)[] units =
        [(989_560_045_568, 4, "TB"), (966_367_232, 3, "GB"), (943_718, 2, "MB"), (1024, 1, "KB")];

    /// <summary>A size as a text, such as "512 B" or "48.2 MB".</summary>
    public static string Text(long bytes)
    {
        var (_, power, name) = Array.Find(units, unit => bytes >= unit.From);
        return power == 0
            ? string.Create(CultureInfo.InvariantCulture, $"{bytes} B")
            : string.Create(CultureInfo.InvariantCulture, $"{(bytes >> 10 * (power - 1)) / 1024f:0.0} {name}");
    }
}
