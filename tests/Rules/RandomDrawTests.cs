/*
 * Checks weighted drawing: IndexOf maps a number to a place by running sums, and Pick draws such a
 * number from an IRandom.
 */
namespace Nerith.Rules.Tests;

public sealed class RandomDrawTests
{
    [Theory]
    [InlineData("3 0 2", "0 0 0 2 2 -1")]
    [InlineData("0 1 0", "1 -1")]
    [InlineData("3 -1 2", "0 0 0 2 -1")]    // a script's weights may be below zero
    [InlineData("0 0", "-1")]
    public void Each_place_has_as_many_numbers_as_it_weighs(string weights, string indices)
    {
        // For 3, -1, 2 the sums run 3, 2, 4, so 3 falls to the last place. One number past the
        // total is tried too, and gives -1.
        int[] all = [.. weights.Split(' ').Select(int.Parse)];
        Assert.Equal(indices,
            string.Join(' ', Enumerable.Range(0, all.Sum() + 1).Select(drawn => RandomDraws.IndexOf(drawn, all))));
    }

    [Fact]
    public void Items_without_weight_are_never_drawn()
    {
        var random = new SeededRandom(1);
        var drawn = Enumerable.Range(0, 100).Select(_ => random.Pick([0, 2, 0, 1], static weight => weight));
        Assert.Equal([1, 2], drawn.Distinct().Order());
        Assert.Throws<ArgumentException>(() => random.Pick([0, 0], static weight => weight));
    }
}
