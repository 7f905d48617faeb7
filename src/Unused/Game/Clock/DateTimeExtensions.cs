namespace Nerith.General;

/// <summary>
/// Terms that hold their end but not their start; the zero date leaves a side open. Everything in the game has periods
/// (<see cref="GameCalendar.IsWithin(DateTime, DateTime?, DateTime?)"/>), which hold their start but not their end.
/// </summary>
public static class DateTimeExtensions
{
    public static bool IsSet(this DateTime date) => date > DateTime.MinValue;

    public static bool IsInTerm(this DateTime now, DateTime begin, DateTime end) =>
        now.AddTicks(-1).IsWithin(OrOpen(begin), OrOpen(end));

    /// <summary>The same for the present.</summary>
    public static bool IsInTerm(DateTime begin, DateTime end) => TimeEx.NowDateTime.IsInTerm(begin, end);

    /// <summary>Whether a moment lies between two others, both excluded.</summary>
    public static bool IsWhetherDeadline(this DateTime now, DateTime begin, DateTime end) =>
        now.IsWithin(begin.AddTicks(1), end);

    static DateTime? OrOpen(DateTime date) => date.IsSet() ? date : null;
}
