using System.Diagnostics;

namespace Nerith.Download;

/// <summary>What a developer may do to catalog and cache by hand.</summary>
public static class AddressableDevopt
{
    public const string Category = "Addressables Test";

    public static IReadOnlyList<(string Text, Action Run)> Options =>
    [
        ("カタログ読み込み", LoadCatalog),
        ("タグ読み込みInitialized", static () => LoadTag(eDownloadType.Initialized)),
        ("タグ読み込みInApp", static () => LoadTag(eDownloadType.InApp)),
        ("タグ読み込みAll", static () => LoadTag(eDownloadType.All)),
        ("不要キャッシュのみ削除", RemoteAssets.CleanCache),
        ("全キャッシュ削除", static () => AssetBundleUtility.CacheClearInternal(RemoteAssets.CacheFolders)),
        ("全キャッシュ削除(非同期)", static () => AssetBundleUtility.CacheClearAsync().Subscribe())
    ];

    static void LoadCatalog()
    {
        var watch = Stopwatch.StartNew();
        Environment.GetURL().Take(1).Subscribe(environment => ResourceLoader.LoadCatalog(environment.AssetbundleEndpoint, () =>
            Log.Info($@"AddressableDevopt.LoadCatalog() elapsedTime:{watch.Elapsed:m\m\ s\s\ fff\m\s}")));
    }

    static void LoadTag(eDownloadType type) =>
        new DownloadSceneArgument { DownloadTags = [type], DialogTitle = $"デバッグ機能 タグ:{type}" }.Enter();
}
