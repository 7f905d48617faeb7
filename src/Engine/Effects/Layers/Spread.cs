/*
 * Reads one number or two, in the invariant culture whatever provider is given, and blends between
 * them by luck. The ends may stand in either order, so the upper bound comes from Most and not
 * from To.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Nerith.Engine;

/// <summary>A range from which each particle picks a number, such as "0.5..2", or one number for all.</summary>
public readonly record struct Spread(float From, float To) : IParsable<Spread>
{
    public static implicit operator Spread(float always) => new(always, always);

    public float Most => MathF.Max(From, To);

    public float At(float luck) => float.Lerp(From, To, luck);

    public static Spread Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var spread)
            ? spread
            : throw AuthoredText.Wrong(text, "a number, or two such as 0.5..2");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Spread spread)
    {
        var ends = (text ?? "").Split("..", 2);
        // A lone number is both first and last piece, so From equals To. The single & runs both
        // reads, which assigns both ends even if the first fails.
        var isRead = float.TryParse(ends[0], CultureInfo.InvariantCulture, out var from)
            & float.TryParse(ends[^1], CultureInfo.InvariantCulture, out var to);
        spread = new Spread(from, to);
        return isRead;
    }
}
