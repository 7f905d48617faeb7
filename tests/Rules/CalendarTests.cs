/*
 * Checks how GameCalendar parses dates, tests periods and finds the game's day. Its clock runs
 * nine hours ahead of UTC and its day begins at 05:00, so cases sit a second to either side of
 * that moment. Parse turns text into the value that IsWithin and HasPassed then compare with
 * bounds given as text.
 */
namespace Nerith.Rules.Tests;

public sealed class CalendarTests
{
    const string Start = "2024-01-01 05:00:00", End = "2024-01-31 04:59:59";

    /// <summary>
    /// The end is exclusive: at End itself the period is over. An empty or zeroed bound leaves that
    /// side open.
    /// </summary>
    [Theory]
    [InlineData("2024-01-01 04:59:59", Start, End, false)]
    [InlineData(Start, Start, End, true)]
    [InlineData("2024-01-31 04:59:58", Start, End, true)]
    [InlineData(End, Start, End, false)]
    [InlineData(End, Start, "", true)]
    [InlineData(Start, "", "0000-00-00 00:00:00", true)]
    public void A_period_holds_its_start_but_not_its_end(string now, string start, string end, bool isWithin) =>
        Assert.Equal(isWithin, GameCalendar.Parse(now)!.Value.IsWithin(start, end));

    [Theory]
    [InlineData("2024-01-31 04:59:58", End, false)]
    [InlineData(End, End, true)]
    [InlineData(End, "", false)]
    [InlineData(End, "0000-00-00 00:00:00", false)]
    public void What_has_no_end_is_never_over(string now, string end, bool isOver) =>
        Assert.Equal(isOver, GameCalendar.Parse(now)!.Value.HasPassed(end));

    /// <summary>
    /// 20:00 UTC is 05:00 in the calendar, so second 72,000 opens day 1. The second before it still
    /// belongs to day 0, and its next day starts on 2 January.
    /// </summary>
    [Theory]
    [InlineData(20 * 3600 - 1, 0, "1970-01-02 05:00:00")]
    [InlineData(20 * 3600, 1, "1970-01-03 05:00:00")]
    public void A_day_begins_at_five_nine_hours_ahead(long unixSeconds, int day, string next)
    {
        var now = GameCalendar.DateOf(unixSeconds);
        Assert.Equal((day, next), (GameCalendar.DayOf(now), GameCalendar.Text(GameCalendar.NextDay(now))));
    }

    /// <summary>On devices everywhere: only dates without a zone are in the calendar's own time already.</summary>
    [Theory]
    [InlineData("2026-06-10 05:00:00", "2026-06-10 05:00:00")]
    [InlineData("2026-06-10T05:00:00Z", "2026-06-10 14:00:00")]
    [InlineData("2026-06-10T05:00:00+02:00", "2026-06-10 12:00:00")]
    public void A_date_with_a_zone_is_turned_into_the_calendars(string text, string date) =>
        Assert.Equal(date, GameCalendar.Text(GameCalendar.Parse(text)!.Value));

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("0000-00-00 00:00:00")]
    public void An_absent_date_is_null_and_a_damaged_one_an_error(string? absent)
    {
        Assert.Null(GameCalendar.Parse(absent));
        Assert.Null(GameCalendar.UnixTimeOf(absent));
        // Unlike absent text, unreadable text must throw, with the text itself at the end of the
        // message.
        Assert.EndsWith("31st", Assert.Throws<FormatException>(static () => GameCalendar.Parse("31st")).Message);
    }
}
