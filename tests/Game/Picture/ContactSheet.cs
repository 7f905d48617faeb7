using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Game.Tests.Picture;

/// <summary>Small pictures side by side under their names. None may look like another.</summary>
sealed class ContactSheet(Player player, string name, int columns = 4)
{
    const int Width = 500, Height = 281, Caption = 26;

    /// <summary>A pixel counts as changed from this many steps of 255, and a picture from this share of its pixels.</summary>
    const int Step = 6;

    const float Noticed = 0.004f;

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly List<(string Label, SKBitmap Picture)> cells = [];

    /// <summary>The share of pixels in which two pictures differ.</summary>
    public static float Difference(SKBitmap a, SKBitmap b)
    {
        ReadOnlySpan<byte> one = a.GetPixelSpan(), other = b.GetPixelSpan();
        var changed = 0;
        for (var i = 0; i < one.Length; i += 4)
            if (Math.Abs(one[i] - other[i]) >= Step || Math.Abs(one[i + 1] - other[i + 1]) >= Step
                || Math.Abs(one[i + 2] - other[i + 2]) >= Step)
                changed++;
        return changed * 4f / one.Length;
    }

    public async Task<SKBitmap> Take(string label)
    {
        var picture = await player.Picture($"{name}/{label}");
        cells.Add((label, picture));
        return picture;
    }

    public void SaveAndCompare()
    {
        using var surface = SKSurface.Create(new SKImageInfo(columns * Width, (cells.Count + columns - 1) / columns * (Height + Caption)));
        using var font = new SKFont { Size = 17 };
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.Clear(SKColor.Parse("#141C28"));
        foreach (var (i, (label, picture)) in cells.Index())
        {
            var (x, y) = (i % columns * Width, i / columns * (Height + Caption));
            using var image = SKImage.FromBitmap(picture);
            surface.Canvas.DrawImage(image, SKRect.Create(x + 2, y + Caption, Width - 4, Height), smooth);
            surface.Canvas.DrawText(label, x + 6, y + 19, SKTextAlign.Left, font, ink);
        }
        using var sheet = surface.Snapshot();
        Studio.Save(sheet, name);
        Assert.Empty(
            from i in Enumerable.Range(0, cells.Count)
            from earlier in cells.Take(i)
            where Difference(earlier.Picture, cells[i].Picture) < Noticed
            select $"{cells[i].Label} looks like {earlier.Label}");
    }
}
