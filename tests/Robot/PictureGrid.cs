using SkiaSharp;

namespace Nerith.Robot;

/// <summary>Many pictures in one, row by row in cells of one size, for people to look at.</summary>
/// <param name="margin">White pixels around each cell.</param>
public sealed class PictureGrid(int count, int columns, int width, int height, int margin = 0) : IDisposable
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKSurface sheet = SKSurface.Create(new SKImageInfo(
        columns * (width + margin) + margin, (count + columns - 1) / columns * (height + margin) + margin));
    int filled;

    /// <summary>Fills the next cell with a picture, or with a part of it.</summary>
    public void Add(SKImage picture, string? label = null, SKRect? part = null)
    {
        var (row, column) = Math.DivRem(filled++, columns);
        if (filled == 1 && margin > 0)
            sheet.Canvas.Clear(SKColors.White);
        var cell = SKRect.Create(column * (width + margin) + margin, row * (height + margin) + margin, width, height);
        sheet.Canvas.DrawImage(picture, part ?? picture.Info.Rect, cell, smooth);
        if (label is not null)
            Write(label, cell.Location);
    }

    public void Add(SKBitmap picture, string? label = null, SKRect? part = null)
    {
        using var image = SKImage.FromBitmap(picture);
        Add(image, label, part);
    }

    /// <summary>Writes it to build/pictures.</summary>
    public void Save(string name)
    {
        using var image = sheet.Snapshot();
        Studio.Save(image, name);
    }

    public void Dispose() => sheet.Dispose();

    void Write(string label, SKPoint corner)
    {
        const int Size = 17, Margin = 6;
        using var font = new SKFont { Size = Size };
        using var ink = new SKPaint { Color = SKColors.Black.WithAlpha(170), IsAntialias = true };
        sheet.Canvas.DrawRect(corner.X, corner.Y, font.MeasureText(label) + 2 * Margin, Size + 2 * Margin, ink);
        ink.Color = SKColors.White;
        sheet.Canvas.DrawText(label, corner.X + Margin, corner.Y + Size + Margin / 2f, SKTextAlign.Left, font, ink);
    }
}
