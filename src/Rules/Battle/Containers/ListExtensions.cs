namespace Nerith.Battle.Containers;

/// <summary>
/// Queries that walk a list by index, and so make no garbage. Those that need an element throw on an empty list.
/// </summary>
public static class ListExtensions
{
    public static void ForEach<T>(this IReadOnlyList<T>? list, Action<T> action)
    {
        for (var i = 0; i < list?.Count; i++)
            action(list[i]);
    }

    public static T FirstEx<T>(this IReadOnlyList<T> list) => list.FirstEx(static _ => true);

    public static T FirstEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate)
    {
        var index = list.Find(predicate);
        return index >= 0 ? list[index] : throw new InvalidOperationException("No element fits.");
    }

    public static T? FirstOrDefaultEx<T>(this IReadOnlyList<T> list) => list.Count > 0 ? list[0] : default;

    public static T? FirstOrDefaultEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate)
    {
        var index = list.Find(predicate);
        return index >= 0 ? list[index] : default;
    }

    public static bool AnyEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate) => list.Find(predicate) >= 0;

    public static bool AllEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate) =>
        list.Find(predicate, answer: false) < 0;

    public static int SumEx(this IReadOnlyList<int> list) => list.SumEx(static value => value);

    public static int SumEx<T>(this IReadOnlyList<T> list, Func<T, int> selector)
    {
        var sum = 0;
        for (var i = 0; i < list.Count; i++)
            sum += selector(list[i]);
        return sum;
    }

    public static int MaxEx(this IReadOnlyList<int> list) => list.MaxEx(static value => value);

    public static int MaxEx<T>(this IReadOnlyList<T> list, Func<T, int> selector) => selector(list.SelectMax(selector));

    public static int MinEx(this IReadOnlyList<int> list) => list.MinEx(static value => value);

    public static int MinEx<T>(this IReadOnlyList<T> list, Func<T, int> selector) => selector(list.SelectMin(selector));

    /// <summary>The first among equals.</summary>
    public static T SelectMax<T>(this IReadOnlyList<T> list, Func<T, int> selector) =>
        list.Extreme(selector, direction: 1);

    /// <summary>The first among equals.</summary>
    public static T SelectMin<T>(this IReadOnlyList<T> list, Func<T, int> selector) =>
        list.Extreme(selector, direction: -1);

    static int Find<T>(this IReadOnlyList<T> list, Func<T, bool> predicate, bool answer = true)
    {
        for (var i = 0; i < list.Count; i++)
            if (predicate(list[i]) == answer)
                return i;
        return -1;
    }

    static T Extreme<T>(this IReadOnlyList<T> list, Func<T, int> selector, int direction)
    {
        var best = list.FirstEx();
        for (var i = 1; i < list.Count; i++)
            if (selector(list[i]).CompareTo(selector(best)) == direction)
                best = list[i];
        return best;
    }
}
