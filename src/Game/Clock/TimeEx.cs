namespace Nerith.General;

/// <summary>
/// The game's clock: the server's time as last told, carried on by a stop-watch since. Neither the device's clock nor
/// its time zone matter. Dates are those of the game's calendar, nine hours ahead of UTC.
/// </summary>
public static class TimeEx
{
    public enum TimeConvertType { HOUR_MINUTES_SECOND, MINUTES_SECOND }

    public static readonly DateTime UnixEpoch = DateTime.UnixEpoch;

    static readonly PerGame<Reading> reading = new(static () => new(0, Time.Clock.GetTimestamp()));

    /// <summary>Every answer of the server sets the clock, and lets it run if it was stopped.</summary>
    public static void SetServerTime(long unixSeconds) => reading.Value = new(unixSeconds, Time.Clock.GetTimestamp());

    public static long GetServerTime() => reading.Value.UnixTime;

    public static void Pause() => reading.Value = reading.Value with { PausedAfter = Elapsed };

    /// <summary>Goes on where the clock would be without the pause.</summary>
    public static void Restart() => reading.Value = reading.Value with { PausedAfter = null };

    public static double NowUnixTimeDouble => GetServerTime() + (reading.Value.PausedAfter ?? Elapsed);

    public static long NowUnixTime => (long)NowUnixTimeDouble;

    public static DateTime NowDateTime => UnixTimeToDateTime(NowUnixTimeDouble);

    /// <summary>The number of the game's day, which begins at five in the morning.</summary>
    public static int Today => GameCalendar.DayOf(NowDateTime);

    public static DateTime UnixTimeToDateTime(double unixSeconds) => GameCalendar.DateOf(unixSeconds);

    /// <summary>Whether something that ends at a Unix second still runs. An end of 0 is long past.</summary>
    public static bool IsRunningUntil(long end) => GameCalendar.IsRunning(NowUnixTime, end);

    /// <summary>The whole seconds until a Unix second; 0 once it has come.</summary>
    public static long SecondsUntil(long end) => Math.Max(end - NowUnixTime, 0);

    /// <summary>What is left until a date of the game's calendar; negative once it has passed.</summary>
    public static TimeSpan TimeUntil(DateTime end) => end - NowDateTime;

    /// <summary>Seconds since the clock was last set.</summary>
    public static long GetTimeStamp() => NowUnixTime - GetServerTime();

    /// <summary>Whether something runs now. Dates are those of the game's calendar.</summary>
    public static bool IsWithInPeriod(DateTime start, DateTime end) => NowDateTime.IsWithin(start, end);

    /// <summary>Where a date is absent, the period is open on that side.</summary>
    public static bool IsWithInPeriod(DateTime? start, DateTime? end) => NowDateTime.IsWithin(start, end);

    public static bool IsWithInPeriod(string start, string end) => NowDateTime.IsWithin(start, end);

    /// <summary>The seconds that are left, from the given number down to 0, which ends it.</summary>
    public static Observable<int> CreateTimer(int seconds) => Observable.Defer(() =>
    {
        var end = NowUnixTimeDouble + seconds;
        return Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled)
            .Select(_ => Math.Max((int)Math.Ceiling(end - NowUnixTimeDouble - 0.001), 0))
            .Prepend(Math.Max(seconds, 0))
            .DistinctUntilChanged()
            .TakeWhile(static (remaining, _) => remaining > 0)
            .Append(0);
    });

    /// <summary>Nothing calls this.</summary>
    public static string SecondsConvertTime(float seconds, TimeConvertType type)
    {
        var rest = seconds % GameDefine.SECOND_OF_HOUR;
        var hours = MathF.Floor(seconds / GameDefine.SECOND_OF_HOUR);
        var minutes = MathF.Floor(rest / GameDefine.SECOND_OF_MINUTES);
        var left = MathF.Floor(rest % GameDefine.SECOND_OF_MINUTES);
        return type switch
        {
            TimeConvertType.HOUR_MINUTES_SECOND => FormattableString.Invariant($"{hours:00}:{minutes:00}:{left:00}"),
            TimeConvertType.MINUTES_SECOND => FormattableString.Invariant($"{minutes:00}:{left:00}"),
            _ => FormattableString.Invariant($"{left:00}")
        };
    }

    static double Elapsed => Time.Clock.GetElapsedTime(reading.Value.TakenAt).TotalSeconds;

    /// <summary>A time that the server has sent, with the machine's own timestamp at its arrival.</summary>
    readonly record struct Reading(long UnixTime, long TakenAt, double? PausedAfter = null);
}
