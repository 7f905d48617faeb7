using System.Globalization;
using Nerith.Networking;

namespace Nerith.General;

/// <summary>
/// The game's calendar: Unix seconds moved to its own zone, nine hours ahead of UTC, with the daily change at 05:00 and the
/// weekly one on Monday at 05:00. Master-data dates are written in that zone, so they compare with these numbers directly.
/// What the player sees counts by the server's clock (<see cref="TimeEx"/>); a device's own may be wrong.
/// </summary>
public static class TimeUtility
{
    const long Offset = GameDefine.TIMEZONE_TOKYO * (long)GameDefine.SECOND_OF_HOUR;

    /// <summary>The device's clock in the game's zone. Only requests carry it.</summary>
    public static long GetCurrentUnixTime() => Clock.ToUnixTimeSeconds() + Offset;

    /// <summary>The server's clock in the game's zone.</summary>
    public static long GetCurrentServerUnixTime() => AddTokyoOffsetTime(TimeEx.NowUnixTime);

    public static long GetCurrentDeviceTimeLagUnixTime() => HTTPRequestUtil.DeviceTimeLag;

    public static long ToUnixTime(DateTime local) => GetCurrentUnixTime() + (long)(local - Clock.LocalDateTime).TotalSeconds;

    public static DateTime FromUnixTime(long seconds) =>
        DateTime.SpecifyKind(DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime, DateTimeKind.Unspecified);

    public static long AddTokyoOffsetTime(long seconds) => seconds + Offset;

    public static string ToLimitDate(long seconds)
    {
        var date = FromUnixTime(seconds);
        return string.Create(CultureInfo.InvariantCulture, $"{date.Year}{date.Month}{date.Day}まで");
    }

    /// <summary>The next daily change after a moment of the game's zone.</summary>
    public static DateTime GetNextLogin(DateTime now) => GameCalendar.NextDay(now);

    /// <summary>The next weekly change: on a Monday before 05:00, that same morning.</summary>
    public static DateTime GetNextMonday(DateTime now) => GameCalendar.NextWeek(now);

    public static double GetRemainingSecondToNextLogin() => (GetNextLogin(GameNow) - GameNow).TotalSeconds;

    public static double GetRemainingSecondToNextMonday() => (GetNextMonday(GameNow) - GameNow).TotalSeconds;

    public static (int Days, int Hours, int Minutes, int Seconds) GetStringRemainingDaysElement(double seconds)
    {
        if (seconds < 0)
            return default;
        var whole = (long)seconds;
        return ((int)(whole / GameDefine.SECOND_OF_DAY),
            (int)(whole % GameDefine.SECOND_OF_DAY / GameDefine.SECOND_OF_HOUR),
            (int)(whole % GameDefine.SECOND_OF_HOUR / GameDefine.SECOND_OF_MINUTES),
            (int)(whole % GameDefine.SECOND_OF_MINUTES));
    }

    /// <summary>What is left, in the largest unit that says enough.</summary>
    public static string GetStringRemainingDays(double seconds) => GetStringRemainingDaysElement(seconds) switch
    {
        { Days: >= 1 and var days } => $"あと{days}日",
        { Hours: >= 1 and var hours } => $"あと{hours}時間",
        var (_, _, minutes, rest) => $"あと{(minutes >= 1 ? $"{minutes}分" : "")}{(rest >= 1 ? $"{rest}秒" : "")}"
    };

    public static string GetStringRemainingDaysOnColon(double seconds)
    {
        var (_, hours, minutes, rest) = GetStringRemainingDaysElement(seconds);
        return $"{hours:D2}:{minutes:D2}:{rest:D2}";
    }

    /// <summary>How long ago something happened, as other players are told.</summary>
    public static string GetLastTime(DateTime utc) => (FromUnixTime(TimeEx.NowUnixTime) - utc).TotalSeconds switch
    {
        >= 7 * GameDefine.SECOND_OF_DAY => "7日以上前",
        >= GameDefine.SECOND_OF_DAY and var seconds => $"{(int)(seconds / GameDefine.SECOND_OF_DAY)}日前",
        >= GameDefine.SECOND_OF_HOUR and var seconds => $"{(int)(seconds / GameDefine.SECOND_OF_HOUR)}時間前",
        _ => "1時間以内"
    };

    public static long GetUnixTimeFromString(string text) =>
        DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date)
            ? date.ToUnixTimeSeconds() : 0;

    public static DateTime GetDateTimeFromString(string text) => TryParse(text, out var date) ? date : DateTime.MinValue;

    /// <summary>Whether something still counts as new that came at this time of the game's calendar.</summary>
    public static bool IsGetNew(DateTime got) => TimeEx.NowDateTime - got < GameDefine.GET_NEW_TIME_SPAN;

    static DateTimeOffset Clock => Time.Clock.GetUtcNow();

    static DateTime GameNow => FromUnixTime(GetCurrentServerUnixTime());

    static bool TryParse(string text, out DateTime date) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out date);
}
