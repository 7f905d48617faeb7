using System.Numerics;
using SkiaSharp;

namespace Nerith.Makers.Stages;

/// <summary>A paint of a stage: colours from foot to top, and the surface's shader with its values.</summary>
sealed class Paint
{
    static readonly string[] valuesOfLooks = ["tile", "stretch", "polish", "litter", "sway"];

    readonly Vector3[] colours;
    readonly string? near;

    public Paint(Line line)
    {
        colours = [.. line.Words.Skip(2).Select(word => SKColor.TryParse(word, out var colour)
            ? new Vector3(colour.Red, colour.Green, colour.Blue) / 255
            : throw line.Fault($"\"{word}\" is not a colour"))];
        if (colours.Length == 0)
            throw line.Fault("a paint needs a colour");
        Look = line.Text("look") ?? "stage";
        near = line.Text("near");
        Vary = line.Number("vary", 0.03f);
        Light = new(line.Number("lamp"), line.Number("glow"));
        Values = string.Join(' ',
            valuesOfLooks.Where(name => line.Text(name) is not null).Select(name => $"{name}={line.Text(name)}"));
    }

    public string Look { get; private set; }

    /// <summary>Whether it is wood, even where it stands too far away for the look of timber.</summary>
    public bool IsTimber => Look == "timber" || near == "timber";

    /// <summary>Values of the look, as they were written.</summary>
    public string Values { get; private set; }

    /// <summary>How much one thing, leaf or facet differs from the next.</summary>
    public float Vary { get; }

    /// <summary>How strongly the paint shines: x while the lamps are lit, y always.</summary>
    public Vector2 Light { get; }

    /// <summary>The paint as a thing has it that may stand right before the camera.</summary>
    public Paint SeenNear()
    {
        var seen = (Paint)MemberwiseClone();
        seen.Look = near ?? Look;
        return seen;
    }

    /// <summary>The paint as land has it, on which another shows where many feet have been.</summary>
    public Paint WornTo(Paint below)
    {
        var land = (Paint)MemberwiseClone();
        if (Look == "turf")
            land.Values = $"{Values} grown={HexOf(At(0.5f))} worn={HexOf(below.At(0.5f))}".Trim();
        return land;
    }

    static string HexOf(Vector3 colour) =>
        $"#{(int)(colour.X * 255):X2}{(int)(colour.Y * 255):X2}{(int)(colour.Z * 255):X2}";

    public Vector3 At(float height)
    {
        var at = Math.Clamp(height, 0, 1) * (colours.Length - 1);
        return Vector3.Lerp(colours[(int)at], colours[Math.Min((int)at + 1, colours.Length - 1)], at % 1);
    }

    /// <summary>One of its colours by number, over and over but for the last one, which has the number -1.</summary>
    public Vector3 Among(int number) => number < 0 ? colours[^1] : colours[number % Math.Max(1, colours.Length - 1)];

    /// <summary>A factor for its colours: lighter is warmer, darker is cooler.</summary>
    public Vector3 Variation(Random random) => Vector3.One + new Vector3(1.2f, 1, 0.6f) * random.Around(Vary);
}
