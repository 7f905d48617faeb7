using static System.FormattableString;

namespace Nerith.Download;

/// <summary>
/// The progress of a download as a percentage, in megabytes, and as a bar. A template may leave out any of them.
/// </summary>
public sealed class DownloadProgressUI : Component
{
    // The same units as in DataSize, which the question before the download uses.
    const float Mega = 1 << 20, Giga = 1 << 30;

    [Authored] readonly Text? progress = null, size = null;
    [Authored] readonly Slider? progressBar = null;

    long loadedSize;

    public long FullSize { get; private set; }

    public void SetFullSize(long bytes) => Show(loadedSize, bytes);

    public void SetLoadedSize(long bytes) => Show(bytes, FullSize);

    /// <summary>Shows a progress from 0 to 1, and the downloaded size that follows from it.</summary>
    public void SetProgress(float rate)
    {
        progress?.Value = Invariant($"{rate * 100:0.00}<size=20>%</size>");
        progressBar?.Value = rate * progressBar.Most;
        SetLoadedSize((long)(FullSize * (double)rate));
    }

    internal static string SizeText(long loaded, long full) => full > 0.9 * Giga
        ? Invariant($"{loaded / Giga:0.00}GB / {full / Giga:0.00}GB")
        : Invariant($"{loaded / Mega:0.00}MB / {full / Mega:0.00}MB");

    void Show(long loaded, long full)
    {
        if ((loaded, full) == (loadedSize, FullSize))
            return;
        loadedSize = loaded;
        FullSize = full;
        size?.Value = SizeText(loaded, full);
    }
}
