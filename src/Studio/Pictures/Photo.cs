using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>A picture of a figure with the head's place and the scale, so that details can be cut from it.</summary>
sealed record Photo(SKImage Image, SKPoint Head, float PixelsPerMetre) : IDisposable
{
    /// <summary>What the camera saw behind and before a figure on a stage.</summary>
    public SKImage? Behind { get; init; }

    public SKImage? Before { get; init; }

    /// <summary>
    /// Fills a box with so many metres of the picture's height, the head at a share of the box's height.
    /// </summary>
    public void Draw(SKCanvas canvas, int width, int height, float span, float headAt, SKPaint? paint = null)
    {
        var down = MathF.Min(span * PixelsPerMetre, MathF.Min(Image.Height, (float)Image.Width * height / width));
        var across = down * width / height;
        var left = Math.Clamp(Head.X - across / 2, 0, MathF.Max(0, Image.Width - across));
        var top = Math.Clamp(Head.Y - down * headAt, 0, Image.Height - down);
        var sampling = down > 1.5f * height ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear) : Drawing.Sharp;
        canvas.DrawImage(Image, SKRect.Create(left, top, across, down), new SKRect(0, 0, width, height), sampling, paint);
    }

    public SKImage Crop(int width, int height, float span, float headAt) =>
        Drawing.Paint(width, height, canvas => Draw(canvas, width, height, span, headAt));

    public void Dispose()
    {
        Image.Dispose();
        Behind?.Dispose();
        Before?.Dispose();
    }
}
