using Nerith.UI;

namespace Nerith.Download;

/// <summary>Shows the progress of a <see cref="DownloadFirst"/>. After an error it leads to the title.</summary>
public sealed class DownloadView : Component
{
    [Authored] readonly RawImage bg = null!;
    [Authored] readonly Slider gauge = null!;
    [Authored] readonly Text count = null!, state = null!;

    public void StartDownload(IEnumerable<DownloadData> records, Action finished)
    {
        var download = new DownloadFirst();
        count.Value = "/";
        download.OnChangeDownloadType += phase =>
        {
            var isDownloading = phase == DownloadFirst.Tag;
            state.Value = isDownloading ? "DOWNLOADING" : phase;
            if (isDownloading && ResourceLoader.IsLoadCatalog && bg.Texture is null)
                ShowBackground();
        };
        download.OnChangeProgress += rate =>
        {
            gauge.Value = rate;
            count.Value = $" {rate * 100:0.00} % ";
        };
        download.OnFinish += () =>
        {
            if (download.failed)
                Dialog.Instance.AddConfirmDialog("ダウンロードエラー", "通信に失敗しました\nタイトルに戻ります")
                    .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
            else
                finished();
        };
        Run(download.Download(records, asks: false));
    }

    /// <summary>
    /// Shows the background picture once it is downloaded. Until then the template's own drawing is visible.
    /// </summary>
    void ShowBackground() =>
        ResourceLoader.LoadFor<Texture>(this, AssetPath.ToTipBgTexturePath(1)).Subscribe(picture =>
        {
            bg.Texture = picture;
            bg.Node.ActiveSelf = true;
        }).AddTo(this);
}
