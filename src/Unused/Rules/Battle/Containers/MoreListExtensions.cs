/*
 * Walks lists by index instead of through an enumerator. AnyEx rests on AllEx, and the extremes
 * rest on Extreme, which finds an item; MaxEx and MinEx then ask the selector for that item's
 * value once more. For an empty list AnyEx is false, AllEx true and SumEx 0, while the extremes
 * depend on what FirstEx does with it.
 */
namespace Nerith.Battle.Containers;

/// <summary>Further queries in the manner of <see cref="ListExtensions"/>.</summary>
public static class MoreListExtensions
{
    /// <summary>
    /// Some item fits exactly when not all of them fail; the walk stops at the first that fits.
    /// </summary>
    public static bool AnyEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate) =>
        !list.AllEx(item => !predicate(item));

    public static bool AllEx<T>(this IReadOnlyList<T> list, Func<T, bool> predicate)
    {
        for (var i = 0; i < list.Count; i++)
            if (!predicate(list[i]))
                return false;
        return true;
    }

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

    static T Extreme<T>(this IReadOnlyList<T> list, Func<T, int> selector, int direction)
    {
        var best = list.FirstEx();
        // Comparing with direction works because int.CompareTo gives exactly -1, 0 or 1. For 3, 5,
        // 5 and direction 1, the first 5 replaces the 3, and the second compares as 0 and is
        // passed over.
        for (var i = 1; i < list.Count; i++)
            if (selector(list[i]).CompareTo(selector(best)) == direction)
                best = list[i];
        return best;
    }
}
