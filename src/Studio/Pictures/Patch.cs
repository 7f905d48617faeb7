using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>
/// Cuts out the difference between two pictures of a face, so that patches of eyes, brows and mouth can be combined.
/// </summary>
static class Patch
{
    /// <summary>The least difference of colours, of 255, that is not noise.</summary>
    const int Noticed = 6;

    /// <summary>Pixels by which a patch reaches beyond the difference, and over which it fades there.</summary>
    const float Margin = 3, Softness = 1;

    /// <summary>A square around the head that is clear wherever the two photos agree.</summary>
    public static SKImage Between(Photo plain, Photo changed, int size)
    {
        var corner = new SKPointI((int)MathF.Round(plain.Head.X - size / 2f), (int)MathF.Round(plain.Head.Y - size / 2f));
        using SKBitmap before = SKBitmap.FromImage(plain.Image), after = SKBitmap.FromImage(changed.Image),
            mask = new(size, size);
        mask.Pixels =
        [
            .. from y in Enumerable.Range(corner.Y, size)
               from x in Enumerable.Range(corner.X, size)
               select Differ(before.GetPixel(x, y), after.GetPixel(x, y)) ? SKColors.White : SKColors.Transparent
        ];
        return Drawing.Paint(size, size, canvas =>
        {
            using var wider = new SKPaint();
            wider.ImageFilter = SKImageFilter.CreateBlur(Softness, Softness, SKImageFilter.CreateDilate(Margin, Margin));
            using var within = Drawing.Flat(SKColors.White, SKBlendMode.SrcIn);
            canvas.DrawBitmap(mask, 0, 0, SKSamplingOptions.Default, wider);
            canvas.DrawImage(changed.Image, -corner.X, -corner.Y, SKSamplingOptions.Default, within);
        });
    }

    static bool Differ(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > Noticed;
}
