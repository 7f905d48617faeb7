/*
 * Pins down what callers of the containers and their LINQ-like helpers rely on: growth during a
 * walk, ties, empty input and unwritten values.
 */
using Nerith.Battle.Containers;

namespace Nerith.Battle.Tests;

public sealed class ContainerTests
{
    [Fact]
    public void An_array_grows_past_its_capacity_even_while_it_is_walked()
    {
        // The walk has to see what it appends: 1 adds 2, 2 adds 3, and 3 adds nothing, which ends
        // the loop.
        var numbers = new Array<int>(capacity: 2) { 1 };
        foreach (var number in numbers)
            if (number < 3)
                numbers.Add(number + 1);
        Assert.Equal([1, 2, 3], numbers);
        Assert.Throws<ArgumentOutOfRangeException>(() => numbers[3]);
    }

    [Fact]
    public void The_first_among_equals_is_the_extreme()
    {
        string[] words = ["bb", "ccc", "a", "ddd", "e"];
        Assert.Equal(("ccc", "a"), (words.SelectMax(word => word.Length), words.SelectMin(word => word.Length)));
    }

    [Fact]
    public void An_empty_list_has_a_sum_but_no_extreme()
    {
        int[] none = [];
        Assert.Equal((0, true, false), (none.SumEx(), none.AllEx(_ => false), none.AnyEx(_ => true)));
        Assert.Throws<InvalidOperationException>(() => none.MaxEx());
    }

    [Fact]
    public void A_lazy_value_may_be_null_but_not_unwritten()
    {
        // HasValue records that a write took place, so a written null can be read while an
        // unwritten value throws.
        var lazy = new Containers.Lazy<string?>();
        Assert.Throws<InvalidOperationException>(() => lazy.Value);
        lazy.Value = null;
        Assert.True(lazy is { HasValue: true, Value: null });
    }
}
