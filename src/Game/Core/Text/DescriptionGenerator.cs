using System.Globalization;
using System.Text.RegularExpressions;

namespace Nerith.General;

/// <summary>
/// Fills descriptions with numbers: "&lt;% p(value_1_2) %&gt;" stands for the second value of the first effect, as a
/// percentage.
/// </summary>
public static partial class DescriptionGenerator
{
    /// <summary>
    /// Replaces every formula by its result. One that cannot be computed stays as it is written, so that a mistake in
    /// one text costs the player neither the rest of the text nor the screen.
    /// </summary>
    public static string? Evaluate(string? text, Func<string, object, object?>? functions, int[,] values)
    {
        if (string.IsNullOrEmpty(text))
            return text;
        return Block().Replace(text, block =>
        {
            try
            {
                var expression = Value().Replace(block.Groups[1].Value, name =>
                    values[Digit(name, 1) - 1, Digit(name, 2) - 1].ToString(CultureInfo.InvariantCulture));
                var result = Formula.Evaluate(expression, functions ?? (static (_, _) => null));
                return Math.Round(Convert.ToDecimal(result), 1, MidpointRounding.ToEven)
                    .ToString("0.#", CultureInfo.InvariantCulture);
            }
            catch (Exception error)
                when (error is FormatException or IndexOutOfRangeException or ArithmeticException or InvalidCastException)
            {
                Log.Error($"The formula {block.Value} in \"{text}\": {error.Message}");
                return block.Value;
            }
        });
    }

    /// <summary>Converts thousandths to a percentage.</summary>
    public static decimal p(decimal x) => x / 1000 * 100;

    /// <summary>What is left of the whole after so many thousandths, as a percentage.</summary>
    public static decimal q(decimal x) => Math.Abs((1000 - x) / 1000 * 100);

    static int Digit(Match name, int group) => name.Groups[group].ValueSpan[0] - '0';

    [GeneratedRegex("<%([^>]*)%>")]
    private static partial Regex Block();

    [GeneratedRegex("value_([1-9])_([1-9])")]
    private static partial Regex Value();
}

/// <summary>Descriptions of skills, whose formulas may use p, q and int.</summary>
public static class SkillDescriptionGenerator
{
    public static string? Evaluate(string? text, int[,] values) => DescriptionGenerator.Evaluate(text, Call, values);

    static object? Call(string name, object argument) => name switch
    {
        "p" => DescriptionGenerator.p((int)argument),
        "q" => DescriptionGenerator.q((int)argument),
        "int" => (object)(int)(double)argument,
        _ => null
    };
}
