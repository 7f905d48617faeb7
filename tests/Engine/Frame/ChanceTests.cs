namespace Nerith.Engine.Tests;

public sealed class ChanceTests
{
    static int[] Draws(Chance chance, int count = 50) => [.. Enumerable.Range(0, count).Select(_ => chance.Range(-3, 4))];

    [Fact]
    public void A_seed_or_a_saved_state_gives_the_same_draws_again()
    {
        Assert.Equal(Draws(new Chance(7)), Draws(new Chance(7)));
        Assert.NotEqual(Draws(new Chance(7)), Draws(new Chance(8)));

        var chance = new Chance(7);
        Draws(chance);
        var saved = chance.State;
        var next = Draws(chance);
        chance.Seed(1);
        chance.State = saved;
        Assert.Equal(next, Draws(chance));
    }

    [Fact]
    public void A_range_gives_all_its_numbers_alike_and_never_its_limit()
    {
        var counts = Draws(new Chance(1), 7000).CountBy(number => number).OrderBy(count => count.Key).ToList();
        Assert.Equal([-3, -2, -1, 0, 1, 2, 3], counts.Select(count => count.Key));
        Assert.All(counts, count => Assert.InRange(count.Value, 900, 1100));
    }

    [Fact]
    public void A_draw_without_a_choice_moves_the_sequence_on_like_any_other()
    {
        var one = new Chance(3);
        var other = new Chance(3);
        Assert.Equal(5, one.Range(5, 5));
        other.Range(int.MinValue, int.MaxValue);
        Assert.Equal(other.State, one.State);
    }
}
