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

    static int Find<T>(this IReadOnlyList<T> list, Func<T, bool> predicate)
    {
        for (var i = 0; i < list.Count; i++)
            if (predicate(list[i]))
                return i;
        return -1;
    }
}
