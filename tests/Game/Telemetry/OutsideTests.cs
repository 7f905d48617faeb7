/*
 * Checks the analytics reports of draws and victories, the pages a banner may open, and the choice
 * of a quality level. The tests swap the static analytics sink and browser for delegates that
 * record into told or a local dictionary, and Dispose resets both for the tests that follow.
 * Reports flow once PyrelleUtilities.Initialize has run; the draw test calls GachaDraw before and
 * after it to show the difference. The banner test needs a logged-in session, since the token it
 * reads carries the player's follow code.
 */
using Nerith.Api.DataResult;
using Nerith.Api.DataUserInventory;

namespace Nerith.Game.Tests;

/// <summary>What the game tells others than its server: analytics, and the pages of partners.</summary>
public sealed class OutsideTests : IDisposable
{
    readonly Action<string> browser = Device.Browser;
    readonly List<string> told = [];

    public void Dispose() => (Telemetry.Analytics, Device.Browser) = (null, browser);

    [Fact]
    public async Task A_draw_is_reported_by_what_it_changes()
    {
        await using var player = await Session.Offline();
        // These amounts are the "before" of the report. The response holds the "after", so the
        // expected line has 9 - 4 = 5 fragments and 3000 - 2700 = 300 free crystals.
        LocalUser.Instance.UpdateCrystal(paid: 0, free: 3000);
        LocalUser.Instance.UpdateTUserCharacterInventory(new TUserCharacterInventory { Id = 1, CharacterId = 101, Fragment = 4 });
        var draw = new Api.Gacha.ResponseDraw
        {
            UserData = new() { FreeCrystal = 2700 },
            TUserCharacterInventoryList = { new TUserCharacterInventory { CharacterId = 101, Fragment = 9 } },
            ResultList = { Drawn(eRewardTypes.Character, 101, isNew: 0), Drawn(eRewardTypes.Card, 1003, isNew: 1) }
        };
        var isOutOfOrder = false;
        Telemetry.Analytics = (name, values) =>
        {
            // The delegate reads the flag when it is called, so setting it later in the test turns
            // the same sink into a failing one.
            if (isOutOfOrder)
                throw new InvalidOperationException("The service is out of order.");
            told.Add($"{name}: {string.Join(' ', values.Skip(9).Select(value => $"{value.Key}={value.Value}"))}");
        };
        PyrelleUtilities.GachaDraw(5, draw);
        Assert.Empty(told);

        PyrelleUtilities.Initialize();
        PyrelleUtilities.GachaDraw(5, draw);
        Assert.Equal("gacha: gacha_id=5 gacha_name= roll_num=2 chara_ids=101 chara_flags=0 fragment_quantity=5 card_ids=1003 card_flags=1 "
            + "piece=0 ticket_id=0 money=0 free_crystal=300 paid_crystal=0", Assert.Single(told));

        // A failure of the service must not keep the player from the draw.
        isOutOfOrder = true;
        // There is no assertion because an exception that escaped GachaDraw would fail the test by
        // itself.
        PyrelleUtilities.GachaDraw(5, draw);

        static Api.DataResult.Result Drawn(eRewardTypes type, int id, int isNew) =>
            new() { DisplayList = { new DisplayData { ResultData = new() { RewardType = (int)type, RewardId = id }, IsNew = isNew } } };
    }

    [Fact]
    public async Task A_victory_is_reported_with_what_there_was_before_it()
    {
        await using var player = await Battle.Winning.Easy.Start(Battle.Winning.Train);
        Dictionary<string, object> victory = [];
        Telemetry.Analytics = (name, values) =>
        {
            if (name == "quest_complete")
                victory = new(values);
        };
        PyrelleUtilities.Initialize();
        await Battle.Winning.ReachDrops(player);
        // Equal values would mean that the experience was read after the reward had already been
        // added.
        Assert.NotEqual(victory["before_character_exp"], victory["after_character_exp"]);
    }

    [Fact]
    public async Task A_banner_opens_only_the_pages_of_partners_and_gives_them_a_token_that_runs_out()
    {
        await using var player = await Session.LoggedIn();
        Device.Browser = told.Add;
        // These three must leave no trace: another host, the partner's host without https, and a
        // local file. Had one been opened, the list compared below would hold more than two pages.
        foreach (var address in new[] { "https://stranger.example/", "http://partner.example/", "file:///usr/bin/" })
            MasterData.CampaignTransition(CampaignType.Browser, 0, 0, address);
        MasterData.CampaignTransition(CampaignType.Browser, 0, 0, "https://partner.example/?code=");
        // The page opens some time after the call. Waiting for it before asking for the second
        // fixes the order in told.
        await player.WaitFor(() => told.Count > 0, "the first page");
        MasterData.CampaignTransition(CampaignType.Kilnet, 0, 0, "https://partner.example");
        await player.WaitFor(() => told.Count > 1, "the second page");

        Assert.Equal(["https://partner.example/?code", "https://partner.example/?associate_token"],
            told.Select(static page => page.Split('=')[0]));
        // The token is what follows the first '='. Its parts are separated by dots: the follow
        // code, then a Unix time that must lie 200 to 400 seconds ahead.
        var token = told[0].Split('=')[1].Split('.');
        Assert.Equal(LocalUser.Instance.FollowCode.CurrentValue, token[0]);
        Assert.InRange(long.Parse(token[1]) - TimeEx.NowUnixTime, 200, 400);
    }

    /// <summary>
    /// With 6000 megabytes and 8 cores, 2300 megahertz gives LOW and 4600 gives HIGH. A clock of 0
    /// is not taken for a slow one and gives HIGH as well.
    /// </summary>
    [Theory]
    [InlineData(3000, 3000, 16, QualityLevels.LOW)]
    [InlineData(6000, 2300, 8, QualityLevels.LOW)]
    [InlineData(6000, 4600, 8, QualityLevels.HIGH)]
    [InlineData(4000, 2400, 8, QualityLevels.MEDIUM)]
    [InlineData(6000, 2800, 6, QualityLevels.MEDIUM)]
    [InlineData(6000, 0, 8, QualityLevels.HIGH)]
    public void The_machine_gets_the_quality_that_suits_it(int megabytes, int megahertz, int cores, QualityLevels level) =>
        Assert.Equal(level, GameQualitySettings.QualityRule(megabytes, megahertz, cores));
}
