using System.Globalization;

namespace Nerith.General;

/// <summary>
/// Searches rows that stand in the order of their keys, and reads text columns that hold dates or lists of numbers.
/// </summary>
public static class MasterDataUtil
{
    /// <summary>The keys 0 and −1 never name a row.</summary>
    public static T? BinarySearch<T>(IReadOnlyList<T> array, int key, Func<T, int> selector) where T : class =>
        BinarySearchToIndex(array, key, selector)?.Row;

    public static (int Index, T Row)? BinarySearchToIndex<T>(IReadOnlyList<T> array, int key, Func<T, int> selector)
        where T : class
    {
        var index = IndexOf(array, key, selector);
        return index < 0 ? null : (index, array[index]);
    }

    /// <summary>Another name for <see cref="GameCalendar.Parse"/>.</summary>
    public static DateTime? StringToDateTime(string? str) => GameCalendar.Parse(str);

    public static int[] CommaSeparatedStringToIntArray(string? str) =>
        string.IsNullOrEmpty(str) ? [] : Array.ConvertAll(str.Split(','), static piece =>
            int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new InvalidCastException("string => intの変換に失敗しました"));

    static int IndexOf<T>(IReadOnlyList<T> array, int key, Func<T, int> selector)
    {
        if (key is 0 or -1)
            return -1;
        int low = 0, high = array.Count - 1;
        while (low <= high)
        {
            var middle = low + (high - low >> 1);
            var found = selector(array[middle]);
            if (found == key)
                return middle;
            if (found < key)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return -1;
    }
}
