/*
 * Paints the hair texture that strand meshes sample. Paint lays a root-to-tip gradient over the
 * whole square, then gives each lane a jagged highlight, fine strands and darker edges, in that
 * order, since later layers cover earlier ones. Heights go through Along, which HairShape also
 * uses for its texture coordinates, so paint and mesh agree on where a fall lies.
 */
using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>Four lanes of strands side by side, from root to tip, with the band of light that runs around a head.</summary>
static class HairPaint
{
    public static Region Paint(Atlas atlas, SKColor light, SKColor dark)
    {
        const int Lanes = 4, Width = 512, Height = 512;
        return atlas.Paint(Width, Height, canvas =>
        {
            // The fixed seed repeats the same pattern on every run; adding or reordering draws
            // from it changes all that follows.
            var random = new Random(7);
            float Y(float fall) => Along(fall) * Height;
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader = SKShader.CreateLinearGradient(default, new(0, Height),
                [light.Towards(dark, 0.30f), light.Towards(dark, 0.12f), light.Towards(dark, 0.10f), light.Towards(dark, 0.45f), dark], [0, 0.3f, 0.5f, 0.72f, 1], SKShaderTileMode.Clamp);
            canvas.DrawRect(0, 0, Width, Height, paint);
            // A shader left in place would override the plain colours set below.
            paint.Shader = null;
            for (var lane = 0; lane < Lanes; lane++)
            {
                var left = lane * Width / Lanes;
                var width = Width / (float)Lanes;
                // Clipping keeps strands from spilling into the next lane. Restore must undo it,
                // because clips only intersect and the second lane would otherwise stay empty.
                canvas.Save();
                canvas.ClipRect(new(left, 0, left + width, Height));
                // The band of light, broken into teeth by the strands.
                using var band = new SKPathBuilder();
                var (top, bottom) = (Y(0.60f), Y(0.76f));
                band.MoveTo(left, top + 8);
                // Runs along the upper edge left to right; the next loop returns along the lower
                // one, so the points enclose a single shape.
                for (var tooth = 0; tooth <= 6; tooth++)
                    band.LineTo(left + width * tooth / 6, top + random.Next(0, 12) + (tooth % 2) * 9);
                for (var tooth = 8; tooth >= 0; tooth--)
                    band.LineTo(left + width * tooth / 8, bottom + random.Next(0, 14) - (tooth % 2) * 18);
                paint.Color = light.Lighter(0.62f).WithAlpha(190);
                using var teeth = band.Detach();
                canvas.DrawPath(teeth, paint);
                for (var strand = 0; strand < 7; strand++)
                {
                    var x = left + width * (0.08f + 0.84f * (float)random.NextDouble());
                    var from = Y(0.2f + 0.5f * (float)random.NextDouble());
                    var to = Y(1.2f + 3f * (float)random.NextDouble());
                    var half = 1.2f + 2.4f * (float)random.NextDouble();
                    using var line = new SKPathBuilder();
                    // Two curves bulge to either side and meet in points at both ends. A curve
                    // reaches half its control point's offset, so the strand is 1.5 times half
                    // wide, at most 5.4 pixels.
                    line.MoveTo(x, from);
                    line.QuadTo(x + half * 2, (from + to) / 2, x, to);
                    line.QuadTo(x - half, (from + to) / 2, x, from);
                    paint.Color = (strand % 3 == 0 ? light.Lighter(0.35f) : dark.Darker(0.94f)).WithAlpha((byte)(strand % 3 == 0 ? 90 : 120));
                    using var hair = line.Detach();
                    canvas.DrawPath(hair, paint);
                }
                // Edges are darker, so that one strand stands out from the next.
                paint.Shader = SKShader.CreateLinearGradient(new(left, 0), new(left + width, 0),
                    [dark.WithAlpha(150), dark.WithAlpha(0), dark.WithAlpha(0), dark.WithAlpha(170)], [0, 0.16f, 0.8f, 1], SKShaderTileMode.Clamp);
                canvas.DrawRect(left, 0, width, Height, paint);
                paint.Shader = null;
                canvas.Restore();
            }
        });
    }

    /// <summary>Where a fall lies on the picture's height: the head gets more room than the long ends.</summary>
    public static float Along(float fall) => fall / (fall + 1);
}
