using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>
/// A piece of cloth: a gradient from top to bottom with trims along its edges. Bands are a distance from the edge and a
/// width, both as shares of the piece.
/// </summary>
sealed record Cloth(Dye Top, Dye? Bottom = null)
{
    public Dye Trim { get; init; } = Dye.Trim;

    /// <summary>The colour of its inner side, where that shows.</summary>
    public Dye? Lining { get; init; }

    /// <summary>Bands along the lower, the upper, and both upright edges.</summary>
    public (float At, float Width)[] Hem { get; init; } = [];
    public (float At, float Width)[] Head { get; init; } = [];
    public (float At, float Width)[] Sides { get; init; } = [];

    /// <summary>A broad band of another colour along the hem, below all trims.</summary>
    public (Dye Dye, float Width) Border { get; init; }

    /// <summary>Upright seams, at shares of the width from both edges.</summary>
    public float[] Seams { get; init; } = [];

    /// <summary>Heights, from the top, at which it creases.</summary>
    public float[] Creases { get; init; } = [];

    /// <summary>
    /// The crook of an elbow or a knee, from which creases run out: how far below the top it lies at both upright edges, and how far apart
    /// the creases end.
    /// </summary>
    public (float At, float Apart) Crook { get; init; }

    /// <summary>
    /// A row of embroidered ornaments: how many, how high above the hem they stand, and how tall they are.
    /// </summary>
    public (int Count, float At, float Size) Ornaments { get; init; }

    /// <summary>Crossed laces down the middle, between two heights from the top.</summary>
    public (int Count, float From, float To) Laces { get; init; }

    /// <summary>Plate instead of cloth: it gleams.</summary>
    public bool Metal { get; init; }

    /// <summary>Pixels that it is painted on.</summary>
    public (int Width, int Height) Size { get; init; } = (64, 64);

    public void Paint(SKCanvas canvas, Func<Dye, SKColor> dyes)
    {
        var (width, height) = Size;
        var top = dyes(Top);
        var trim = dyes(Trim);
        var bottom = Bottom is { } dye ? top.Towards(dyes(dye), 0.7f) : top.Darker(0.94f).Towards(new(0x70, 0x70, 0xD0), 0.06f);
        var line = top.Darker(0.62f).Towards(new(0x50, 0x40, 0x80), 0.25f);
        canvas.Gradient(width, height, top.Lighter(0.05f), top.Towards(bottom, 0.3f), bottom);
        if (Top == Dye.Leather)
            Gloss(canvas, top);
        else if (!Metal)
            Drape(canvas, line, top);
        using var paint = new SKPaint { IsAntialias = true, Color = dyes(Border.Dye) };
        canvas.DrawRect(0, height * (1 - Border.Width), width, height * Border.Width, paint);
        foreach (var at in Seams.SelectMany(at => (float[])[at, 1 - at]))
            canvas.Stroke(new(at * width, -0.2f * height), new(at * width, 1.5f * height), 1.6f, line.WithAlpha(170));
        foreach (var at in Creases)
            Crease(canvas, at, line.WithAlpha(95));
        if (Crook.Apart > 0)
            Bend(canvas, line, top);
        for (var ornament = 0; ornament < Ornaments.Count; ornament++)
            Embroider(canvas, trim, (ornament + 0.5f) / Ornaments.Count);
        Lace(canvas, trim);
        foreach (var (at, band) in Sides.SelectMany(side => (IEnumerable<(float, float)>)[side,
            (1 - side.At - side.Width, side.Width)]))
            Band(canvas, trim, SKRect.Create(width * at, -2, width * band, height + 4));
        foreach (var (at, band) in Head.Concat(Hem.Select(hem => (1 - hem.At - hem.Width, hem.Width))))
            Band(canvas, trim, SKRect.Create(-2, height * at, width + 4, height * band));
    }

    /// <summary>Soft folds that run out from both edges, where cloth is held, each with a lit side.</summary>
    void Drape(SKCanvas canvas, SKColor line, SKColor top)
    {
        var (width, height) = Size;
        var random = new Random(width + height);
        float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
        for (var fold = 0; fold < width / 32; fold++)
        {
            var x = Any(0, width);
            var lean = Any(-0.06f, 0.06f) * width;
            var broad = Any(4, 9);
            var (from, to) = fold % 3 == 0
                ? (-0.1f * height, Any(0.25f, 0.6f) * height) : (1.1f * height, Any(0.25f, 0.75f) * height);
            canvas.Stroke(new(x, from), new(x + lean, to), broad, line.WithAlpha(46), bow: lean / 3);
            canvas.Stroke(new(x + broad, from), new(x + broad + lean, to), broad * 0.8f,
                top.Lighter(0.3f).WithAlpha(60), bow: lean / 3);
        }
    }

