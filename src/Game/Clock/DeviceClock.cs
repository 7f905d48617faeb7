namespace Nerith.General;

/// <summary>
/// The clock of the player's device. Its owner can set it, and it may be wrong. So only what belongs to the device goes
/// by it: the names of photographs, the light of the home, the day of the news. Everything else asks
/// <see cref="TimeEx"/>.
/// </summary>
public static class DeviceClock
{
    public static long UnixTime => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The time now, in the device's time zone.</summary>
    public static DateTime Now => DateTime.SpecifyKind(Time.Clock.GetLocalNow().DateTime, DateTimeKind.Local);
}
