/*
 * Checks how EventCalendar turns the authored event tables into dated ones, and how DatedTables
 * packs them for download. At yields the tables of one moment, and the tests compare moments,
 * above all 04:00 and 05:00 on 22 June 2026, between which one round ends and the next begins.
 */
namespace Nerith.Server.Tests;

public sealed class EventCalendarTests
{
    [Theory]
    [InlineData("2023-05-05 12:00:00")]
    [InlineData("2026-06-22 04:59:59")]
    [InlineData("2026-06-22 05:00:00")]
    [InlineData("2036-02-29 00:00:00")]
    public void At_any_date_one_story_event_and_all_other_events_run_and_all_but_the_season_end_within_three_weeks(string date)
    {
        var now = GameCalendar.Parse(date)!.Value;
        var master = new EventCalendar(Testbed.Master).At(now);
        // Event 3 is filtered out, so it is missing from the count below. While event 2 runs, just
        // one more row is idle, the other story event, which makes 2; otherwise event 2 and the
        // banner are both idle, which makes 3.
        var running = master.Rows<MEvent>().Where(row => row.Id != 3 && now.IsWithin(row.StartAt, row.EndAt)).ToList();
        Assert.Single(running, static row => (eEventTypes)row.Type is eEventTypes.MarathonA or eEventTypes.MarathonB);
        // The banner of the star festival's gacha is shown only while that event runs.
        Assert.Equal(master.Rows<MEvent>().Count - (running.Exists(static row => row.Id == 2) ? 2 : 3), running.Count);
        Assert.All(running.Where(static row => row.Type != (int)eEventTypes.Season),
            row => Assert.InRange((GameCalendar.Parse(row.EndAt)!.Value - now).TotalDays, 0, 21));
        Assert.All(master.Rows<MShop>().Where(goods => goods.EventId is not (0 or 3)),
            goods => Assert.True(now.IsWithin(goods.StartAt, goods.EndAt)));
    }

    [Fact]
    public void The_story_events_take_turns_and_neither_a_past_event_nor_the_authored_tables_change()
    {
        var calendar = new EventCalendar(Testbed.Master);
        var before = calendar.At(new(2026, 6, 22, 4, 0, 0));
        var after = calendar.At(new(2026, 6, 22, 5, 0, 0));
        Assert.Equal(before.Get<MEvent>(2).EndAt, after.Get<MEvent>(5).StartAt);
        Assert.Equal(before.Get<MEvent>(2), after.Get<MEvent>(2));
        Assert.Equal(Testbed.Master.Get<MEvent>(3), after.Get<MEvent>(3));
        // The shared master still ends event 2 in 2037, so At must put its dates on rows of its
        // own.
        Assert.StartsWith("2037", Testbed.Master.Get<MEvent>(2).EndAt);
    }

    [Fact]
    public void The_file_that_players_download_is_packed_once_for_each_round()
    {
        var tables = new DatedTables(ContentFolder.Public);
        var now = new DateTime(2026, 6, 22, 4, 0, 0);
        var file = tables.At(now);
        // Same demands the very same instance at 04:59, so the packing is not repeated within a
        // round.
        Assert.Same(file, tables.At(now.AddMinutes(59)));
        Assert.NotEqual(file, tables.At(now.AddHours(1)));
    }
}
