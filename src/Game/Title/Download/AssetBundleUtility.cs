namespace Nerith.Download;

/// <summary>Tells what kind of failure a download has met.</summary>
public static partial class AssetBundleUtility
{
    /// <summary>With fewer free bytes than these, a failed write is put down to a full disk.</summary>
    const long ScarceSpace = 1_000_000_000;

    public static bool IsNoDiskSpace(AssetException? failure) => failure?.Web?.Error == WebResult.CannotWrite && DiskSpace.FreeSize < ScarceSpace;

    public static bool IsNetworkProblem(AssetException? failure) =>
        failure?.Web is { Error: WebResult.CannotConnect or WebResult.TimedOut or WebResult.NoNetwork } or { IsConnectionError: true };
}
