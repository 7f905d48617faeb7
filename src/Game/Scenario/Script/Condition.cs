/*
 * Decides a comparison in a script in three steps: empty values first, then numbers, then texts.
 * OrderOfNumbers and Holds return null for what they can't handle, and Compare answers that with
 * the next step or an exception.
 */
using System.Globalization;

namespace Nerith.ADV;

/// <summary>Compares values in scripts: as numbers if both sides are numbers, otherwise as texts.</summary>
static class Condition
{
    /// <summary>
    /// Compares two values. "C" means that the left text contains the right one. Empty values only allow == and !=.
    /// </summary>
    public static bool Compare(string left, string comparison, string right)
    {
        if (left.Length == 0 || right.Length == 0)
            return comparison switch
            {
                "==" => left == right,
                "!=" => left != right,
                _ => throw Invalid($"{left} {comparison} {right}")
            };
        // Numbers have no "C": "12" C "1" throws here instead of searching the text.
        if (OrderOfNumbers(left, right) is { } order)
            return Holds(order, comparison) ?? throw Invalid($"{left} {comparison} {right}");
        // Equality is exact, character by character, while the order follows the invariant
        // culture, whatever the machine's language.
        return comparison switch
        {
            "==" => left == right,
            "!=" => left != right,
            "C" => left.Contains(right),
            _ => Holds(string.Compare(left, right, StringComparison.InvariantCulture), comparison)
                ?? throw Invalid(comparison)
        };
    }

    static int? OrderOfNumbers(string left, string right)
    {
        var culture = CultureInfo.InvariantCulture;
        // Floats are tried only if either side has a point, so "1.0" equals "1". Whole numbers
        // stay exact: 16777217 and 16777216 would be the same float.
        if ((left + right).Contains('.') && float.TryParse(left, culture, out var a)
            && float.TryParse(right, culture, out var b))
            return a.CompareTo(b);
        return Utility.TryParse(left, out var m) && Utility.TryParse(right, out var n) ? m.CompareTo(n) : null;
    }

    static bool? Holds(int order, string comparison) => comparison switch
    {
        "==" => order == 0,
        "!=" => order != 0,
        "<" => order < 0,
        "<=" => order <= 0,
        ">" => order > 0,
        ">=" => order >= 0,
        _ => null
    };

    static InvalidOperationException Invalid(string comparison) => new($"invalid operator : {comparison}");
}
