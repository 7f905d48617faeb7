using Nerith.UI;

namespace Nerith.Download;

public sealed partial class AssetBundleDownloadManager
{
    /// <inheritdoc cref="DataSize.Text"/>
    public static string ByteSize(long bytes) => DataSize.Text(bytes);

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
