/*
 * Binds a function's name and its argument terms to one Term, which Formula.Simple calls for while
 * parsing. An unknown name or a wrong number of arguments thus fails before any row is computed,
 * while the arguments themselves run only with a scope. Lists are texts split into words, and
 * positions in them count from 1.
 */
using static Nerith.Makers.MasterData.Text.Values;

namespace Nerith.Makers.MasterData.Text;

/// <summary>The functions that formulas can call; content/MasterData/README.md tells what each is for.</summary>
static class Functions
{
    /// <summary>
    /// "if" runs only the branch it chooses, so the other may hold a formula that would fail.
    /// "round" goes to the nearest multiple of the step, and halves to the even one: round(37, 5)
    /// is 35 and round(25, 10) is 20. "place" gives 0 for a word that isn't in the list, and "word"
    /// gives an empty text outside it.
    /// </summary>
    public static Term Call(string name, Term[] arguments) => (name, arguments) switch
    {
        ("if", [var test, var then, var otherwise]) => scope => IsTrue(test(scope)) ? then(scope) : otherwise(scope),
        ("min", _) => scope => arguments.Min(argument => Number(argument(scope))),
        ("max", _) => scope => arguments.Max(argument => Number(argument(scope))),
        ("floor", [var number]) => scope => Math.Floor(Number(number(scope))),
        ("round", [var number, var step]) => scope => Math.Round(Number(number(scope)) / Number(step(scope))) * Number(step(scope)),
        ("pad", [var number, var digits]) => scope => Values.Text(number(scope)).PadLeft(Whole(digits, scope), '0'),
        ("join", _) => scope => string.Concat(arguments.Select(argument => Values.Text(argument(scope)))),
        ("replace", [var text, var old, var with]) => scope =>
            Values.Text(text(scope)).Replace(Values.Text(old(scope)), Values.Text(with(scope)), StringComparison.Ordinal),
        ("count", [var list]) => scope => (double)List(list, scope).Length,
        ("word", [var list, var index]) => scope => List(list, scope).ElementAtOrDefault(Whole(index, scope) - 1) ?? "",
        ("place", [var list, var word]) => scope => 1d + Array.IndexOf(List(list, scope), Values.Text(word(scope))),
        ("cycle", [var list, var index]) => scope => Cycle(List(list, scope), Whole(index, scope)),
        ("repeat", [var word, var times]) => scope => string.Join(' ', Enumerable.Repeat(Values.Text(word(scope)), Whole(times, scope))),
        ("where", [var rows, var column, var value]) => scope =>
            Where(Rows(rows(scope)), Values.Text(column(scope)), Values.Text(value(scope))),
        _ => throw new FormatException($"there is no function \"{name}\" of {arguments.Length} values")
    };

    /// <summary>
    /// The cast drops the fraction: 2.9 becomes 2.
    /// </summary>
    static int Whole(Term term, Scope scope) => (int)Number(term(scope));

    static string[] List(Term term, Scope scope) => Values.Text(term(scope)).Words();

    /// <summary>
    /// Index 5 in a list of three words gives (5 - 1) % 3 = 1, the second word.
    /// </summary>
    static string Cycle(string[] words, int index) =>
        words.Length > 0 && index > 0
            ? words[(index - 1) % words.Length] : throw new FormatException($"the list has no word {index}");

    /// <summary>
    /// A row that doesn't fill the column counts as empty there, so an empty value selects such
    /// rows.
    /// </summary>
    static Row[] Where(Row[] rows, string column, string value) => [.. rows.Where(row => row[column] == value)];
}
