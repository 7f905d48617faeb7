using System.Numerics;
using SkiaSharp;

namespace Nerith.Makers.ItemIcons;

/// <summary>
/// A material that icons are painted with. Several colours form a gradient from the upper left to the lower right.
/// </summary>
sealed record Material(Finish Finish, SKColor[] Colours)
{
    // Light comes from the upper left; y points down and z to the viewer.
    static readonly Vector3 light = Vector3.Normalize(new(-0.50f, -0.66f, 0.56f)),
        halfway = Vector3.Normalize(light + Vector3.UnitZ);
    static readonly Vector3 night = new(0.10f, 0.07f, 0.24f), sun = new(1, 0.99f, 0.92f);

    public static Dictionary<string, Material> ReadAll(string file) =>
        TextLine.Read(file).ToDictionary(line => line.Words[0], line => line.Try(() =>
            new Material(Enum.Parse<Finish>(line.Words[1], ignoreCase: true), [.. line.Words[2..].Select(SKColor.Parse)])));

    /// <summary>The unlit colour and opacity at a point of the gradient, from 0 to 1.</summary>
    public Vector4 ColourAt(float across)
    {
        var position = Math.Clamp(across, 0, 1) * (Colours.Length - 1);
        return Vector4.Lerp(Of(Colours[(int)position]), Of(Colours[Math.Min((int)position + 1, Colours.Length - 1)]), position % 1);

        static Vector4 Of(SKColor colour) => new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha) / 255;
    }

    /// <summary>The line around a piece.</summary>
    public Vector4 Outline(float across) => new(Tone(ColourAt(across).AsVector3(), Finish == Finish.Glass ? -0.9f : -1.3f), 1);

    /// <summary>The colour of a place that faces a direction.</summary>
    public Vector4 Shade(Vector3 normal, float across)
    {
        var lit = Vector3.Dot(normal, light) - light.Z;
        var steep = 1 - normal.Z;
        var fall = 0.5f - across;
        // Light that the ground reflects falls on the lower right edge.
        var bounce = Easing.Step(0.62f, 0.95f, normal.X * 0.6f + normal.Y * 0.8f);
        var (tone, gleam) = Finish switch
        {
            Finish.Matte => (lit * 0.85f + fall * 0.45f + bounce * 0.35f, 0),
            Finish.Gloss => (lit * 0.95f + fall * 0.5f + bounce * 0.6f, 0.85f),
            // Metal mirrors bands of sky and ground.
            Finish.Metal => (lit * 1.05f + fall * 0.45f + 0.24f * MathF.Sin(lit * 5 + fall * 13) + bounce * 0.65f, 0.7f),
            // Light leaves a gem on its far side, and every facet sends it elsewhere.
            Finish.Gem => (lit * 0.95f + fall * 0.55f + bounce * 0.75f
                + Easing.Step(0, 0.2f, steep) * 0.24f * MathF.Sin(MathF.Atan2(normal.Y, normal.X) * 5) + 0.1f, 0.6f),
            _ => (0.3f + lit * 0.6f + bounce * 0.7f, 1)
        };
        var highlight = gleam * Easing.Step(0.955f, 0.985f, Vector3.Dot(normal, halfway));
        var colour = ColourAt(across);
        var opacity = Finish == Finish.Glass ? MathF.Min(1, 0.05f + steep * steep * 1.6f + highlight) : colour.W;
        return new(Vector3.Lerp(Tone(colour.AsVector3(), tone), Vector3.One, highlight), opacity);
    }

    /// <summary>
    /// Lightens a colour towards warm white (above 0), or darkens it, first in its own hue and then towards violet.
    /// </summary>
    static Vector3 Tone(Vector3 colour, float tone)
    {
        if (tone >= 0)
            return Vector3.Lerp(colour, Vector3.Lerp(Vector3.SquareRoot(colour), sun, 0.7f), MathF.Min(tone, 1));
        var deep = colour * colour * new Vector3(0.70f, 0.64f, 0.76f) + night * 0.35f;
        return tone > -0.8f ? Vector3.Lerp(colour, deep, tone / -0.8f) : Vector3.Lerp(deep, night, MathF.Min(-tone - 0.8f, 0.8f));
    }
}

/// <summary>The surface of a material.</summary>
enum Finish { Matte, Gloss, Metal, Gem, Glass }
