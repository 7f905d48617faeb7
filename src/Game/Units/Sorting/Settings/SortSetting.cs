using System.Globalization;
using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>
/// How a list is sorted and filtered. Each screen stores its own setting in the preferences, under a key format such as
/// "CharaListSettings{0}". The server does not know it.
/// </summary>
public abstract class SortSetting(string keySubKey = "SortCategory", string orderSubKey = "OrderCategory")
{
    /// <summary>The sort key as a number. Each kind of setting has an enumeration of its own for it.</summary>
    public int Key { get; set; }

    public OrderCategory orderCategory { get; set; }

    public bool IsAscending => orderCategory == OrderCategory.Ascending;

    /// <summary>The sort key as a value of that enumeration, for the log.</summary>
    protected abstract Enum NamedKey { get; }

    protected abstract IReadOnlyList<RefineList> Lists { get; }

    static Preferences Store => Preferences.Game;

    public bool IsRefined() => Lists.Any(static list => list.IsRefined);

    public void UpdateSortParam(int key)
    {
        if (key == Key)
            return;
        Key = key;
        Log.Info($"SetSortType( {NamedKey}, {true} )");
    }

    public void FlipOrder() => orderCategory = IsAscending ? OrderCategory.Descending : OrderCategory.Ascending;

    /// <summary>Copies all values of another setting of the same kind.</summary>
    public void DeepCopy(SortSetting source)
    {
        Key = source.Key;
        orderCategory = source.orderCategory;
        foreach (var (own, other) in Lists.Zip(source.Lists))
            Refill(own, [.. other]);
    }

    /// <summary>
    /// Sorts the list itself; without a key only by the tie-breaker. Descending order is the exact reverse of
    /// ascending, ties included, so that a list that the player has reversed looks the same when it is opened again.
    /// </summary>
    public List<T> Sort<T>(List<T> entries, Func<T, int>? key, Func<T, int>? tieBreaker = null)
    {
        IEnumerable<T> sorted = tieBreaker is null ? entries : entries.OrderBy(tieBreaker);
        if (key is not null)
            sorted = IsAscending ? sorted.OrderBy(key) : sorted.OrderBy(key).Reverse();
        Refill(entries, [.. sorted]);
        return entries;
    }

    public void LocalSave(string keyFormat, bool saveImmediately = true)
    {
        Store.Set(NameOf(keyFormat, keySubKey), Key);
        Store.Set(NameOf(keyFormat, orderSubKey), (int)orderCategory);
        foreach (var list in Lists)
            Store.Set(NameOf(keyFormat, list.SubKey), NumberList.Write(list));
        if (saveImmediately)
            Store.Save();
    }

    /// <summary>
    /// Reads the stored setting. Values that are not stored, and filters that are stored empty, stay as they are.
    /// </summary>
    public virtual void LocalLoad(string keyFormat)
    {
        Key = Store.GetInt(NameOf(keyFormat, keySubKey), Key);
        orderCategory = (OrderCategory)Store.GetInt(NameOf(keyFormat, orderSubKey), (int)orderCategory);
        foreach (var list in Lists)
            if (Store.GetString(NameOf(keyFormat, list.SubKey)) is { Length: > 0 } text)
                Refill(list, [.. NumberList.Read(text)]);
    }

    /// <summary>Only tests call this.</summary>
    public void DeleteLocalSave(string keyFormat, bool saveImmediately = true)
    {
        foreach (var subKey in Lists.Select(static list => list.SubKey).Append(keySubKey).Append(orderSubKey))
            Store.Delete(NameOf(keyFormat, subKey));
        if (saveImmediately)
            Store.Save();
    }

    static string NameOf(string keyFormat, string subKey) => string.Format(CultureInfo.InvariantCulture, keyFormat, subKey);

    static void Refill<T>(List<T> list, T[] entries)
    {
        list.Clear();
        list.AddRange(entries);
    }
}
