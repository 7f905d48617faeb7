using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Tests;

public sealed class AtlasTests
{
    [Fact]
    public void Laid_close_every_picture_keeps_its_colours_and_little_room_is_left_over()
    {
        const int gap = 16;
        (int Width, int Height, SKColor Colour)[] pictures =
            [(32, 32, SKColors.Red), (200, 40, SKColors.Lime), (8, 8, SKColors.Yellow), (80, 180, SKColors.Blue), (120, 120, SKColors.Magenta)];
        using var atlas = new Atlas(512, 512);
        var regions = pictures.Select(picture => atlas.Paint(picture.Width, picture.Height, canvas => canvas.Clear(picture.Colour))).ToList();
        using var tight = atlas.Tighten(out var move);
        using var pixels = SKBitmap.FromImage(tight);
        foreach (var (region, (_, _, colour)) in regions.Zip(pictures))
            foreach (var corner in (Vector2[])[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
            {
                var at = move(region.At(corner)) * new Vector2(pixels.Width, pixels.Height);
                Assert.Equal(colour, pixels.GetPixel((int)at.X, (int)at.Y));
            }
        var needed = pictures.Sum(static picture => (picture.Width + gap) * (picture.Height + gap));
        Assert.InRange(pixels.Width * pixels.Height, needed, needed * 1.4);
        Assert.Equal((0, 0), (pixels.Width % (1 << Atlas.Halvings), pixels.Height % (1 << Atlas.Halvings)));
    }
}
