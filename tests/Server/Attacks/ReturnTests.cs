namespace Nerith.Server.Tests;

/// <summary>
/// A player who comes back: after a day, after a year, over the turn of a season, or with a clock that was set back.
/// The server may run on the player's own machine, so it meets all of these.
/// </summary>
public sealed class ReturnTests(ReturnTests.Village village) : IClassFixture<ReturnTests.Village>
{
    /// <summary>
    /// The operations that the player has done before leaving. There can only be one battle at a time.
    /// </summary>
    static readonly string[][] left =
    [
        [
            "myhome/get", "mission/get", "dating/start", "friend/follow", "training/set_member", "training/charge", "battlepass/buy_pass",
            "pvp/top", "pvp/get_list", "raid/encounter", "raid/request_relief", "raid/end_battle", "story/start"
        ],
        ["myhome/get", "dungeon/skip", "pvp/top", "pvp/get_list", "pvp/start"]
    ];

    /// <summary>When the player leaves and returns, on the game's calendar.</summary>
    public static TheoryData<string, string> Pauses => new()
    {
        { "2026-06-10 12:00:00", "2026-06-11 12:00:00" },
        { "2026-06-10 12:00:00", "2026-06-18 12:00:00" },
        { "2026-06-10 12:00:00", "2026-07-11 12:00:00" },
        { "2026-06-10 12:00:00", "2027-07-15 12:00:00" },
        { "2026-06-11 04:59:50", "2026-06-11 05:00:00" },  // the day turns
        { "2026-06-22 04:59:50", "2026-06-22 05:00:00" },  // and the week, with the events
        { "2026-07-01 04:59:50", "2026-07-01 05:00:00" },  // and the season
        { "2026-06-10 12:00:00", "2026-06-09 12:00:00" },
        { "2026-06-10 12:00:00", "2025-06-10 12:00:00" }
    };

    [Theory]
    [MemberData(nameof(Pauses))]
    public void Whenever_a_player_comes_back_nothing_is_lost_and_every_operation_answers(string leaves, string returns)
    {
        var field = village.Field;
        var player = village.Field.Veteran;
        foreach (var steps in left)
        {
            field.Now = TimeOf(leaves);
            field.Prepare(steps);
            var before = player.Read(Battlefield.WealthOf);
            field.Now = TimeOf(returns);
            foreach (var path in HonestRequest.All.Keys)
                if (Battlefield.Honest(player, path) is { } request)
                {
                    Answer(path, request);
                    field.Undo();
                }

            Answer("myhome/get", new Api.Myhome.RequestGet());
            var after = player.Read(Battlefield.WealthOf);
            // A season's experience ends with it; its rewards were handed out on the way.
            Assert.DoesNotContain(before,
                thing => thing.Key != "pass" && after.GetValueOrDefault(thing.Key) < thing.Value);
        }

        void Answer(string path, Google.Protobuf.IMessage request)
        {
            try
            {
                Battlefield.Call(player, path, request);
            }
            catch (GameError refusal)
            {
                Assert.DoesNotContain("古すぎ", refusal.Message);
            }
            catch (Exception failure)
            {
                Assert.Fail($"{path} has failed.\n{failure}");
            }
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(400)]
    public void A_clock_that_was_set_back_counts_on_from_there(int days)
    {
        using var server = new Testbed(movesEvents: true);
        server.Dispatcher.Prepare(Residents.Settle);
        var player = server.NewPlayer(HonestRequest.MakeVeteran);
        player.Change(static account => account.User.TutorialFlags = -1);
        // Calls that are old enough are forgotten, and then known by their time only.
        player.Home();
        server.Now += TimeSpan.FromDays(8);
        player.Home();
        player.Call<Api.Raid.ResponseGet>("raid/get", new Api.Raid.RequestGet());
        player.Call<Api.Dungeon.ResponseSkip>(Fighting.Skip(BattleCategory.Dungeon, 101, runs: 3));
        player.Change(static account => account.SpendStamina(account.User.Stamina.Stamina_));

        server.Now -= TimeSpan.FromDays(days);
        player.Home();
        server.Now += TimeSpan.FromHours(1);
        Assert.Equal(12, player.User.Stamina.Stamina_);
        server.Now += TimeSpan.FromDays(days == 1 ? 2 : 1);
        Assert.NotEmpty(player.Home().LoginBonusList);
        Assert.NotEmpty(player.Call<Api.Raid.ResponseGet>("raid/get", new Api.Raid.RequestGet()).RaidDataList);
        player.Call<Api.Dungeon.ResponseSkip>(Fighting.Skip(BattleCategory.Dungeon, 101, runs: 3));
    }

    [Fact]
    public void A_day_brings_its_login_bonus_once_however_often_the_clock_is_set()
    {
        using var server = new Testbed();
        var player = server.NewPlayer(static account => account.User.TutorialFlags = -1);
        var given = new[] { 0, 40, -40, 41, -41, 1, 39 }.Select(days =>
        {
            server.Now += TimeSpan.FromDays(days);
            return player.Home().LoginBonusList.Count > 0;
        });
        Assert.Equal([true, true, false, true, false, true, false], given);
    }

    static DateTimeOffset TimeOf(string date) =>
        DateTimeOffset.FromUnixTimeSeconds(GameCalendar.UnixTimeOf(date)!.Value);

    /// <summary>One for all pauses: its residents take a while to settle.</summary>
    public sealed class Village : IDisposable
    {
        internal Battlefield Field { get; } = new(hasResidents: true);

        public void Dispose() => Field.Dispose();
    }
}
