namespace Nerith.Download;

/// <summary>
/// Clears the cache of bundles if another version has filled it, and tells the kinds of failed downloads apart.
/// </summary>
public static class AssetBundleUtility
{
    internal const string VersionKey = "BundleBuildOvraEditorVersion";

    /// <summary>
    /// To be raised when the engine can no longer read the bundles that an earlier one has downloaded.
    /// </summary>
    internal const string EngineVersion = "1.0";

    /// <summary>With fewer free bytes, a failed write counts as a full disk.</summary>
    const long ScarceSpace = 1_000_000_000;

    /// <summary>
    /// Clears a cache that another version has filled; <paramref name="busy"/> is active meanwhile. If something can't
    /// be deleted, the next start tries again.
    /// </summary>
    public static Observable<Unit> VersionValidation(Scenode? busy) => Observable.Defer(() =>
    {
        if (Preferences.Game.GetString(VersionKey) == EngineVersion)
            return Observable.ReturnUnit();
        busy.Alive()?.ActiveSelf = true;
        return CacheClearAsync().Select(isEmpty =>
        {
            if (isEmpty)
                GamePlayerPrefs.Instance.SetString(VersionKey, EngineVersion);
            busy.Alive()?.ActiveSelf = false;
            return Unit.Default;
        });
    });

    /// <summary>Deletes the downloaded bundles in the background, and delivers whether all are gone.</summary>
    public static Observable<bool> CacheClearAsync() => Observable.Defer(static () =>
    {
        var paths = RemoteAssets.CacheFolders;
        return Pending<bool>.From(Task.Run(() => CacheClearInternal(paths))).AsObservable();
    });

    /// <summary>
    /// Remembers the cache's version, and writes it back when it is disposed. For code that deletes all settings:
    /// without the version, everything would be downloaded again.
    /// </summary>
    public static IDisposable CachingVersionValidation() =>
        Preferences.Game.GetString(VersionKey) is { Length: > 0 } version
        ? Disposable.Create(() => GamePlayerPrefs.Instance.SetString(VersionKey, version))
        : Disposable.Empty;

    public static bool IsNoDiskSpace(AssetException? failure) =>
        IsWriteFailure(failure) && DiskSpace.FreeSize < ScarceSpace;

    public static bool IsOtherVersionAssetBundle(AssetException? failure) =>
        IsWriteFailure(failure) && DiskSpace.FreeSize >= ScarceSpace;

    public static bool IsNetworkProblem(AssetException? failure) =>
        failure?.Web is { Error: WebResult.CannotConnect or WebResult.TimedOut or WebResult.NoNetwork } or { IsConnectionError: true };

    /// <summary>The dialog that tells the player why a download has failed.</summary>
    public static Observable<Unit> FailureDialog(Exception error)
    {
        var failure = error as AssetException;
        if (IsNoDiskSpace(failure))
            return Dialog.Instance.NoDiskSpaceDialog(DiskSpace.Missing(ScarceSpace));
        if (IsNetworkProblem(failure))
            return Dialog.Instance.AddConfirmDialog(
                "通信環境が不安定", "ゲームに必要なリソースを読み込めませんでした。\n通信環境の良い場所で再度お試しください");
        return Dialog.Instance.ErrorAssetBundleDownloadDialog();
    }

    static bool IsWriteFailure(AssetException? failure) => failure?.Web?.Error == WebResult.CannotWrite;

    internal static bool CacheClearInternal(IReadOnlyList<string> paths) =>
        paths.Where(Directory.Exists).SelectMany(Directory.GetDirectories)
            .Count(static folder => !TryDelete(folder)) == 0;

    static bool TryDelete(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{folder} stays in the cache: {error.Message}");
            return false;
        }
    }
}
