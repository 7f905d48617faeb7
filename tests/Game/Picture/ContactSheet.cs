using SkiaSharp;

namespace Nerith.Game.Tests.Picture;

/// <summary>Small pictures side by side under their names. None may look like another.</summary>
sealed class ContactSheet(TestPlayer player, string name, int columns = 4)
{
    const int Width = 500, Height = 281;

    /// <summary>A pixel counts as changed from this many steps of 255, and a picture from this share of its pixels.</summary>
    const int Step = 6;

    const float Noticed = 0.004f;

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
        using var sheet = new PictureGrid(cells.Count, columns, Width, Height);
        foreach (var (label, picture) in cells)
            sheet.Add(picture, label);
        sheet.Save(name);
        Assert.Empty(
            from i in Enumerable.Range(0, cells.Count)
            from earlier in cells.Take(i)
            where Difference(earlier.Picture, cells[i].Picture) < Noticed
            select $"{cells[i].Label} looks like {earlier.Label}");
    }
}
