/*
 * Draws a fixed grid of 250 labelled cards straight through Skia. The constructor makes the layer
 * and the text blobs once, so that Draw only places and paints them. Draw fills the layer, copies
 * it over a black background onto the display's surface and presents that.
 */
using SkiaSharp;

namespace Nerith.Bench;

/// <summary>250 cards with a label each, drawn with nothing but Skia from things that are all made beforehand.</summary>
sealed class PlainPage : IDisposable
{
    public const float Width = 126, Height = 26;

    readonly Display display;
    readonly SKSurface layer;
    readonly SKPaint shadow = new()
    {
        IsAntialias = true,
        Color = new SKColor(0x1C, 0x2A, 0x3B, 36),
        MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3)
    };
    readonly SKPaint fill = new() { IsAntialias = true, Color = SKColors.White };
    readonly SKPaint edge = new()
    {
        IsAntialias = true,
        Color = new SKColor(0xD2, 0xDD, 0xE7),
        Style = SKPaintStyle.Stroke,
        StrokeWidth = 1
    };
    readonly SKPaint ink = new() { IsAntialias = true, Color = new SKColor(0x31, 0x42, 0x52) };
    readonly SKRoundRect outer = new(SKRect.Create(Width, Height), 12);
    /// <summary>
    /// A stroke lies half on either side of its path. Moved in by 0.5, the edge of width 1 ends
    /// exactly at the card's border, and the radius shrinks by the same half.
    /// </summary>
    readonly SKRoundRect inner = new(SKRect.Create(0.5f, 0.5f, Width - 1, Height - 1), 11.5f);
    readonly SKTextBlob[] labels;

    public PlainPage(Display display)
    {
        this.display = display;
        layer = SKSurface.Create(display.Skia, true, new SKImageInfo(display.Width, display.Height));
        var font = new SKFont(SKTypeface.FromFamilyName("Noto Sans CJK JP"), 14) { Subpixel = true, Hinting = SKFontHinting.None };
        labels = [.. Enumerable.Range(0, 250).Select(i => SKTextBlob.Create(Label(i), font)!)];
    }

    /// <summary>
    /// Ten cards make a row, with 6 between neighbours (132 − 126) and 3 between rows (29 − 26).
    /// Card 23 is in column 3 of row 2, at x = 10 + 3 × 132 = 406 and y = 10 + 2 × 29 = 68.
    /// </summary>
    public static float X(int i) => 10 + i % 10 * 132;

    public static float Y(int i) => 10 + i / 10 * 29;

    public static string Label(int i) => $"ヒロイン {i}";

    public void Draw(float move)
    {
        var canvas = layer.Canvas;
        canvas.Clear(SKColors.Transparent);
        for (var i = 0; i < labels.Length; i++)
        {
            // SetMatrix replaces the former matrix instead of adding to it, so no card inherits
            // another's shift and nothing has to be saved or restored. The shadow lies 2 lower
            // than its card.
            canvas.SetMatrix(SKMatrix.CreateTranslation(X(i) + move, Y(i) + 2));
            canvas.DrawRoundRect(outer, shadow);
            canvas.SetMatrix(SKMatrix.CreateTranslation(X(i) + move, Y(i)));
            canvas.DrawRoundRect(outer, fill);
            canvas.DrawRoundRect(inner, edge);
            canvas.DrawText(labels[i], 6, 18, ink);
        }
        display.Surface.Canvas.Clear(SKColors.Black);
        display.Surface.Canvas.DrawSurface(layer, 0, 0);
        display.IsDrawn = true;
        display.Present();
    }

    public void Dispose() => layer.Dispose();
}
