using System.Globalization;

namespace Nerith.Engine;

/// <summary>Red, green, blue and opacity from 0 to 1, as a screen shows them (sRGB, not premultiplied).</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color Lerp(Color from, Color to, float share) =>
        new(float.Lerp(from.R, to.R, share), float.Lerp(from.G, to.G, share),
            float.Lerp(from.B, to.B, share), float.Lerp(from.A, to.A, share));

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Reads "#RGB", "#RRGGBB", "#RRGGBBAA" or the name of one of the theme's colours.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length > 0 && text[0] != '#')
            return Theme.Current.TryColor(text.ToString(), out color);
        if (text.Length is not (4 or 7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        color = text.Length switch
        {
            4 => Bytes((bits >> 8 & 15) * 17, (bits >> 4 & 15) * 17, (bits & 15) * 17, 255),
            7 => Bytes(bits >> 16 & 255, bits >> 8 & 255, bits & 255, 255),
            _ => Bytes(bits >> 24, bits >> 16 & 255, bits >> 8 & 255, bits & 255)
        };
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color)
            ? color
            : throw new FormatException($"\"{text}\" is not a colour such as #129AA2 or vale.");

    static Color Bytes(uint r, uint g, uint b, uint a) => new(r / 255f, g / 255f, b / 255f, a / 255f);
}