    /// <summary>Polished leather catches the light on both sides of its front.</summary>
    void Gloss(SKCanvas canvas, SKColor top)
    {
        var light = top.Lighter(0.42f);
        var none = top.WithAlpha(0);
        canvas.GradientAcross(Size.Width, Size.Height,
            none, none, none, light.WithAlpha(40), light.WithAlpha(190), light.WithAlpha(30), none, none,
                light.WithAlpha(90), none, none, none);
    }

    /// <summary>A braid with a drawn edge, so that it lies on the cloth.</summary>
    static void Band(SKCanvas canvas, SKColor colour, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = colour.Darker(0.5f).WithAlpha(170) };
        canvas.DrawRect(SKRect.Inflate(area, 0.8f, 0.8f), paint);
        paint.Color = colour;
        canvas.DrawRect(area, paint);
    }

    void Crease(SKCanvas canvas, float at, SKColor colour)
    {
        const int Count = 7;
        for (var crease = 0; crease < Count; crease++)
        {
            var x = (crease + 0.3f) / Count * Size.Width;
            var y = (at + 0.03f * MathF.Sin(crease * 2.4f)) * Size.Height;
            var offset = new SKPoint(Size.Width * 0.07f, Size.Height * (crease % 2 == 0 ? 0.035f : -0.03f));
            canvas.Stroke(new SKPoint(x, y) - offset, new SKPoint(x, y) + offset, Size.Height * 0.013f, colour, bow: 3);
        }
    }

    /// <summary>Creases that run out from the crook of a joint, aslant around the limb: shade with a drawn line, the longer ones lit below.</summary>
    void Bend(SKCanvas canvas, SKColor line, SKColor top)
    {
        var (width, height) = Size;
        var shade = new SKColor((byte)(top.Red * 0.69f), (byte)(top.Green * 0.65f), (byte)(top.Blue * 0.81f));
        // Where each ends, in their distance from the joint, and how far it runs around the limb on either side.
        foreach (var (end, left, right) in (ReadOnlySpan<(float, float, float)>)[(-2.2f, 0.36f, 0.27f), (0.3f, 0.22f, 0.3f), (2.8f, 0.3f, 0.38f)])
            foreach (var (edge, reach) in (ReadOnlySpan<(float, float)>)[(0, left), (1, -right)])
            {
                var from = new SKPoint((edge - 0.4f * reach) * width, (Crook.At + 0.05f * end * Crook.Apart) * height);
                var way = new SKPoint(1.4f * reach * width, 0.95f * end * Crook.Apart * height);
                var below = from + new SKPoint(0, 0.016f * height);
                if (MathF.Abs(end) > 1)
                    canvas.Stroke(below, below + way, 0.02f * height, top.Lighter(0.3f).WithAlpha(110));
                canvas.Stroke(from, from + way, 0.026f * height, shade.WithAlpha(235));
                canvas.Stroke(from, from + new SKPoint(0.8f * way.X, 0.8f * way.Y), 0.011f * height, line.WithAlpha(180));
            }
    }

    /// <summary>A lozenge between two pairs of leaves, drawn in a box from −1 to 1 across and from 0 up to 1.</summary>
    void Embroider(SKCanvas canvas, SKColor colour, float at)
    {
        canvas.Save();
        canvas.Translate(at * Size.Width, (1 - Ornaments.At) * Size.Height);
        canvas.Scale(0.5f * Size.Width / Ornaments.Count, -Ornaments.Size * Size.Height);
        canvas.Stroke(new(0, 0.22f), new(0, 1), 0.26f, colour);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Stroke(new(0, 0.05f), new(0.62f * side, 0.58f), 0.10f, colour, bow: -0.2f * side);
            canvas.Stroke(new(0, 0.03f), new(side, 0.10f), 0.07f, colour, bow: 0.26f * side);
            canvas.Stroke(new(side, 0.16f), new(side, 0.46f), 0.15f, colour);
        }
        canvas.Restore();
    }

    void Lace(SKCanvas canvas, SKColor colour)
    {
        var middle = Size.Width / 2f;
        var half = Size.Width * 0.035f;
        float Y(int cross) => float.Lerp(Laces.From, Laces.To, (float)cross / Laces.Count) * Size.Height;
        using var paint = new SKPaint { IsAntialias = true, Color = colour, StrokeWidth = 2.2f, StrokeCap = SKStrokeCap.Round };
        for (var cross = 0; cross < Laces.Count; cross++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.DrawLine(middle - half * side, Y(cross), middle + half * side, Y(cross + 1), paint);
    }
}

/// <summary>The colours of an outfit, given by each costume.</summary>
enum Dye { Main, Deep, Light, White, Accent, Trim, Leather, Steel, Skin }
