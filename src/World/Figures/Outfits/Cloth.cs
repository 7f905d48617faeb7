using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures.Outfits;

/// <summary>The colours of an outfit, given by each heroine.</summary>
enum Dye { Main, Deep, Light, White, Accent, Trim, Leather, Steel, Skin }

/// <summary>
/// A piece of cloth: a gradient from top to bottom with trims along its edges. Bands are a distance from the edge and a
/// width, both as shares of the piece.
/// </summary>
sealed record Cloth(Dye Top, Dye Bottom)
{
    public Cloth(Dye dye) : this(dye, dye) { }

    public Dye Trim { get; init; } = Dye.Trim;

    /// <summary>Bands along the lower, the upper, and both upright edges.</summary>
    public (float At, float Width)[] Hem { get; init; } = [];
    public (float At, float Width)[] Head { get; init; } = [];
    public (float At, float Width)[] Sides { get; init; } = [];

    /// <summary>Number of painted folds that fan out downwards.</summary>
    public int Folds { get; init; }

    /// <summary>A row of gems: how many, how high above the hem, their size.</summary>
    public (int Count, float At, float Size) Gems { get; init; }

    /// <summary>Plate instead of cloth: it gleams.</summary>
    public bool IsMetal { get; init; }

    public int Width { get; init; } = 128;
    public int Height { get; init; } = 128;

    public bool Equals(Cloth? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public void Paint(SKCanvas canvas, Func<Dye, SKColor> dyes)
    {
        var (top, bottom, trim) = (dyes(Top), dyes(Bottom), dyes(Trim));
        if (Top == Bottom)
            bottom = top.Darker(0.88f).Towards(new(0x70, 0x80, 0xD0), 0.10f);
        canvas.Gradient(Width, Height, top, top.Towards(bottom, 0.4f), bottom);
        using var paint = new SKPaint { IsAntialias = true };
        for (var fold = 0; fold < Folds; fold++)
        {
            var x = (fold + 0.5f) * Width / Folds;
            var half = 0.22f * Width / Folds;
            using var shape = new SKPathBuilder();
            shape.MoveTo(x, Height * 0.12f);
            shape.QuadTo(x + half * 0.4f, Height * 0.6f, x + half, Height);
            shape.LineTo(x - half * 0.3f, Height);
            shape.QuadTo(x - half * 0.1f, Height * 0.5f, x, Height * 0.12f);
            using var path = shape.Detach();
            paint.Color = bottom.Darker(0.78f).WithAlpha(100);
            canvas.DrawPath(path, paint);
        }
        paint.Color = trim;
        foreach (var (at, width) in Hem)
            canvas.DrawRect(0, Height * (1 - at - width), Width, Height * width, paint);
        foreach (var (at, width) in Head)
            canvas.DrawRect(0, Height * at, Width, Height * width, paint);
        foreach (var (at, width) in Sides)
        {
            canvas.DrawRect(Width * at, 0, Width * width, Height, paint);
            canvas.DrawRect(Width * (1 - at - width), 0, Width * width, Height, paint);
        }
        for (var gem = 0; gem < Gems.Count; gem++)
            PaintGem(canvas, trim, (gem + 0.5f) * Width / Gems.Count, Height * (1 - Gems.At), Gems.Size * Height);
    }

    // A facet: flat edge up, lit from the upper left.
    static void PaintGem(SKCanvas canvas, SKColor colour, float x, float y, float radius)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var side = 0; side < 6; side++)
        {
            using var plane = new SKPathBuilder();
            plane.MoveTo(x, y);
            for (var corner = side; corner <= side + 1; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.PI / 3);
                plane.LineTo(x + cos * radius, y + sin * radius);
            }
            using var path = plane.Detach();
            paint.Color = side switch { 3 => colour.Lighter(0.45f), 4 => colour.Lighter(0.2f), 0 or 1 => colour.Darker(0.85f), _ => colour };
            canvas.DrawPath(path, paint);
        }
    }
}
