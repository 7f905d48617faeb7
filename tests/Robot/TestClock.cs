namespace Nerith.Robot;

/// <summary>
/// A clock for the game and its server together. It runs as fast as the machine's, but from the same moment in every test, so
/// that none depends on the day or the hour; and it can be moved on.
/// </summary>
public sealed class TestClock : TimeProvider
{
    static readonly TimeSpan zone = TimeSpan.FromHours(9);

    /// <summary>A Wednesday at noon, far from the turn of day, week and month.</summary>
    public static readonly DateTimeOffset Start = new(2026, 6, 10, 12, 0, 0, zone);

    readonly long begun = System.GetTimestamp();
    long skippedTicks;

    public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.CreateCustomTimeZone("test", zone, null, null);

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => System.GetElapsedTime(begun).Ticks + Interlocked.Read(ref skippedTicks);

    public override DateTimeOffset GetUtcNow() => Start.ToUniversalTime().AddTicks(GetTimestamp());

    public void Advance(TimeSpan by) => Interlocked.Add(ref skippedTicks, by.Ticks);
}
