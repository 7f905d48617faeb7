/*
 * Offers a download and some environment and user operations as observables, and holds the clock
 * lag and the reachability that callers ask for. The operations build no request here: each passes
 * a label to NotBuilt.Yet and returns the observable it gives.
 */
using Nerith.Api.User;

namespace Nerith.Networking;

public static partial class HTTPRequestUtil
{
    public static Observable<float> Download(string address, string path, double timeoutSec) => NotBuilt.Yet<float>($"download of {address}");

    /// <summary>Seconds by which the server's clock was ahead of the device's at the last answer.</summary>
    public static int DeviceTimeLag { get; set; }
}

public sealed class CanNotReachableException : Exception;

public static class ReachabilityManager
{
    public static int GetCurrentReachability() => 2;
}

/// <summary>
/// Wraps a message so that callers read it from Response, as they do with a ranking request.
/// </summary>
public sealed record Awaited<T>(T Response);

public static partial class API
{
    public static Observable<Awaited<Api.Env.ResponseGetUrl>> EnvGetUrl() => NotBuilt.Yet<Awaited<Api.Env.ResponseGetUrl>>("env/get_url");
    public static Observable<Awaited<ResponseGet>> UserGet() => NotBuilt.Yet<Awaited<ResponseGet>>("user/get");
    public static Observable<Awaited<ResponseGetInventories>> UserGetInventories() => NotBuilt.Yet<Awaited<ResponseGetInventories>>("user/get_inventories");
    public static Observable<Awaited<ResponseSetTutorialFlag>> UserSetTutorialFlag(int flag) => NotBuilt.Yet<Awaited<ResponseSetTutorialFlag>>("user/set_tutorial_flag");
}
