namespace Nerith.Engine;

/// <summary>
/// An asset that could not be loaded. The message names what failed: the address itself, or the bundle that it needs.
/// </summary>
public sealed class AssetException(string key, string reason, WebResult? web = null, Exception? cause = null)
    : Exception($"{key}: {reason}", cause)
{
    /// <summary>The primary key of what failed.</summary>
    public string Key { get; } = key;

    /// <summary>How the transfer ended, where it was a transfer that failed.</summary>
    public WebResult? Web { get; } = web;
}
