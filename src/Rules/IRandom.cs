namespace Nerith.Rules;

/// <summary>Where a rule gets its luck from. Whoever calls the rule decides whether that can be repeated.</summary>
public interface IRandom
{
    /// <summary>From the least up to, not including, the limit. One draw, also when there is only one choice.</summary>
    int Range(int least, int limit);

    float Range(float least, float most);
}

public static class RandomDraws
{
    public static T Pick<T>(this IRandom random, IReadOnlyList<T> items) => items[random.Range(0, items.Count)];

    /// <summary>So many of the items, or all if they are fewer, in an order of chance.</summary>
    public static List<T> Draw<T>(this IEnumerable<T> items, int count, IRandom random) =>
        [.. items.OrderBy(_ => random.Range(0, int.MaxValue)).Take(count)];
}
