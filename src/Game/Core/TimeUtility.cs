namespace Nerith.General;

/// <summary>The game counts its days in one zone, nine hours ahead of UTC, and writes times as seconds shifted by them.</summary>
public static class TimeUtility
{
    const long Offset = 9 * 3600;

    /// <summary>The device's time.</summary>
    public static long GetCurrentUnixTime() => Time.Clock.GetUtcNow().ToUnixTimeSeconds() + Offset;
}
