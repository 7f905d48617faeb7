/*
 * Checks what leaves the game for receivers other than its server: the analytics report of a draw,
 * the address handed to the browser for a banner, and the choice of a quality level. The analytics
 * sink and the browser are static delegates, so the tests replace them with ones that write into
 * the list told. Dispose puts them back, as they would otherwise reach into later tests. A report
 * is made after Initialize has run.
 */
using Nerith.Api.DataResult;
using Nerith.Api.DataUserInventory;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

/// <summary>What the game tells those who are not its server.</summary>
[Collection("Game")]
public sealed class OutsideTests : IDisposable
{
    readonly Action<string> browser = Device.Browser;
    readonly List<string> told = [];

    public void Dispose() => (Reports.Analytics, Device.Browser) = (null, browser);

    [Fact]
    public async Task A_draw_is_reported_by_what_it_changes()
    {
        await using var player = await Session.Offline();
        // The state before the draw, which the report subtracts from: 9 - 4 fragments give
        // fragment_quantity=5, and 3000 - 2700 crystals give free_crystal=300.
        LocalUser.Instance.UpdateCrystal(paid: 0, free: 3000);
        LocalUser.Instance.UpdateTUserCharacterInventory(new TUserCharacterInventory { Id = 1, CharacterId = 101, Fragment = 4 });
        var draw = new Api.Gacha.ResponseDraw
        {
            UserData = new() { FreeCrystal = 2700 },
            TUserCharacterInventoryList = { new TUserCharacterInventory { CharacterId = 101, Fragment = 9 } },
            ResultList = { Drawn(eRewardTypes.Character, 101, isNew: 0), Drawn(eRewardTypes.Card, 1003, isNew: 1) }
        };
        // The first nine values are left out of the comparison, so it starts at gacha_id and
        // depends on their number staying nine.
        Reports.Analytics = (name, values) =>
            told.Add($"{name}: {string.Join(' ', values.Skip(9).Select(value => $"{value.Key}={value.Value}"))}");
        PyrelleUtilities.GachaDraw(5, draw);
        Assert.Empty(told);

        PyrelleUtilities.Initialize();
        PyrelleUtilities.GachaDraw(5, draw);
        Assert.Equal("gacha: gacha_id=5 gacha_name= roll_num=2 chara_ids=101 chara_flags=0 fragment_quantity=5 card_ids=1003 card_flags=1 "
            + "piece=0 ticket_id=0 money=0 free_crystal=300 paid_crystal=0", Assert.Single(told));

        static Api.DataResult.Result Drawn(eRewardTypes type, int id, int isNew) =>
            new() { DisplayList = { new DisplayData { ResultData = new() { RewardType = (int)type, RewardId = id }, IsNew = isNew } } };
    }

    [Theory]
    [InlineData(CampaignType.Browser, "https://partner.example/?code=", "https://partner.example/?code=12%2634")]
    [InlineData(CampaignType.Browser, "https://stranger.example/?code=", "https://stranger.example/?code=")]
    [InlineData(CampaignType.Kilnet, "https://stranger.example/", "https://stranger.example/")]
    [InlineData(CampaignType.Browser, "file:///usr/bin/", null)]
    public async Task A_banner_names_the_player_only_to_partners(CampaignType type, string address, string? opened)
    {
        await using var player = await Session.Offline();
        // The '&' shows that the code is escaped: it must arrive as %26, or it would end the query
        // value early.
        Instance.SetString(ePlayerPrefsType.UserCode, "12&34");
        Device.Browser = told.Add;
        MasterData.CampaignTransition(type, 0, 0, address);
        // Null stands for a browser that was not called, and SingleOrDefault throws if more than
        // one page was opened.
        Assert.Equal(opened, told.SingleOrDefault());
    }

    /// <summary>
    /// A clock of 0 megahertz does not lower the level: with 6000 megabytes and 8 cores the result
    /// is still HIGH.
    /// </summary>
    [Theory]
    [InlineData(3000, 3000, 16, QualityLevels.LOW)]
    [InlineData(6000, 4600, 8, QualityLevels.LOW)]
    [InlineData(4000, 2400, 8, QualityLevels.MEDIUM)]
    [InlineData(6000, 2800, 6, QualityLevels.MEDIUM)]
    [InlineData(6000, 0, 8, QualityLevels.HIGH)]
    public void The_machine_gets_the_quality_that_suits_it(int megabytes, int megahertz, int cores, QualityLevels level) =>
        Assert.Equal(level, GameQualitySettings.QualityRule(megabytes, megahertz, cores));
}
