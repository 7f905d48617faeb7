using Nerith.Gacha;
using static Nerith.Gacha.GachaProduction;
using static Nerith.Gacha.GachaProduction.ProductionFragmentType;

namespace Nerith.Game.Tests.Gacha;

public sealed class DrawLotteryTests
{
    [Theory]
    [InlineData(1, 99, 99, ColorWW, ColorWW, "Rankup0_0")]
    [InlineData(2, 84, 85, ColorGG, ColorWG, "Rankup0_1")]
    [InlineData(2, 85, 99, ColorWG, ColorWW, "Rankup1")]
    [InlineData(4, 69, 70, ColorRR, ColorGR, "Rankup0_2")]
    [InlineData(3, 70, 85, ColorGR, ColorWG, "Rankup2")]
    [InlineData(3, 85, 0, ColorWR, ColorWW, "Rankup3")]
    public void A_shard_ends_in_the_color_with_which_its_reveal_begins(
        int rarity, int first, int second, ProductionFragmentType own, ProductionFragmentType together, string piece)
    {
        var card = new CardData(GachaItemType.Card, 1, GetProductionType(rarity), Rolls(first, second));

        Assert.Equal((own, together), (card.ProductionFragmentIndividualType, card.ProductionFragmentReviveType));
        Assert.EndsWith($"/Gacha_Card_{piece}.prefab", card.GetRankupPath());
    }

    [Fact]
    public void A_draw_that_is_cleared_has_no_shard_left_to_crack()
    {
        var draw = Audience.Draw(new CardData(GachaItemType.Card, 1, ProductionType.Gold, Rolls(0, 99)));
        Assert.True(draw.ReviveDirect);
        draw.CardClear();
        Assert.False(draw.ReviveDirect);
    }

    /// <param name="expected">Loading, gate, warp, wink, the facet's colour, duo, flash.</param>
    [Theory]
    [InlineData(1, new[] { 89, 5, 11, 65 }, "0 False False False 0 False 0")]
    [InlineData(2, new[] { 89, 4, 5, 64 }, "0 False True False 2 True 1")]
    [InlineData(2, new[] { 90, 4, 0, 6, 99 }, "1 True True False 1 False 1")]   // no wink without a rainbow
    [InlineData(3, new[] { 20, 80, 80, 99 }, "0 False False False 1 False 2")]
    [InlineData(3, new[] { 60, 79, 39, 99, 99 }, "1 True True True 3 False 2")]
    [InlineData(3, new[] { 61, 99, 99, 99 }, "3 True True True 3 False 2")]
    public void Teasers_follow_their_rolls(int rarity, int[] rolls, string expected)
    {
        var draw = Audience.Draw(
            new CardData(GachaItemType.Card, 1, GetProductionType(rarity), Rolls(0, 0)) { IsPickUp = true });

        draw.CreateProb(Rolls(rolls));

        Assert.Equal(expected, string.Join(' ', draw.LoadingDirect, draw.GateMotionDirect, draw.WarpEffectDirect,
            draw.WinkDirect, draw.CommonEffectDirect, draw.DuoDirect, draw.CommonPrayerEffectDirect));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void The_rainbow_gem_gives_away_the_first_rainbow_prize_only(int prizes, bool revives)
    {
        var draw = Audience.Draw(
            [.. Enumerable.Range(1, prizes)
                .Select(id => new CardData(GachaItemType.Card, id, ProductionType.Rainbow, Rolls(0, 99)))]);

        draw.CreateProb(static () => 99);

        Assert.Equal(ColorRR, draw.Units[0].ProductionFragmentReviveType);
        Assert.Equal(revives, draw.ReviveDirect);
    }

    static Func<int> Rolls(params int[] rolls) => new Queue<int>(rolls).Dequeue;
}
