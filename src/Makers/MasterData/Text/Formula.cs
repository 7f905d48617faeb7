/*
 * Turns the text of a formula into a Term, a delegate that can be run in many scopes. Value parses
 * a text once and keeps the Term; Fill does this for each pair of braces in a cell. The parser
 * descends from Whole through Operation, one level for each rank of operators, to Path and Simple,
 * and all of them consume the same queue of tokens from the front. Names are looked up only when
 * the Term runs, so a parsed formula holds nothing of a particular row.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.RegularExpressions;
using static Nerith.Makers.MasterData.Text.Values;

namespace Nerith.Makers.MasterData.Text;

/// <summary>
/// Parses the formulas that stand between braces in a cell. Faults are thrown as <see cref="FormatException"/>.
/// </summary>
sealed partial class Formula
{
    // From the operators that bind most loosely to those that bind most tightly.
    static readonly string[][] operators = [["or"], ["and"], ["==", "!=", "<", "<=", ">", ">="], ["+", "-"],
        ["*", "/", "%"], ["^"]];
    static readonly ConcurrentDictionary<string, Term> known = [];

    readonly Queue<string> tokens;

    Formula(string text) => tokens = new(Token().Matches(text).Select(match => match.Value));

    /// <summary>
    /// The cache is keyed by the formula's text alone, which works because the scope is passed in
    /// afterwards. A text that fails to parse is not kept and fails again the next time.
    /// </summary>
    public static object Value(string formula, Scope scope) => known.GetOrAdd(formula, text => new Formula(text).Whole())(scope);

    /// <summary>A text with the value of each formula in its place.</summary>
    public static string Fill(string text, Scope scope)
    {
        // With n = 2, "Sword {n + 1}" becomes "Sword 3". The check below sees the filled text, so
        // a brace that a formula produces is refused too.
        var filled = Braces().Replace(text, match => Values.Text(Value(match.Groups[1].Value, scope))).Trim();
        return filled.AsSpan().ContainsAny('{', '}') ? throw new FormatException("a brace has no partner") : filled;
    }

    Term Whole()
    {
        var term = Operation();
        return tokens.TryPeek(out var rest) ? throw new FormatException($"the formula cannot go on with \"{rest}\"") : term;
    }

    Term Operation(int level = 0)
    {
        // Below the last rank stands the minus sign of a single value, read as 0 minus it. It
        // therefore binds more tightly than "^": -2^2 is 4.
        if (level == operators.Length)
            return Accept("-") ? Combine("-", _ => 0d, Path()) : Path();
        var term = Operation(level + 1);
        // The loop groups from the left: 10-4-3 is 3, and 2^3^2 is 64.
        while (tokens.TryPeek(out var next) && operators[level].Contains(next))
            term = Combine(tokens.Dequeue(), term, Operation(level + 1));
        return term;
    }

    /// <summary>Something followed by any number of ".column".</summary>
    Term Path()
    {
        var term = Simple();
        while (Accept("."))
        {
            var rows = term;
            var column = Next();
            // The result is text, with one value for each row and spaces between them.
            term = scope => string.Join(' ', Rows(rows(scope)).Select(row =>
                row.Knows(column) ? row[column] : throw new FormatException($"those rows have no column \"{column}\"")));
        }
        return term;
    }

    Term Simple()
    {
        var token = Next();
        if (token == "(")
            return Until(")").Single();
        if (token is ['\'', .. var text, '\''])
            return _ => text;
        // Numbers are tried before names, so a column or table whose name reads as a number cannot
        // be reached by it.
        if (double.TryParse(token, CultureInfo.InvariantCulture, out var number))
            return _ => number;
        if (Accept("("))
            return Functions.Call(token, Until(")"));
        if (!Accept("["))
            return scope => scope[token];
        // The key may hold several words, each of which picks one row, so the value is an array
        // even for a single key.
        var keys = Until("]").Single();
        return scope => Values.Text(keys(scope)).Words().Select(key => scope.Book.Row(token, key)).ToArray();
    }

    Term[] Until(string end)
    {
        var terms = new List<Term> { Operation() };
        while (Accept(","))
            terms.Add(Operation());
        return Accept(end) ? [.. terms] : throw new FormatException($"\"{end}\" is missing");
    }

    static Term Combine(string sign, Term left, Term right)
    {
        // "or" and "and" leave the right side uncomputed when the left decides. "==" and "!="
        // compare texts, in which numbers are rounded: 1.4 == 1 holds, and so does 1.4 > 1, which
        // compares the numbers themselves.
        return sign switch
        {
            "or" => Test(scope => IsTrue(left(scope)) || IsTrue(right(scope))),
            "and" => Test(scope => IsTrue(left(scope)) && IsTrue(right(scope))),
            "==" => Test(scope => Values.Text(left(scope)) == Values.Text(right(scope))),
            "!=" => Test(scope => Values.Text(left(scope)) != Values.Text(right(scope))),
            _ => scope => Calculate(sign, Number(left(scope)), Number(right(scope)))
        };

        static Term Test(Func<Scope, bool> holds) => scope => holds(scope) ? 1d : 0d;
    }

    /// <summary>
    /// The last arm stands for "&gt;=", so an operator added to the table needs its own arm here or
    /// in Combine.
    /// </summary>
    static double Calculate(string sign, double a, double b) => sign switch
    {
        "/" or "%" when b == 0 => throw new FormatException("it divides by zero"),
        "+" => a + b,
        "-" => a - b,
        "*" => a * b,
        "/" => a / b,
        "%" => a % b,
        "^" => Math.Pow(a, b),
        "<" => a < b ? 1 : 0,
        "<=" => a <= b ? 1 : 0,
        ">" => a > b ? 1 : 0,
        _ => a >= b ? 1 : 0
    };

    string Next() => tokens.TryDequeue(out var token) ? token : throw new FormatException("the formula ends too early");

    bool Accept(string token) => tokens.TryPeek(out var next) && next == token && tokens.TryDequeue(out _);

    /// <summary>
    /// Order matters: decimals come before words so that 1.5 stays whole, and pairs such as "&lt;="
    /// before single characters. The final \S keeps any other character as a token, so that it
    /// isn't silently skipped.
    /// </summary>
    [GeneratedRegex(@"'[^']*'|\d+\.\d+|\w+|[=!<>]=|\S")]
    private static partial Regex Token();

    [GeneratedRegex(@"\{([^{}]*)\}")]
    private static partial Regex Braces();
}

/// <summary>A parsed formula, which computes its value in a scope.</summary>
delegate object Term(Scope scope);
