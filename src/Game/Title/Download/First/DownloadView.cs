namespace Nerith.Download;

/// <summary>A gauge and two texts for <see cref="DownloadFirst"/>. A failure ends at the title.</summary>
public sealed class DownloadView : Component
{
    [Authored] readonly Slider gauge = null!;
    [Authored] readonly Text count = null!, state = null!;

    public void StartDownload(IEnumerable<DownloadData> records, Action finished)
    {
        var download = new DownloadFirst();
        count.Value = "/";
        download.OnChangeDownloadType += phase => state.Value = phase == DownloadFirst.Tag ? "DOWNLOADING" : phase;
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
}
