/*
 * Checks that stamina, its label and its reminder follow the time that passes on a clock held by
 * the test. Tired puts that clock in place and tells a first record, Pass moves the clock and lets
 * frames run, and Shown reads the three header texts as one string. Tell plays the part of a new
 * record at the current moment, from which the count starts afresh. StaminaCount.After is also
 * checked by itself, without a session.
 */
using Nerith.Api.DataUserStamina;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>Stamina comes back with the time that really passes, and with nothing else.</summary>
public sealed class StaminaTests
{
    /// <summary>A machine whose time passes when the test says so, and whose calendar and zone its owner can set.</summary>
    sealed class Machine : TimeProvider
    {
        /// <summary>
        /// Moves the timestamp and the calendar together, while SetBy moves the calendar alone.
        /// That split lets a test change the date without any time passing.
        /// </summary>
        public double Seconds { get; set; }
        public TimeSpan SetBy { get; set; }
        public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

        public override long TimestampFrequency => 1000;
        public override TimeZoneInfo LocalTimeZone => Zone;
        /// <summary>
        /// In thousandths of a second, to match the frequency above. Rounding keeps sums such as
        /// ten times 0.7 from losing a thousandth to floating point.
        /// </summary>
        public override long GetTimestamp() => (long)Math.Round(Seconds * 1000);
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddYears(56).AddSeconds(Seconds) + SetBy;
    }

    readonly Machine machine = new();

    static string Shown =>
        $"{HeaderParts.Text("staminaText")}/{HeaderParts.Text("staminaMaxText")} {HeaderParts.Text("staminaRecoveryTimeText")}";

    /// <summary>95 of 100, with 30 seconds to the next point and 180 for each further one.</summary>
    Arrival Tired(int notification = 0) => Session.Offline(_ =>
    {
        // The clock goes in before the record is told, so that the record counts from this
        // machine's time.
        Time.Clock = machine;
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.Notification, notification);
        // The three numbers agree: 30 seconds to 96, then four more points at 180 each, 30 + 720 =
        // 750 to full.
        Tell(95, 30, 750);
        return Task.CompletedTask;
    });

    static void Tell(int stamina, int toNext, int toFull) => LocalUser.Instance.UpdateStamina(new Stamina
    {
        Stamina_ = stamina, StaminaMax = 100,
        StaminaRecoveryTime = toNext, StaminaRecoverySpecifiedTime = 180, StaminaRecoveryMaxTime = toFull
    });

    Task Pass(TestPlayer player, double seconds)
    {
        // The whole stretch is one jump between frames, so eight hours cost no more than a second.
        machine.Seconds += seconds;
        return player.Frames();
    }

    /// <summary>
    /// Stamina, seconds to the next point and seconds passed, then the three expected values. After
    /// 400 seconds, 30 give the first point and the other 370 give two more with 10 left over: 98,
    /// with 170 to the next and 350 to full. At exactly 30 the point is given and the wait starts
    /// again at 180. The largest int must end at 100 without overflow.
    /// </summary>
    [Theory]
    [InlineData(95, 30, 29, 95, 1, 721)]
    [InlineData(95, 30, 30, 96, 180, 720)]
    [InlineData(95, 30, 400, 98, 170, 350)]
    [InlineData(95, 30, 749, 99, 1, 1)]
    [InlineData(95, 30, 750, 100, 0, 0)]
    [InlineData(95, 30, int.MaxValue, 100, 0, 0)]
    [InlineData(250, 30, 30, 250, 0, 0)]   // what an item has given above the maximum stays
    [InlineData(95, 0, 9999, 95, 0, 750)]  // a record without a next point does not count
    public void The_count_follows_from_the_seconds(int stamina, int toNext, int seconds, int then, int thenToNext, int thenToFull) =>
        Assert.Equal(new(then, 100, thenToNext, 180, thenToFull), new StaminaCount(stamina, 100, toNext, 180, 750).After(seconds));

    [Fact]
    public async Task It_counts_through_a_sleep_and_ignores_calendar_zone_focus_and_time_scale()
    {
        await using var player = await Tired();
        Header.ChangeHeaderModeStatic(HeaderMode.Home);
        // Seven seconds in steps shorter than one, which a count that dropped fractions at each
        // frame would lose. 30 - 7 leaves 0:23.
        for (var i = 0; i < 10; i++)
            await Pass(player, 0.7);
        Assert.Equal("95/100 0:23", Shown);

        (machine.SetBy, Time.Scale) = (TimeSpan.FromDays(3), 50);
        machine.Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(-11), "", "");
        // Frames run here but machine.Seconds stands still, so the three days, the other zone and
        // the time scale must leave 0:23 as it is.
        await player.Wait(2);
        Assert.Equal("95/100 0:23", Shown);

        // Asleep, no frame runs.
        Input.Feed(new(DeviceEventKind.FocusLost));
        await player.Frames();
        machine.SetBy = TimeSpan.FromDays(-400);
        Input.Feed(new(DeviceEventKind.FocusGained));
        // With the 7 seconds from before, this makes 400 since the record, the case of the table
        // above: 98 and 170 seconds, shown as 2:50. The calendar has meanwhile gone back 400 days.
        await Pass(player, 393);
        Assert.Equal("98/100 2:50", Shown);

        // With the interface switched off, the count must still reach the full gauge, both in the
        // texts and in LocalUser.
        UIManager.Instance.SetUIObjectActive(false);
        await Pass(player, 8 * 3600);
        Assert.Equal(("100/100 0:00", 100), (Shown, LocalUser.Instance.Stamina.CurrentValue));
    }

    [Fact]
    public async Task It_counts_from_the_moment_of_the_latest_record()
    {
        await using var player = await Tired();
        // The time passes before the Home header is asked for. 30 seconds bring 96 and 10 go
        // towards the next point, so the header must open at 2:50 and not at the record's 0:30.
        await Pass(player, 40);
        Header.ChangeHeaderModeStatic(HeaderMode.Home);
        Assert.Equal("96/100 2:50", Shown);

        // The answer that waited through a sleep knows of it already.
        machine.Seconds += 360;
        // These values already hold the 400 seconds since the first record. Adding the last 360 to
        // them again would give too much; one second later it is 2:49.
        Tell(98, 170, 350);
        await Pass(player, 1);
        Assert.Equal("98/100 2:49", Shown);
    }

    [Theory]
    [InlineData(1, false, ReminderState.Shown)]
    [InlineData(1, true, ReminderState.Unknown)]
    [InlineData(0, false, ReminderState.Unknown)]
    public async Task The_reminder_comes_when_it_is_wanted_and_time_has_filled_the_gauge(int wanted, bool isRefilled, ReminderState state)
    {
        await using var player = await Tired(wanted);
        Header.ChangeHeaderModeStatic(HeaderMode.Home);
        await Pass(player, 749);
        // Says just that nothing is shown at 749 of 750 seconds, which holds for all three rows,
        // whether or not a reminder is waiting.
        Assert.NotEqual(ReminderState.Shown, Reminders.StateOf(0));
        if (isRefilled)
            Tell(100, 0, 0);
        await Pass(player, 1);
        Assert.Equal(state, Reminders.StateOf(0));
    }
}
