using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Nerith.Engine;

/// <summary>Room kept free along the four edges of a rectangle.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom) : IParsable<Insets>
{
    public Insets(float all) : this(all, all, all, all) { }

    /// <summary>The sum of both insets along an axis.</summary>
    public float this[int axis] => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>The inset before the content: on the left or at the top.</summary>
    public float Before(int axis) => axis == 0 ? Left : Top;

    /// <summary>
    /// Reads "8" for all edges, "16 8" for the sides and for top and bottom, or left, top, right and bottom.
    /// </summary>
    public static Insets Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var insets)
            ? insets
            : throw new FormatException($"\"{text}\" is not one, two or four widths of edges such as \"16 8\".");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Insets insets)
    {
        insets = default;
        var parts = text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        Span<float> widths = stackalloc float[4];
        if (parts.Length is not (1 or 2 or 4))
            return false;
        for (var i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], CultureInfo.InvariantCulture, out widths[i]))
                return false;
        insets = parts.Length switch
        {
            1 => new(widths[0]),
            2 => new(widths[0], widths[1], widths[0], widths[1]),
            _ => new(widths[0], widths[1], widths[2], widths[3])
        };
        return true;
    }
}
