/*
 * Checks MaterialChoice, which picks the materials to spend on growth. The helper Choice builds
 * one from a gap in experience and a small stock; tests then set amounts by hand or call
 * AutoSelect, and read back the amounts, the experience, the price and the surplus. Stacks are
 * sorted on creation, so their order can differ from that of the stock.
 */
namespace Nerith.Rules.Tests.Growth;

public sealed class MaterialChoiceTests
{
    const int Water = 2;

    /// <summary>
    /// Three of 333 make 999, and half as much again is 1498.5, cut to 1498; cutting each piece
    /// first would give 1497. The price follows the 999 without the bonus: one per point for a
    /// card, ten for an ability or a weapon.
    /// </summary>
    [Theory]
    [InlineData(GrowType.Card, 1212, 333, 3, 1498, 999)]   // the bonus is free, and is cut once for all three
    [InlineData(GrowType.Card, 1211, 333, 3, 999, 999)]
    [InlineData(GrowType.Card, 1210, 333, 3, 999, 999)]
    [InlineData(GrowType.Ability, 1220, 50, 2, 100, 1000)]
    [InlineData(GrowType.Weapon, 1230, 20, 5, 100, 1000)]
    public void A_material_has_its_worth_and_its_price(GrowType type, int itemType, int value, int count, int exp, int money)
    {
        var choice = Choice(type, gap: 5000, (itemType, value, count));
        choice.Set(choice.Stacks[0], count);
        Assert.Equal((exp, money), (choice.Exp, choice.Money));
    }

    [Fact]
    public void Materials_that_are_held_come_first_then_the_effective_then_the_large()
    {
        // The 1220 item is no card material and drops out. The 100 precedes the 300 because type
        // 1212 earns the bonus with Water; the 900 comes last, as none is held.
        var choice = Choice(GrowType.Card, 1000, (1210, 50, 1), (1212, 900, 0), (1220, 10, 9), (1210, 300, 1),
            (1212, 100, 1));
        Assert.Equal([100, 300, 50, 900], choice.Stacks.Select(static stack => stack.Item.EffectValue));
    }

    /// <summary>
    /// With the bonus a piece gives 375, so three reach 1,000; without it four are needed. Set cuts
    /// the 10 asked for to that number or to the stock, whichever is lower.
    /// </summary>
    [Theory]
    [InlineData(1212, 1000, 5, 3)]
    [InlineData(1210, 1000, 5, 4)]
    [InlineData(1210, 1000, 2, 2)]
    [InlineData(1210, 0, 5, 0)]
    public void No_more_is_chosen_than_is_held_or_fills_the_gap(int itemType, int gap, int held, int most)
    {
        var choice = Choice(GrowType.Card, gap, (itemType, 250, held));
        choice.Set(choice.Stacks[0], 10);
        Assert.Equal((most, false), (choice.Stacks[0].Amount, choice.CanAdd(choice.Stacks[0])));
    }

    [Theory]
    [InlineData(450, 10000, 0, 0, 3, 3)]
    [InlineData(450, 320, 0, 0, 3, 0)]
    [InlineData(450, 260, 0, 0, 2, 1)]     // what is left of the gold goes to the smaller one
    [InlineData(300, 10000, 0, 0, 3, 0)]   // an exact fit takes nothing on top
    [InlineData(450, 10000, 0, 5, 2, 5)]   // the player's own choice stays
    [InlineData(900, 260, 3, 4, 2, 1)]     // and is trimmed if the gold does not suffice
    [InlineData(450, 49, 0, 0, 0, 0)]
    public void The_automatic_choice_fills_the_gap_within_the_gold(int gap, int gold, int large, int small, int largeAfter,
        int smallAfter)
    {
        var choice = Choice(GrowType.Character, gap, (1200, 100, 3), (1200, 50, 10));
        choice.Set(choice.Stacks[0], large);
        choice.Set(choice.Stacks[1], small);
        // AutoSelect returns whether anything is chosen in the end: 49 gold can't pay for the
        // smallest piece, at 50, so it gives false.
        Assert.Equal(largeAfter + smallAfter > 0, choice.AutoSelect(gold));
        Assert.Equal([largeAfter, smallAfter], choice.Stacks.Select(static stack => stack.Amount));
    }

    /// <summary>Stacks of 3,750, 1,000 and 100.</summary>
    [Theory]
    [InlineData(265, 5, 1, 9, 0, 0, 3)]      // smaller ones fill a gap without the large
    [InlineData(265, 5, 1, 2, 0, 1, 0)]      // where they don't suffice, one takes the place of them all
    [InlineData(265, 5, 0, 2, 1, 0, 0)]      // the large one only where there is no other
    [InlineData(8800, 5, 3, 9, 2, 1, 3)]     // the large ones first
    [InlineData(8800, 5, 3, 2, 2, 2, 0)]
    public void The_automatic_choice_loses_as_little_as_it_can(int gap, int large, int middle, int small, int largeAfter,
        int middleAfter, int smallAfter)
    {
        var choice = Choice(GrowType.Character, gap, (1200, 3750, large), (1200, 1000, middle), (1200, 100, small));
        choice.AutoSelect(gold: 100000);
        // Looked up by id, because a stack of which none is held moves to the end of Stacks.
        int AmountOf(int id) => choice.Stacks.First(stack => stack.Item.Id == id).Amount;
        Assert.Equal((largeAfter, middleAfter, smallAfter), (AmountOf(0), AmountOf(1), AmountOf(2)));
        Assert.Equal(choice.Exp - gap, choice.Surplus);
    }

    [Fact]
    public void Of_two_small_materials_the_better_fit_fills_the_rest()
    {
        // The pieces give 3,750, 150 and 100. One of each small kind leaves 15 open and a third
        // piece would make 350, so 300 has to come from a single kind.
        var choice = Choice(GrowType.Card, gap: 265, (1212, 2500, 9), (1212, 100, 9), (1210, 100, 9));
        choice.AutoSelect(gold: 100000);
        Assert.Equal((300, 35), (choice.Exp, choice.Surplus));
    }

    static MaterialChoice Choice(GrowType type, int gap, params (int Type, int Value, int Held)[] stock)
    {
        // The one row puts level 2 at gap points. Starting from level 1 with 0 and a maximum of 2,
        // the room left is exactly the gap.
        var curve = SmallWorld.Of([new MGrowthExp { Id = 1, Type = (int)eExpType.Card, Level = 2, Exp = gap }])
            .Curve(eExpType.Card);
        return new(new(type, curve, Level: 1, Exp: 0, MaxLevel: 2, Water),
            stock.Select(static (row, index) => new MItem { Id = index, Type = row.Type, EffectValue = row.Value }),
            item => stock[item.Id].Held);
    }
}
