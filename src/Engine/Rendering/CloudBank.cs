using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Paints the clouds around the horizon as a strip without a seam. Red is how much sun they catch, green how much they
/// cover.
/// </summary>
static class CloudBank
{
    const int Width = 2048, Height = 384;

    // The place and size of each cloud in pixels; the base is counted from the horizon.
    static readonly (float X, float Base, float Width, float Height)[] heaps =
    [
        (330, 40, 520, 205), (1010, 50, 330, 120), (1640, 36, 560, 240), (700, 30, 380, 90), (1290, 26, 400, 84),
        (2010, 28, 360, 80),
        (560, 250, 170, 32), (1300, 186, 130, 24), (40, 220, 190, 40), (1500, 300, 200, 38),
    ];

    /// <summary>As a file, which takes a fiftieth of the memory of its pixels.</summary>
    static readonly Lazy<byte[]> painted = new(Paint);

    /// <summary>Starts to paint the clouds in the background, so that the first sky need not wait for them.</summary>
    public static void Prepare() => Task.Run(static () => painted.Value);

    /// <summary>A texture that belongs to the caller. The sky never asks for a smaller size of it.</summary>
    public static Texture Picture() => Texture.DecodeForSurfaces(painted.Value, "clouds", halvings: 0);

    static byte[] Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true };
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Black);
        var chance = new Chance(11);
        foreach (var heap in heaps)
        {
            var foot = Height - heap.Base;
            canvas.Save();
            canvas.ClipRect(new(0, 0, Width, foot + 5));
            // From the top down, so that every billow's lit crown stands before the shade of those behind.
            for (var level = 1f; level > 0; level -= 0.012f)
            {
                var radius = MathF.Sqrt(heap.Height) * chance.Range(1.1f, 2.7f);
                var x = heap.X + chance.Range(-0.5f, 0.5f) * heap.Width * (1.12f - level)
                    + MathF.Sin(level * 5 + heap.X) * heap.Width * 0.07f;
                var y = foot - level * (heap.Height - radius);
                var light = Math.Clamp(0.42f + level * 0.75f - (x - heap.X) / heap.Width * 0.7f, 0, 1);
                Billow(x, y, radius, light);
            }
            canvas.Restore();
        }
        using var picture = surface.Snapshot();
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();

        void Billow(float x, float y, float radius, float light)
        {
            using var shape = new SKPathBuilder();
            shape.AddOval(new(x - radius * 1.3f, y - radius * 0.8f, x + radius * 1.3f, y + radius * 0.8f));
            for (var turn = chance.Range(-0.3f, 0); turn < MathF.PI + 0.3f; turn += chance.Range(0.3f, 0.6f))
                shape.AddCircle(x + MathF.Cos(turn) * radius * 1.2f, y - MathF.Sin(turn) * radius * 0.7f,
                    radius * chance.Range(0.16f, 0.4f));
            using var path = shape.Detach();
            using var shading = SKShader.CreateLinearGradient(new(x - radius * 0.5f, y - radius),
                new(x + radius * 0.3f, y + radius * 0.7f),
                [new SKColor((byte)(255 * light), 255, 0), new SKColor((byte)(150 * light * light), 255, 0)], SKShaderTileMode.Clamp);
            paint.Shader = shading;
            for (var lap = -1; lap <= 1; lap++)
            {
                canvas.Translate(lap * Width, 0);
                canvas.DrawPath(path, paint);
                canvas.Translate(-lap * Width, 0);
            }
        }
    }
}
