namespace Nerith.Download;

// The tags, what each still needs, and the question whether to fetch it.
public sealed partial class AssetBundleDownloadManager
{
    /// <summary>The size of the label "SizeCheck" on a server whose catalog tells true sizes.</summary>
    const long ReferenceSize = 102_400;

    readonly AssetBundleData[] assetBundleDataList =
    [
        new(1, eDownloadType.Initialized, "initial"),
        new(2, eDownloadType.All, "All"),
        new(3, eDownloadType.InApp, "inApp"),
        new(4, eDownloadType.SizeChack, "SizeCheck")
    ];

    readonly Dictionary<eDownloadType, TagGroupInfo> infos = [];

    public AssetBundleData? Find(eDownloadType type) => Array.Find(assetBundleDataList, data => data.eDownloadType == type);

    public TagGroupInfo GetTagInfo(eDownloadType type) =>
        infos.TryGetValue(type, out var info) ? info : infos[type] = new(type, Find(type));

    /// <summary>Whether a download or a size check has shown, since the program started, that the tag is on the device.</summary>
    public bool IsDownloaded(eDownloadType type) => GetTagInfo(type).downloaded;

    public eDownloadType[] NeedsUpdateTypes()
    {
        Array.ForEach(assetBundleDataList, static data => data.Init());
        return [.. from data in assetBundleDataList
                   where data is { eDownloadType: not eDownloadType.All, revision: AssetBundleData.Missing }
                   select data.eDownloadType];
    }

    /// <summary>The tags count as not downloaded; all of them where none is named.</summary>
    public void ClearRevision(params eDownloadType[]? types)
    {
        foreach (var data in assetBundleDataList.Where(data => types is null or [] || types.Contains(data.eDownloadType)))
        {
            data.ClearRevision();
            GetTagInfo(data.eDownloadType).downloaded = false;
        }
    }

    /// <summary>The bytes that the tags still need. It leaves a run that is going alone, and that run's end leaves it alone.</summary>
    public Observable<long> DownloadSizeCheck(params eDownloadType[] types) => Catalog()
        .SelectMany(_ => RemoteAssets.SizeOf(Find(eDownloadType.SizeChack)!.tag).AsObservable().Catch(Observable.Return(0L)))
        .SelectMany(reference => types.Select(type => GetTagInfo(type).GetSize(SizeRate(reference))).Merge()
            .Scan(0L, static (total, size) => total + size).Prepend(0L).TakeLast(1));

    /// <summary>Measures and asks. No at once when nothing is missing or there is no room; on yes the caller starts the run.</summary>
    public Observable<DialogResponse> DownloadConfirmation(DownloadDialogArgument argument, params eDownloadType[] types) =>
        DownloadSizeCheck(types).SelectMany(total =>
        {
            if (total < 1)
                return Observable.Return(DialogResponse.No);
            if (!DiskSpace.HasDownloadSize(total))
                return Dialog.Instance.NoDiskSpaceDialog().Select(static _ => DialogResponse.No);
            return Dialog.Instance.AddDownloadDialog(argument with { Size = total }).Do(response =>
            {
                if (response == DialogResponse.Yes && !IsDownloading)
                    DownloadingSize = total;
            });
        });

    /// <summary>How many times too large a catalog's sizes are, judged by the reference label.</summary>
    internal static long SizeRate(long reference) => Math.Max(1, (reference + ReferenceSize / 2) / ReferenceSize);

    /// <summary>What is known of a tag since the program started.</summary>
    public sealed class TagGroupInfo(eDownloadType type, AssetBundleData? data)
    {
        /// <summary>The bytes that were missing when it was last measured; −1 before that.</summary>
        public long downloadSize { get; private set; } = -1;

        public bool downloaded { get; internal set; }

        public Observable<long> GetSize(long sizeRate) => Observable.Defer(() =>
            data is null || type == eDownloadType.InApp && InAppResourcesSetting.IsUsing
                ? Observable.Return(0L)
                : RemoteAssets.SizeOf(data.tag).AsObservable().Select(bytes => bytes / sizeRate))
            .Do(size => (downloadSize, downloaded) = (size, size == 0));
    }
}
