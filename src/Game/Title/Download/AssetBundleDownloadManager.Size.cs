using System.Globalization;

namespace Nerith.Download;

public sealed partial class AssetBundleDownloadManager
{
    /// <summary>Each unit takes over at about nine tenths of itself.</summary>
    static readonly (long From, int Power, string Name)[] units =
        [(989_560_045_568, 4, "TB"), (966_367_232, 3, "GB"), (943_718, 2, "MB"), (1024, 1, "KB")];

    /// <summary>A size as the player is told it: "512 B", "48.2 MB".</summary>
    public static string ByteSize(long bytes) => Array.Find(units, unit => bytes >= unit.From) is (_, > 0 and var power, var name)
        ? string.Create(CultureInfo.InvariantCulture, $"{(bytes >> 10 * (power - 1)) / 1024f:0.0} {name}")
        : string.Create(CultureInfo.InvariantCulture, $"{bytes} B");
}
