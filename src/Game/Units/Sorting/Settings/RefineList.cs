using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// One filter of a setting: the values of the toggles that are on, in the order in which they were switched on. An
/// empty list lets everything through.
/// </summary>
/// <param name="marksEmpty">Whether the list gets the entry <see cref="All"/> when its last toggle is switched
/// off.</param>
public sealed class RefineList(string subKey, bool marksEmpty = true) : List<int>
{
    /// <summary>The entry that lets everything through.</summary>
    public const int All = -1;

    public string SubKey => subKey;

    public int RefineCount => this.Count(static entry => entry != All);

    public bool IsRefined => RefineCount > 0;

    public bool Allows(int value) => Count == 0 || Contains(All) || Contains(value);

    public bool AllowsAny(IEnumerable<int> values) => Allows(All) || values.Any(Contains);

    /// <summary>For a list of conditions: whether all of them up to the first <see cref="All"/> are met.</summary>
    public bool IsMet(Func<int, bool> condition) => this.TakeWhile(static entry => entry != All).All(condition);

    public void Toggle(int value, bool isOn)
    {
        if (isOn && !Contains(value))
        {
            Remove(All);
            Add(value);
        }
        else if (!isOn && Remove(value) && Count == 0 && marksEmpty)
            Add(All);
    }
}

/// <summary>Reads and writes lists of numbers as the preferences store them, such as "0,3".</summary>
public static class NumberList
{
    public static string Write(IEnumerable<int> numbers) =>
        string.Join(',', numbers.Select(static number => number.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Parts that are not a number are skipped.</summary>
    public static IEnumerable<int> Read(string text) => text.Split(',').Select(Parse).OfType<int>();

    public static int? Parse(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
