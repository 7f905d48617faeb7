using System.Net.NetworkInformation;

namespace Nerith.Networking;

/// <summary>Whether the server can be reached at all. One on this machine needs no network.</summary>
public static class ReachabilityManager
{
    /// <summary>Asking the system takes milliseconds, too long for every frame.</summary>
    const double FreshSeconds = 1;

    static readonly PerGame<(double Until, bool IsReached)> known = new(static () => (double.MinValue, false));

    public static Reachability GetCurrentReachability(bool force = false)
    {
        if (force || Time.Real >= known.Value.Until)
            known.Value = (Time.Real + FreshSeconds, IsServerHere || NetworkInterface.GetIsNetworkAvailable());
        return known.Value.IsReached ? Reachability.ViaLocalAreaNetwork : Reachability.NotReachable;
    }

    static bool IsServerHere =>
        !Uri.TryCreate(Environment.GameServerURLRoot, UriKind.Absolute, out var server) || server.IsLoopback;
}

public enum Reachability { NotReachable = 0, ViaLocalAreaNetwork = 2 }
