using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class CpuPaintingTests
{
    [Fact]
    public void Places_without_pixels_are_left_out()
    {
        using var painting = new CpuPainting();
        painting.Show(new(0, 0, 64, 64));
        SKRect noWidth = new(10, 10, 10, 50), beside = new(70, 0, 90, 20), half = new(0, 32, 80, 64);
        painting.Start([noWidth, beside, half], static (canvas, _) => canvas.Clear(SKColors.Red));
        var painted = new List<SKRectI>();
        painting.Finish((area, _) => painted.Add(area));
        Assert.Equal([new(0, 32, 64, 64)], painted);
    }
}
