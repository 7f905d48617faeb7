/*
 * Computes by recursive descent over one shared position, `at`, which only moves forward. Evaluate
 * starts Sum, which takes its operands from Product, which takes its own from Factor; this nesting
 * gives * / % precedence over + and -. Factor goes back to Sum through Argument for parentheses
 * and function calls. Text that does not fit ends in a FormatException.
 */
using System.Globalization;

namespace Nerith.General;

/// <summary>
/// Computes what stands in skill texts: numbers, + - * / %, parentheses and functions of one argument. Whole, floating
/// and decimal numbers stay apart, as the functions ask for one kind each; a division always gives a floating one.
/// </summary>
ref struct Formula
{
    readonly ReadOnlySpan<char> text;
    readonly Func<string, object, object?> functions;
    int at;

    Formula(ReadOnlySpan<char> text, Func<string, object, object?> functions)
    {
        this.text = text;
        this.functions = functions;
    }

    /// <summary>An int, a double or a decimal.</summary>
    public static object Evaluate(ReadOnlySpan<char> text, Func<string, object, object?> functions)
    {
        var formula = new Formula(text, functions);
        var result = formula.Sum();
        // Text left over after a complete sum is an error: "2 3" fails at character 3.
        return formula.Next == '\0' ? result : throw formula.Unexpected();
    }

    /// <summary>
    /// Reading this moves `at` past white space, so the loops below can take the sign straight from
    /// `text[at++]`.
    /// </summary>
    char Next
    {
        get
        {
            while (at < text.Length && char.IsWhiteSpace(text[at]))
                at++;
            return at < text.Length ? text[at] : '\0';
        }
    }

    object Sum()
    {
        var left = Product();
        // Folding from the left makes 10 - 4 - 3 give 3, not 9.
        while (Next is '+' or '-')
            left = Apply(text[at++], left, Product());
        return left;
    }

    object Product()
    {
        var left = Factor();
        while (Next is '*' or '/' or '%')
            left = Apply(text[at++], left, Factor());
        return left;
    }

    object Factor()
    {
        switch (Next)
        {
            case '-':
                at++;
                // The minus binds only the next factor and is computed as 0 minus it.
                return Apply('-', 0, Factor());
            case '(':
                return Argument();
            case >= '0' and <= '9' or '.':
                var start = at;
                while (at < text.Length && (char.IsAsciiDigit(text[at]) || text[at] == '.'))
                    at++;
                var number = text[start..at];
                // Numbers with a point, or too big for an int, become doubles; "1.2.3" makes Parse
                // throw.
                return int.TryParse(number, CultureInfo.InvariantCulture, out var whole)
                    ? (object)whole
                    : double.Parse(number, CultureInfo.InvariantCulture);
            case var letter when char.IsAsciiLetter(letter):
                var first = at;
                while (at < text.Length && char.IsAsciiLetterOrDigit(text[at]))
                    at++;
                var name = text[first..at].ToString();
                return functions(name, Argument()) ?? throw new FormatException($"No function is called \"{name}\".");
            default:
                throw Unexpected();
        }
    }

    object Argument()
    {
        Skip('(');
        var value = Sum();
        Skip(')');
        return value;
    }

    void Skip(char expected)
    {
        if (Next != expected)
            throw Unexpected();
        at++;
    }

    /// <summary>
    /// A decimal on either side wins. Two ints stay int except in a division, so 7 / 2 gives 3.5
    /// and 4 / 2 a double, which a function that casts its argument to int rejects.
    /// </summary>
    static object Apply(char sign, object left, object right) => (left, right) switch
    {
        (decimal, _) or (_, decimal) => Apply(sign, Convert.ToDecimal(left), Convert.ToDecimal(right)),
        (int a, int b) when sign != '/' => sign switch { '+' => a + b, '-' => a - b, '*' => a * b, _ => a % b },
        _ => Apply(sign, Convert.ToDouble(left), Convert.ToDouble(right))
    };

    static object Apply(char sign, decimal a, decimal b) =>
        sign switch { '+' => a + b, '-' => a - b, '*' => a * b, '/' => a / b, _ => a % b };

    static object Apply(char sign, double a, double b) =>
        sign switch { '+' => a + b, '-' => a - b, '*' => a * b, '/' => a / b, _ => a % b };

    readonly FormatException Unexpected() =>
        new($"\"{text}\" cannot be computed: something is wrong at character {at + 1}.");
}
