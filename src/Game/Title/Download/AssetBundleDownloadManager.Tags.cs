namespace Nerith.Download;

// The groups of files (tags), the sizes of their missing files, and the question whether to download them.
public sealed partial class AssetBundleDownloadManager
{
    /// <summary>
    /// The size of the label "SizeCheck" in a catalog with correct sizes. Some servers list all sizes multiplied by a
    /// factor; this label shows by which.
    /// </summary>
    const long ReferenceSize = 102_400;

    readonly AssetBundleData[] assetBundleDataList =
    [
        new(1, eDownloadType.Initialized, "initial"),
        new(2, eDownloadType.All, "All"),
        new(3, eDownloadType.InApp, "inApp"),
        new(4, eDownloadType.SizeChack, "SizeCheck")
    ];

    readonly Dictionary<eDownloadType, TagGroupInfo> infos = [];

    public AssetBundleData? Find(eDownloadType type) =>
        Array.Find(assetBundleDataList, data => data.eDownloadType == type);

    public TagGroupInfo GetTagInfo(eDownloadType type) =>
        infos.TryGetValue(type, out var info) ? info : infos[type] = new(type, Find(type));

    /// <summary>
    /// Whether a tag is known to be complete on this device, by a download or a size check since the game has started.
    /// </summary>
    public bool IsDownloaded(eDownloadType type) => GetTagInfo(type).downloaded;

    /// <summary>Only tests call this.</summary>
    public eDownloadType[] NeedsUpdateTypes()
    {
        Array.ForEach(assetBundleDataList, static data => data.Init());
        return [.. from data in assetBundleDataList
                   where data is { eDownloadType: not eDownloadType.All, revision: AssetBundleData.Missing }
                   select data.eDownloadType];
    }

    /// <summary>Marks tags as not downloaded; without arguments all of them.</summary>
    public void ClearRevision(params eDownloadType[]? types)
    {
        foreach (var data in assetBundleDataList.Where(data => types is null or [] || types.Contains(data.eDownloadType)))
        {
            data.ClearRevision();
            GetTagInfo(data.eDownloadType).downloaded = false;
        }
    }

    /// <summary>
    /// Measures the bytes that tags still need. It can be called while a download is running; neither disturbs the
    /// other.
    /// </summary>
    public Observable<long> DownloadSizeCheck(params eDownloadType[] types) => Catalog()
        .SelectMany(_ => RemoteAssets.SizeOf(Find(eDownloadType.SizeChack)!.tag).AsObservable().Catch(Observable.Return(0L)))
        .SelectMany(reference => types.Select(type => GetTagInfo(type).GetSize(SizeRate(reference))).Merge()
            .Scan(0L, static (total, size) => total + size).Prepend(0L).TakeLast(1));

    /// <summary>
    /// Measures tags and asks whether to download them. The answer is No if nothing is missing or the disk is full.
    /// After Yes, the caller starts the download.
    /// </summary>
    public Observable<DialogResponse> DownloadConfirmation(DownloadDialogArgument argument, params eDownloadType[] types) =>
        DownloadSizeCheck(types).SelectMany(total =>
        {
            if (total < 1)
                return Observable.Return(DialogResponse.No);
            if (!DiskSpace.HasDownloadSize(total))
                return Dialog.Instance.NoDiskSpaceDialog(DiskSpace.MissingFor(total))
                    .Select(static _ => DialogResponse.No);
            return Dialog.Instance.AddDownloadDialog(argument with { Size = total }).Do(response =>
            {
                if (response == DialogResponse.Yes && !IsDownloading)
                    DownloadingSize = total;
            });
        });

    /// <summary>The factor by which a catalog's sizes are too large.</summary>
    /// <param name="reference">The size that it lists for the label "SizeCheck".</param>
    internal static long SizeRate(long reference) => Math.Max(1, (reference + ReferenceSize / 2) / ReferenceSize);

    /// <summary>The results of the latest download or size check of a tag.</summary>
    public sealed class TagGroupInfo(eDownloadType type, AssetBundleData? data)
    {
        /// <summary>The missing bytes at the last size check; −1 before the first one.</summary>
        public long downloadSize { get; private set; } = -1;

        public bool downloaded { get; internal set; }

        public Observable<long> GetSize(long sizeRate) => Observable.Defer(() =>
            data is null || type == eDownloadType.InApp && InAppResourcesSetting.IsUsing
                ? Observable.Return(0L)
                : RemoteAssets.SizeOf(data.tag).AsObservable().Select(bytes => bytes / sizeRate))
            .Do(Note);

        void Note(long size)
        {
            downloadSize = size;
            downloaded = size == 0;
        }
    }
}
