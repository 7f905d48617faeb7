using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// The toggles of one group that are switched on, in the order in which they were. An empty list restricts nothing.
/// </summary>
/// <param name="marksEmpty">Whether <see cref="All"/> takes the place of the last toggle that is switched off.</param>
public sealed class RefineList(string subKey, bool marksEmpty = true) : List<int>
{
    /// <summary>The entry that lets everything through.</summary>
    public const int All = -1;

    public string SubKey => subKey;

    public int RefineCount => this.Count(static entry => entry != All);

    public bool IsRefined => RefineCount > 0;

    public bool Allows(int value) => Count == 0 || Contains(All) || Contains(value);

    public bool AllowsAny(IEnumerable<int> values) => Allows(All) || values.Any(Contains);

    /// <summary>For a list of conditions: whether all are met that stand before the first <see cref="All"/>.</summary>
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

/// <summary>Lists of numbers as the preferences keep them: "0,3".</summary>
public static class NumberList
{
    public static string Write(IEnumerable<int> numbers) =>
        string.Join(',', numbers.Select(static number => number.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Parts that are not a number are skipped.</summary>
    public static IEnumerable<int> Read(string text) => text.Split(',').Select(Parse).OfType<int>();

    public static int? Parse(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
