using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>A piece of cloth: a gradient from top to bottom, seams and trims along its edges.</summary>
sealed record ClothPaint(SKColor Top, SKColor Bottom)
{
    public SKColor Trim { get; init; }

    /// <summary>Distance of the trims from the lower edge and their widths, as shares of the height.</summary>
    public (float At, float Width)[] Hem { get; init; } = [];

    /// <summary>The same for the left and right edges, as shares of the width.</summary>
    public (float At, float Width)[] Sides { get; init; } = [];

    /// <summary>The same for the upper edge.</summary>
    public (float At, float Width)[] Head { get; init; } = [];

    /// <summary>Number of painted folds that fan out downwards.</summary>
    public int Folds { get; init; }

    /// <summary>A row of small gems above the hem: how many, and how high up.</summary>
    public (int Count, float At, float Size) Gems { get; init; }

    public Region Paint(Atlas atlas, int width = 256, int height = 256) => atlas.Paint(width, height, canvas =>
    {
        canvas.Gradient(width, height, Top, Top.Towards(Bottom, 0.45f), Bottom);
        using var paint = new SKPaint { IsAntialias = true };
        for (var fold = 0; fold < Folds; fold++)
        {
            var x = (fold + 0.5f) * width / Folds;
            var half = 0.22f * width / Folds;
            using var shape = new SKPathBuilder();
            shape.MoveTo(x, height * 0.12f);
            shape.QuadTo(x + half * 0.4f, height * 0.6f, x + half, height);
            shape.LineTo(x - half * 0.3f, height);
            shape.QuadTo(x - half * 0.1f, height * 0.5f, x, height * 0.12f);
            using var path = shape.Detach();
            paint.Color = Bottom.Darker(0.72f).WithAlpha(110);
            canvas.DrawPath(path, paint);
        }
        paint.Color = Trim;
        foreach (var (at, band) in Hem)
            canvas.DrawRect(0, height * (1 - at - band), width, height * band, paint);
        foreach (var (at, band) in Head)
            canvas.DrawRect(0, height * at, width, height * band, paint);
        foreach (var (at, band) in Sides)
        {
            canvas.DrawRect(width * at, 0, width * band, height, paint);
            canvas.DrawRect(width * (1 - at - band), 0, width * band, height, paint);
        }
        for (var gem = 0; gem < Gems.Count; gem++)
            Gem(canvas, (gem + 0.5f) * width / Gems.Count, height * (1 - Gems.At), Gems.Size * height, width / (float)height);
    });

    // A facet: flat edge up, lit from the upper left.
    void Gem(SKCanvas canvas, float x, float y, float radius, float stretch)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var side = 0; side < 6; side++)
        {
            using var plane = new SKPathBuilder();
            plane.MoveTo(x, y);
            for (var corner = side; corner <= side + 1; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.PI / 3);
                plane.LineTo(x + cos * radius * stretch, y + sin * radius);
            }
            using var path = plane.Detach();
            paint.Color = side switch { 3 => Trim.Lighter(0.45f), 4 => Trim.Lighter(0.2f), 0 or 1 => Trim.Darker(0.85f), _ => Trim };
            canvas.DrawPath(path, paint);
        }
    }
}
