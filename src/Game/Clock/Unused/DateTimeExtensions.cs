namespace Nerith.General;

/// <summary>Whether a moment lies in a term whose ends may be open (the zero date).</summary>
public static class DateTimeExtensions
{
    public static bool IsSet(this DateTime date) => date > DateTime.MinValue;

    public static bool IsInTerm(this DateTime now, DateTime begin, DateTime end) => IsStart(now, begin) && !IsEnd(now, end);

    /// <summary>The same for the server's present moment.</summary>
    public static bool IsInTerm(DateTime begin, DateTime end) => TimeEx.NowDateTime.IsInTerm(begin, end);

    public static bool IsWhetherDeadline(this DateTime now, DateTime begin, DateTime end) => begin < now && now < end;

    static bool IsStart(DateTime now, DateTime begin) => !begin.IsSet() || now > begin;

    static bool IsEnd(DateTime now, DateTime end) => end.IsSet() && now > end;
}
