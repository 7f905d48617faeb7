using Nerith.Download;
using Nerith.UI;

namespace Nerith.General;

/// <param name="Size">In bytes.</param>
/// <param name="NoButton">Whether there is a button for No. The back key answers No in any case.</param>
public sealed record DownloadDialogArgument(long Size = 0, string Title = "",
    string YesText = Word.DIALOG_OK, string NoText = Word.DIALOG_CANCEL, bool NoButton = false);

public sealed partial class Dialog
{
    public const string PATH_DIALOG_DOWNLOAD = "Prefabs/UIparts/UI_SubWin_FirstDownLoad";

    public Observable<DialogResponse> AddDownloadDialog(DownloadDialogArgument argument) =>
        Ask<DownloadDialogView>(PATH_DIALOG_DOWNLOAD, view => view.Setup(argument));
}

/// <summary>Asks whether to download files, and shows their size.</summary>
public sealed class DownloadDialogView : DialogView
{
    [Authored] readonly Text title = null!, downloadSize = null!, yes = null!, no = null!;
    [Authored] readonly Scenode btnNo = null!;

    public void Setup(DownloadDialogArgument argument)
    {
        title.Value = argument.Title;
        yes.Value = argument.YesText;
        no.Value = argument.NoText;
        downloadSize.Value = AssetBundleDownloadManager.ByteSize(argument.Size);
        btnNo.ActiveSelf = argument.NoButton;
    }
}
