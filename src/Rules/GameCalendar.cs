using System.Globalization;

namespace Nerith.Rules;

/// <summary>
/// The calendar of master data and records. It is nine hours ahead of UTC; its days begin at five in the morning, its
/// weeks on Monday.
/// </summary>
public static class GameCalendar
{
    public static DateTime DateOf(double unixSeconds) =>
        DateTime.UnixEpoch.AddSeconds(unixSeconds).AddHours(GameDefine.TIMEZONE_TOKYO);

    /// <summary>The Unix second of a date as records write it; null for an absent one.</summary>
    public static long? UnixTimeOf(string? text) => (long?)(Parse(text) - DateOf(0))?.TotalSeconds;

    /// <summary>The number of the day, counted from 1970.</summary>
    public static int DayOf(DateTime date) => (date.AddHours(-GameDefine.LOGIN_CHANGE_HOUR) - DateTime.UnixEpoch).Days;

    /// <summary>The number of the week that a day lies in; day 0 was a Thursday.</summary>
    public static int WeekOf(int day) => (day + 3) / 7;

    /// <summary>When the next day begins.</summary>
    public static DateTime NextDay(DateTime now) =>
        now.Date.AddHours(GameDefine.LOGIN_CHANGE_HOUR).AddDays(now.Hour < GameDefine.LOGIN_CHANGE_HOUR ? 0 : 1);

    /// <summary>When the next week begins: on a Monday before five, that same morning.</summary>
    public static DateTime NextWeek(DateTime now)
    {
        var next = NextDay(now);
        return next.AddDays((DayOfWeek.Monday - next.DayOfWeek + 7) % 7);
    }

    /// <summary>
    /// Whether something runs that has a start and an end. It runs at its start and no longer at its end, for players
    /// and on the server; where one of them is absent, it is open on that side.
    /// </summary>
    public static bool IsWithin(this DateTime now, DateTime? start, DateTime? end) => !(now < start || now >= end);

    public static bool IsWithin(this DateTime now, string start, string end) => now.IsWithin(Parse(start), Parse(end));

    /// <summary>Whether the end of a period has come. An absent end never does.</summary>
    public static bool HasPassed(this DateTime now, string end) => now >= Parse(end);

    /// <summary>
    /// Whether something still runs that has only an end, both in Unix seconds. An end of 0 is long past.
    /// </summary>
    public static bool IsRunning(long now, long end) => now < end;

    /// <summary>A date as records write it.</summary>
    public static string Text(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>
    /// Reads a date of the master data or of a record. An empty text and a zero date are absent, which is null.
    /// </summary>
    public static DateTime? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text) || text.Contains("0000-00-00 00:00:00"))
            return null;
        return ParseOrNull(text) ?? throw new FormatException("日付のパースに失敗 " + text);
    }

    /// <summary>
    /// Reads a date. One with a zone is turned into this calendar's, wherever the device is. A text that is none is absent, which
    /// is null.
    /// </summary>
    public static DateTime? ParseOrNull(string? text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date))
            return null;
        return date.Kind == DateTimeKind.Utc ? DateOf((date - DateTime.UnixEpoch).TotalSeconds) : date;
    }
}
