/*
 * Checks how the game turns numbers, names and times into text, and the row counts of tables that
 * are built in code. Most cases call a static function and compare its result. The exceptions set
 * shared state first: a user name in LocalUser, or a stopped clock in Session. Expected times rest
 * on a day that begins at five in the morning and a week that begins on Monday at that hour.
 */
using Nerith.General;

namespace Nerith.Game.Tests;

public sealed class TextTests
{
    /// <summary>
    /// value_r_c counts rows and columns from one: value_1_2 is 250 and value_2_1 is 7.
    /// </summary>
    static readonly int[,] values = { { 1500, 250, 0, 0, 0 }, { 7, 0, 0, 0, 0 } };

    /// <summary>
    /// p turns 1500 into 150, a tenth; q turns 250 into 75, which is 100 less that tenth. 250 / 4
    /// is 62.5, which int cuts to 62 and p refuses.
    /// </summary>
    [Theory]
    [InlineData("威力<%p(value_1_1)%>%", "威力150%")]
    [InlineData("<% q(value_1_2) %>/<%int(value_1_2 / 4)%>", "75/62")]
    [InlineData("<%value_1_2/1000%>", "0.2")]              // a half goes to the even neighbour
    [InlineData("<%-(2+value_2_1)*3%>", "-27")]
    [InlineData("<%p(value_1_2/4)%>の", "<%p(value_1_2/4)%>の")]   // p wants a whole number: the text stays readable
    [InlineData("<%value_9_9%>", "<%value_9_9%>")]
    [InlineData("計算なし", "計算なし")]
    public void Descriptions_show_their_numbers(string text, string expected)
    {
        Assert.Equal(expected, SkillDescriptionGenerator.Evaluate(text, values));
        // A text that cannot be evaluated comes back unchanged and logs one error; TakeErrors
        // fetches what the call above logged.
        Assert.Equal(expected.Contains("<%") ? 1 : 0, Robot.Logged.TakeErrors().Count);
    }

    [Fact]
    public void A_players_name_is_no_tag_within_a_text()
    {
        LocalUser.Instance.UpdateUserName("<b>");
        // The brackets of the name become full-width ones, while the text's own tag stays a tag.
        Assert.Equal("＜b＞、<b>急いで</b>", MessageUtility.DescriptionReplace("<USER_NAME>、<b>急いで</b>"));
        // Quoted text is no longer recognised as a placeholder, so what a player types cannot pull
        // in a name.
        Assert.Equal("＜USER_NAME＞", MessageUtility.DescriptionReplace(MessageUtility.Quote("<USER_NAME>")));
    }

    [Theory]
    [InlineData(2 * 86400 + 3 * 3600, "あと2日")]
    [InlineData(3599, "あと59分59秒")]
    [InlineData(30, "あと30秒")]
    [InlineData(-5, "あと")]
    public void What_is_left_is_told_in_its_largest_unit(double seconds, string expected) =>
        Assert.Equal(expected, TimeUtility.GetStringRemainingDays(seconds));

    [Fact]
    public void What_the_player_is_told_counts_by_the_servers_clock()
    {
        // The machine that runs the test knows better, as a device whose clock is wrong believes.
        Session.StopClockAt(GameCalendar.UnixTimeOf("2031-01-06 04:59:30")!.Value);
        // This is a Monday, so the new day and the new week both begin in 30 seconds, at 05:00.
        Assert.Equal((30, 30), (TimeUtility.GetRemainingSecondToNextLogin(), TimeUtility.GetRemainingSecondToNextMonday()));
        Assert.Equal((true, false), (TimeUtility.IsGetNew(DateTime.Parse("2031-01-05 05:00:00")),
            TimeUtility.IsGetNew(DateTime.Parse("2031-01-05 04:59:00"))));
        Assert.Equal("2時間前", TimeUtility.GetLastTime(TimeUtility.FromUnixTime(TimeEx.NowUnixTime - 2 * 3600)));
    }

    /// <summary>
    /// The result is strictly later than now: at exactly five on Monday it is already the next
    /// week's change.
    /// </summary>
    [Theory]
    [InlineData("2026-12-28 04:59:00", "2026-12-28 05:00:00")]   // Monday, before the change
    [InlineData("2026-12-28 05:00:00", "2027-01-04 05:00:00")]
    [InlineData("2026-12-27 23:00:00", "2026-12-28 05:00:00")]
    public void The_week_changes_on_Monday_at_five(string now, string expected) =>
        Assert.Equal(DateTime.Parse(expected), TimeUtility.GetNextMonday(DateTime.Parse(now)));

    /// <summary>
    /// Fractions of a second are dropped, the sign stands before the whole, and 360000 / 3600 gives
    /// 100 hours instead of rolling over into days.
    /// </summary>
    [Theory]
    [InlineData(3725.7f, "01:02:05")]
    [InlineData(-5, "-00:00:05")]
    [InlineData(360000, "100:00:00")]
    public void Clocks_count_hours_without_end(float seconds, string expected) => Assert.Equal(expected, TimerBase.SecToString(seconds));

    /// <summary>
    /// Eight days are one week and one day. Below a day the text is hours and minutes: 3661 seconds
    /// lose their last second.
    /// </summary>
    [Theory]
    [InlineData(8 * 86400, "1週1日 00:00")]
    [InlineData(3661, "01:01")]
    public void Long_times_are_told_in_weeks_and_days(float seconds, string expected) => Assert.Equal(expected, TimerBase.MinToString(seconds));

    [Fact]
    public void Code_built_tables_hold_all_their_rows()
    {
        // Adding or removing a row in one of these tables means changing its count here.
        Assert.Equal((1251, 426, 162, 24, 65), (MasterData.GetMAnimationAllDatas().Count(), MasterData.GetMPhotoBodyMotionAllDatas().Count,
            MasterData.GetMPhotoFaceMotionAllDatas().Count, MasterData.GetMPhotoCostumeAllDatas().Count, MasterData.GetMCardOffsetAllDatas().Count()));
        Assert.Equal(("PCFs/PCF_00041.anim", 655), (MasterData.GetMAnimation(593)!.filePath, MasterData.GetMAnimation(656)!.nextAnimID));
        Assert.Equal((1172, 8), (MasterData.GetMPhotoFaceMotion(160)!.animation_id, MasterData.GetMPhotoFaceMotion(160)!.character_id));
    }
}
