using Nerith.Api.DataUserLesson;

namespace Nerith.Game.Tests.Clock;

public sealed class ClockTests
{
    const string Start = "2031-01-06 05:00:00", End = "2031-01-20 05:00:00";

    [Theory]
    [InlineData(Start, -1, false, true)]
    [InlineData(Start, 0, true, true)]
    [InlineData(End, -1, true, true)]
    [InlineData(End, 0, false, false)]
    public void Whoever_asks_something_runs_from_its_start_until_just_before_its_end(string edge, int seconds, bool runs, bool isBeforeEnd)
    {
        var end = GameCalendar.UnixTimeOf(End)!.Value;
        Session.StopClockAt(GameCalendar.UnixTimeOf(edge)!.Value + seconds);
        Assert.Equal((runs, runs, runs), (QuestUtility.IsEventHolding(Start, End), TimeEx.IsWithInPeriod(Start, End),
            TimeEx.NowDateTime.IsWithin(Start, End)));

        LocalUser.Instance.UpdateTier(tier: 1, xp: 0, passEnd: end);
        LocalUser.Instance.UpdateLimitedShopCloseAt(end);
        var lesson = new UserLessonFrame { FinishAt = (int)end };
        Assert.Equal((isBeforeEnd, isBeforeEnd, isBeforeEnd, !isBeforeEnd), (TimeEx.SecondsUntil(end) > 0,
            LocalUser.Instance.IsBattlePass(), LocalUser.Instance.IsOpenLimitedShop.CurrentValue, lesson.IsFinished()));
    }

    [Theory]
    [InlineData("2031-01-06 05:00:00", false, false)]
    [InlineData("2031-01-06 05:00:01", true, true)]
    [InlineData("2031-01-20 05:00:00", true, false)]
    [InlineData("2031-01-20 05:00:01", false, false)]
    public void A_term_holds_its_end_but_not_its_start(string now, bool isInTerm, bool isBetween)
    {
        var (moment, begin, end) = (DateTime.Parse(now), DateTime.Parse(Start), DateTime.Parse(End));
        Assert.Equal((isInTerm, isBetween, true), (moment.IsInTerm(begin, end), moment.IsWhetherDeadline(begin, end),
            moment.IsInTerm(default, default)));
    }

    [Theory]
    [InlineData(2 * 86400 + 3 * 3600, "あと2日")]
    [InlineData(3599, "あと59分59秒")]
    [InlineData(30, "あと30秒")]
    [InlineData(-5, "あと")]
    public void What_is_left_is_told_in_its_largest_unit(double seconds, string expected) =>
        Assert.Equal(expected, TimeUtility.GetStringRemainingDays(seconds));

    [Theory]
    [InlineData(24 * 60, "あと1日")]
    [InlineData(24 * 60 - 1, "あと23時間")]
    [InlineData(59.9, "あと59分")]
    [InlineData(-3000.5, "あと0分")]
    public void Offers_tell_only_whole_days_hours_or_minutes(double minutes, string text) =>
        Assert.Equal(text, TimeUtility.RemainingInOneUnit(TimeSpan.FromMinutes(minutes)));

    [Fact]
    public void What_the_player_is_told_counts_by_the_servers_clock()
    {
        // The machine that runs the test knows better, as a device whose clock is wrong believes.
        Session.StopClockAt(GameCalendar.UnixTimeOf("2031-01-06 04:59:30")!.Value);
        Assert.Equal((30, 30), (TimeUtility.GetRemainingSecondToNextLogin(), TimeUtility.GetRemainingSecondToNextMonday()));
        Assert.Equal((true, false), (TimeUtility.IsGetNew(DateTime.Parse("2031-01-05 05:00:00")),
            TimeUtility.IsGetNew(DateTime.Parse("2031-01-05 04:59:00"))));
        Assert.Equal("2時間前", TimeUtility.GetLastTime(TimeUtility.FromUnixTime(TimeEx.NowUnixTime - 2 * 3600)));
    }

    [Theory]
    [InlineData("2026-12-28 04:59:00", "2026-12-28 05:00:00")]   // Monday, before the change
    [InlineData("2026-12-28 05:00:00", "2027-01-04 05:00:00")]
    [InlineData("2026-12-27 23:00:00", "2026-12-28 05:00:00")]
    public void The_week_changes_on_Monday_at_five(string now, string expected) =>
        Assert.Equal(DateTime.Parse(expected), TimeUtility.GetNextMonday(DateTime.Parse(now)));

    [Theory]
    [InlineData(3725.7f, "01:02:05")]
    [InlineData(-5, "-00:00:05")]
    [InlineData(360000, "100:00:00")]
    public void Clocks_count_hours_without_end(float seconds, string expected) => Assert.Equal(expected, TimerBase.SecToString(seconds));

    [Theory]
    [InlineData(8 * 86400, "1週1日 00:00")]
    [InlineData(3661, "01:01")]
    public void Long_times_are_told_in_weeks_and_days(float seconds, string expected) => Assert.Equal(expected, TimerBase.MinToString(seconds));
}
