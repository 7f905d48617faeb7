using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Nerith.Engine;

/// <summary>A condition on one parameter: "Run", "!Down", "Speed > 0.5", "Kind = 3".</summary>
public readonly record struct AnimatorCondition(string Parameter, string Test, float Value) : IParsable<AnimatorCondition>
{
    static readonly string[] tests = ["!=", ">=", "<=", ">", "<", "="];

    public bool Holds(float now) => Test switch
    {
        ">" => now > Value,
        "<" => now < Value,
        ">=" => now >= Value,
        "<=" => now <= Value,
        "!=" => now != Value,
        _ => now == Value
    };

    public static AnimatorCondition Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var condition) ? condition
        : throw new FormatException($"\"{text}\" is not a condition such as Run, !Down or Speed > 0.5");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
        out AnimatorCondition condition)
    {
        text = text?.Trim() ?? "";
        var test = Array.Find(tests, text.Contains);
        var words = test is null ? [text.TrimStart('!')] : text.Split(test, 2, StringSplitOptions.TrimEntries);
        var value = test is null && !text.StartsWith('!') ? 1f : 0f;
        condition = new(words[0], test ?? "=", value);
        if (test is null)
            return words[0].Length > 0 && !words[0].Contains(' ');
        var isNumber = float.TryParse(words[1], NumberStyles.Float, CultureInfo.InvariantCulture, out value);
        condition = condition with { Value = value };
        return isNumber && words[0].Length > 0;
    }
}
