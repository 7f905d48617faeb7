using System.Globalization;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Texts for times that are left or past, and other names for <see cref="TimeEx"/>, <see cref="GameCalendar"/> and
/// <see cref="DeviceClock"/>. Some count Unix seconds moved to the game's calendar, nine hours ahead of UTC.
/// </summary>
public static class TimeUtility
{
    const long Offset = GameDefine.TIMEZONE_TOKYO * (long)GameDefine.SECOND_OF_HOUR;

    /// <summary>The device's clock in the game's zone. Only requests carry it.</summary>
    public static long GetCurrentUnixTime() => AddTokyoOffsetTime(DeviceClock.UnixTime);

    /// <summary>The server's clock in the game's zone.</summary>
    public static long GetCurrentServerUnixTime() => AddTokyoOffsetTime(TimeEx.NowUnixTime);

    public static long GetCurrentDeviceTimeLagUnixTime() => HTTPRequestUtil.DeviceTimeLag;

    public static long ToUnixTime(DateTime local) => GetCurrentUnixTime() + (long)(local - DeviceClock.Now).TotalSeconds;

    public static DateTime FromUnixTime(long seconds) =>
        DateTime.SpecifyKind(DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime, DateTimeKind.Unspecified);

    public static long AddTokyoOffsetTime(long seconds) => seconds + Offset;

    /// <summary>Nothing calls this.</summary>
    public static string ToLimitDate(long seconds)
    {
        var date = FromUnixTime(seconds);
        return string.Create(CultureInfo.InvariantCulture, $"{date.Year}{date.Month}{date.Day}まで");
    }

    /// <summary>The next daily change after a moment of the game's zone.</summary>
    public static DateTime GetNextLogin(DateTime now) => GameCalendar.NextDay(now);

    /// <summary>The next weekly change: on a Monday before 05:00, that same morning.</summary>
    public static DateTime GetNextMonday(DateTime now) => GameCalendar.NextWeek(now);

    public static double GetRemainingSecondToNextLogin() => SecondsTo(GetNextLogin);

    public static double GetRemainingSecondToNextMonday() => SecondsTo(GetNextMonday);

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

    /// <summary>The same without seconds: the last minute and all after it are "あと0分".</summary>
    public static string RemainingInOneUnit(TimeSpan left)
    {
        if (left.Days >= 1)
            return string.Format(Word.REMAIN_TIME_DAY, left.Days);
        if (left.Hours >= 1)
            return string.Format(Word.REMAIN_TIME_HOUR, left.Hours);
        return string.Format(Word.REMAIN_TIME_MINNUTE, Math.Max(left.Minutes, 0));
    }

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

    /// <summary>A date in Unix seconds moved to the game's calendar; 0 for a text that is none.</summary>
    public static long GetUnixTimeFromString(string text) =>
        (long)((GameCalendar.ParseOrNull(text) ?? DateTime.UnixEpoch) - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>A date; the smallest one for a text that is none.</summary>
    public static DateTime GetDateTimeFromString(string text) => GameCalendar.ParseOrNull(text) ?? DateTime.MinValue;

    /// <summary>Whether something still counts as new that came at this time of the game's calendar.</summary>
    public static bool IsGetNew(DateTime got) => TimeEx.NowDateTime - got < GameDefine.GET_NEW_TIME_SPAN;

    /// <summary>The seconds to a change that follows from the present, which is taken in whole seconds.</summary>
    static double SecondsTo(Func<DateTime, DateTime> next)
    {
        var now = TimeEx.UnixTimeToDateTime(TimeEx.NowUnixTime);
        return (next(now) - now).TotalSeconds;
    }
}
