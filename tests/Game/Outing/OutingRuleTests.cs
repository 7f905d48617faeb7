using Nerith.Api.DataUserDating;
using Nerith.Date;
using static Nerith.General.SoundDefine;

namespace Nerith.Game.Tests.Outings;

/// <summary>How the screens of outings evaluate the master data and the player's record.</summary>
public sealed class OutingRuleTests
{
    const int Riese = 1, Market = 11, Lake = 13;

    [Theory]
    [InlineData(-5, DateSatisfaction.Normal)]
    [InlineData(0, DateSatisfaction.Low)]
    [InlineData(50, DateSatisfaction.Normal)]
    [InlineData(51, DateSatisfaction.High)]
    public void Five_presents_please_her_more_when_one_of_them_is_a_favourite(int value, DateSatisfaction satisfaction) =>
        Assert.Equal(satisfaction, DateDataUtility.GetDateSatisfactionFromValue(value));

    [Theory]
    [InlineData("3", DateResultRank.B)]
    [InlineData("S", DateResultRank.S)]
    [InlineData("0", DateResultRank.D)]
    [InlineData("", DateResultRank.D)]
    public void A_rank_is_known_by_its_number_or_its_name(string text, DateResultRank rank) =>
        Assert.Equal(rank, DateDataUtility.Parse(text, DateResultRank.D));

    [Theory]
    [InlineData("[1,2,3]", "1 2 3")]
    [InlineData("4", "4")]
    [InlineData("[]", "")]
    [InlineData("", "")]
    public void A_list_may_stand_in_brackets(string text, string ids) => Assert.Equal(ids, string.Join(' ', OutingRules.ToIDList(text)));

    [Fact]
    public void A_favourite_is_flagged_from_the_right() =>
        Assert.Equal([2], Enumerable.Range(0, 9).Where(static heroine => OutingRules.IsFavorite("0100", heroine)));

    [Fact]
    public void A_missing_row_is_an_empty_one()
    {
        var (outing, spot) = (new DatingData(null), new DatingSpotData(outing: null));
        Assert.Equal((0, "", "null"), (outing.Id, spot.Name, $"{spot}"));
        Assert.Empty(outing.RankUpScenarioIds);
        Assert.Empty(spot.Rewards);
    }

    [Theory]
    [InlineData(1, DateLoveRank.Acquaintance, eSoundTags.DATE_GREETING_LV1, eSoundTags.DATE_GREETING_LV5)]
    [InlineData(3, DateLoveRank.Acquaintance, eSoundTags.DATE_GREETING_LV1, eSoundTags.DATE_GREETING_LV5)]
    [InlineData(4, DateLoveRank.Friend, eSoundTags.DATE_GREETING_LV2, eSoundTags.DATE_GREETING_LV6)]
    [InlineData(8, DateLoveRank.GirlFriend, eSoundTags.DATE_GREETING_LV3, eSoundTags.DATE_GREETING_LV7)]
    [InlineData(11, DateLoveRank.GirlFriend, eSoundTags.DATE_GREETING_LV3, eSoundTags.DATE_GREETING_LV7)]
    public async Task She_greets_more_warmly_the_closer_she_feels(int level, DateLoveRank closeness, eSoundTags poor, eSoundTags best)
    {
        await using var player = await Session.As(account => account.Heroines.First(static heroine => heroine.HeroineId == Riese).Level = level);
        Assert.Equal(closeness, DateDataUtility.GetDateLoveRank(Riese));
        Assert.Equal((poor, best), (DateDataUtility.GreetingTag(Riese, DateResultRank.D), DateDataUtility.GreetingTag(Riese, DateResultRank.S)));
    }

    [Fact]
    public async Task A_place_knows_its_neighbours_its_stories_and_how_far_it_has_come()
    {
        await using var player = await Session.LoggedIn();
        var (market, lake) = (MasterData.GetDatingData(Market)!, MasterData.GetDatingData(Lake)!);

        Assert.Equal((null, 12), (DateDataUtility.BeforeDating(market)?.Id, DateDataUtility.NextDating(market)?.Id));
        Assert.Equal((12, null), (DateDataUtility.BeforeDating(lake)?.Id, DateDataUtility.NextDating(lake)?.Id));
        Assert.Equal([-1, 61111, 61114, -1], from level in (int[])[1, 2, 5, 6] select market.GetRankUpScenarioID(level, -1));

        var (second, third) = (DateDataUtility.GetExp(2), DateDataUtility.GetExp(3));
        Assert.Equal([0, 0.5f, 0], from exp in (int[])[second, (second + third) / 2, third] select DateDataUtility.SpotExpLevelRate(exp));
        Assert.Equal([1, 2], from exp in (int[])[second - 1, second] select new DateSpot { SpotExp = exp }.GetSpotLevel());
    }
}
