using System.ComponentModel;
using System.Diagnostics;

namespace Nerith.Download;

/// <summary>Commands with which a developer loads the catalog, downloads files or clears the cache.</summary>
[Category("Addressables Test")]
public sealed class AddressableDevopt
{
    public static AddressableDevopt Instance { get; } = new();

    [DisplayName("カタログ読み込み")]
    public void LoadCatalog()
    {
        var watch = Stopwatch.StartNew();
        Environment.GetURL().Take(1)
            .Subscribe(environment => ResourceLoader.LoadCatalog(environment.AssetbundleEndpoint, () =>
            Log.Info($@"AddressableDevopt.LoadCatalog() elapsedTime:{watch.Elapsed:m\m\ s\s\ fff\m\s}")));
    }

    [DisplayName("タグ読み込みInitialized")]
    public void LoadInitialized() => LoadTag(eDownloadType.Initialized);

    [DisplayName("タグ読み込みInApp")]
    public void LoadInApp() => LoadTag(eDownloadType.InApp);

    [DisplayName("タグ読み込みAll")]
    public void LoadAll() => LoadTag(eDownloadType.All);

    [DisplayName("不要キャッシュのみ削除")]
    public void CleanCache() => RemoteAssets.CleanCache();

    [DisplayName("全キャッシュ削除")]
    public void ClearCache() => AssetBundleUtility.CacheClearInternal(RemoteAssets.CacheFolders);

    [DisplayName("全キャッシュ削除(非同期)")]
    public void ClearCacheAsync() => AssetBundleUtility.CacheClearAsync().Subscribe();

    static void LoadTag(eDownloadType type) =>
        new DownloadSceneArgument { DownloadTags = [type], DialogTitle = $"デバッグ機能 タグ:{type}" }.Enter();
}
