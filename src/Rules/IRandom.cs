namespace Nerith.Rules;

/// <summary>The random numbers of the rules. The caller of a rule decides whether they can be repeated.</summary>
public interface IRandom
{
    /// <summary>
    /// A number from the least up to, not including, the limit. It takes one draw, also if there is only one choice.
    /// </summary>
    int Range(int least, int limit);

    float Range(float least, float most);
}

/// <summary>Draws from lists, also by weights.</summary>
public static class RandomDraws
{
    public static T Pick<T>(this IRandom random, IReadOnlyList<T> items) => items[random.Range(0, items.Count)];

    /// <summary>One of the items, each as often as its weight says. One draw.</summary>
    public static T Pick<T>(this IRandom random, IReadOnlyList<T> items, Func<T, int> weightOf)
    {
        var drawn = random.Range(0, items.Sum(weightOf));
        var index = IndexOf(drawn, items.Select(weightOf));
        return index >= 0
            ? items[index]
            : throw new ArgumentException("None of the items has any weight.", nameof(items));
    }

    /// <summary>
    /// The index that a drawn number stands for. Each index has as many numbers as its weight says; the
    /// first has those from 0 on. -1 for a number beyond the last.
    /// </summary>
    public static int IndexOf(int drawn, IEnumerable<int> weights)
    {
        var end = 0;
        foreach (var (index, weight) in weights.Index())
        {
            end += weight;
            if (drawn < end)
                return index;
        }
        return -1;
    }

    /// <summary>A number of the items in a random order, or all if they are fewer.</summary>
    public static List<T> Draw<T>(this IEnumerable<T> items, int count, IRandom random) =>
        [.. items.OrderBy(_ => random.Range(0, int.MaxValue)).Take(count)];
}
