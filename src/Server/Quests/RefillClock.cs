namespace Nerith.Server;

/// <summary>Counts things that come back one by one up to a maximum, such as stamina.</summary>
abstract class RefillClock
{
    /// <summary>Unix time up to which the stored amount is correct.</summary>
    public long CountedAt { get; set; }

    /// <summary>
    /// Returns how many have come back since the last count, and counts from now on. Seconds towards the next one
    /// aren't lost.
    /// </summary>
    public int Refill(long now, int missing, int secondsEach)
    {
        var come = (int)Math.Clamp((now - CountedAt) / secondsEach, 0, Math.Max(missing, 0));
        // After the machine's clock was set back, counting goes on from the new time.
        CountedAt = come >= missing ? now : Math.Min(CountedAt + (long)come * secondsEach, now);
        return come;
    }

    /// <summary>Seconds until so many more have come back.</summary>
    public int SecondsTo(int count, long now, int secondsEach) =>
        count <= 0 ? 0 : (int)(CountedAt + (long)count * secondsEach - now);
}
