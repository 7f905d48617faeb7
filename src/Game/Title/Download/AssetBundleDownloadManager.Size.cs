using System.Globalization;
using Nerith.UI;

namespace Nerith.Download;

public sealed partial class AssetBundleDownloadManager
{
    /// <summary>The units, each with the size from which it is used: about nine tenths of the unit.</summary>
    static readonly (long From, int Power, string Name)[] units =
        [(989_560_045_568, 4, "TB"), (966_367_232, 3, "GB"), (943_718, 2, "MB"), (1024, 1, "KB")];

    /// <summary>A size as a text, such as "512 B" or "48.2 MB".</summary>
    public static string ByteSize(long bytes)
    {
        var (_, power, name) = Array.Find(units, unit => bytes >= unit.From);
        return power == 0
            ? string.Create(CultureInfo.InvariantCulture, $"{bytes} B")
            : string.Create(CultureInfo.InvariantCulture, $"{(bytes >> 10 * (power - 1)) / 1024f:0.0} {name}");
    }

    /// <summary>
    /// Asks whether to download the whole game. If nothing is missing or the disk is full, it says so instead.
    /// </summary>
    public static Observable<bool> OfferAll(long size)
    {
        if (size < 1)
            return Dialog.Instance.AddConfirmDialog(Word.ALL_DOWNLOADED_DIALOG_TITLE, Word.ALL_DOWNLOADED_DIALOG)
                .Select(static _ => false);
        if (!DiskSpace.HasDownloadSize(size))
            return Dialog.Instance.NoDiskSpaceDialog(DiskSpace.MissingFor(size)).Select(static _ => false);
        return Dialog.Instance.AddYesNoDownloadDialog(Word.ALL_DOWNLOAD_DIALOG_TITLE,
            "ゲームのすべてのデータを、\nまとめてダウンロードします。\n" + string.Format(Word.ALL_DOWNLOAD_DIALOG, ByteSize(size)),
            Word.DIALOG_OK, Word.DIALOG_CANCEL);
    }
}
