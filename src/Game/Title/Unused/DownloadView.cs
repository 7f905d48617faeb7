using Nerith.UI;

namespace Nerith.Download;

/// <summary>A gauge and two texts for <see cref="DownloadFirst"/>. A failure ends at the title.</summary>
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
        download.OnChangeProgress += rate => (gauge.Value, count.Value) = (rate, $" {rate * 100:0.00} % ");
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

    /// <summary>The picture is downloaded itself; the drawn valley stays until it has come.</summary>
    void ShowBackground() =>
        ResourceLoader.LoadFor<Texture>(this, AssetPath.ToTipBgTexturePath(1)).Subscribe(picture =>
        {
            bg.Texture = picture;
            bg.Node.ActiveSelf = true;
        }).AddTo(this);
}
