using SkiaSharp;
using static Nerith.Studio.Pictures.Easel;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Pictures;

/// <summary>Paints what people have built.</summary>
static class Buildings
{
    static readonly SKColor Flame = new(0xFF, 0xD9, 0x8A);

    /// <summary>A town of towers that rises to a castle in the free part of the picture.</summary>
    public static void Castle(SKCanvas canvas, Easel easel)
    {
        foreach (var (far, count, reach, rise) in (ReadOnlySpan<(float, int, float, float)>)[(0.55f, 13, 170, 270),
            (0.42f, 26, 420, 120),
            (0.3f, 44, 1100, 50)])
            for (var tower = 0; tower < count; tower++)
            {
                var aside = tower == count - 1 ? 0 : easel.Any(-1, 1);
                var x = easel.Free + aside * reach;
                var half = easel.Any(11, 22) + (0.55f - far) * 50;
                var top = Horizon + 20 - rise * (1 - 0.8f * MathF.Abs(aside)) * easel.Any(0.75f, 1);
                var wall = easel.Distant(far);
                var lit = easel.SunPlace.X > x ? x : x - half;
                var spire = half * far * 7;
                canvas.Box(Fall(top, Horizon + 60, wall, easel.Distant(far + 0.2f)), x - half, top, half * 2, Horizon + 70 - top);
                canvas.Box(Fall(top, Horizon + 60, easel.Sun.Faded(0.4f), easel.Sun.Faded(0)), lit, top, half,
                    Horizon + 70 - top);
                canvas.Polygon(Flat(wall.Towards(easel.Top, 0.4f).Darker(0.85f)), new(x - half - 4, top), new(x, top - spire),
                    new(x + half + 4, top));
                for (var y = top + 12; y < Horizon + 30; y += easel.Any(24, 60))
                    canvas.Box(Flat(Flame.Faded(0.85f)), x + easel.Any(-0.6f, 0.3f) * half, y, 4, 10);
            }
    }

    /// <summary>A wall of pointed arches with a balustrade; all that was painted before shows through them.</summary>
    public static void Arches(SKCanvas canvas, Easel easel)
    {
        const float Bay = 380, Half = 150, Spring = 250, Rail = 600;
        var stone = easel.Land.Towards(easel.Low, 0.35f);
        var shift = easel.Head.X % Bay - Bay;
        for (var x = 0f; x < Width; x += 38)
            canvas.Oval(Fall(Rail, Height, stone.Towards(easel.Sun, 0.3f), easel.Land), x, Rail + 90, 11, 100);
        canvas.Box(Fall(Rail - 16, Rail + 14, stone.Towards(easel.Sun, 0.7f), stone), 0, Rail - 16, Width, 30);
        using var wall = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        wall.AddRect(new(-Bay * 2, -20, Width + Bay * 2, Height + 20));
        for (var x = shift; x < Width + Bay; x += Bay)
        {
            wall.MoveTo(x - Half, Height + 20);
            wall.LineTo(x - Half, Spring);
            wall.QuadTo(x - Half, 90, x, 30);
            wall.QuadTo(x + Half, 90, x + Half, Spring);
            wall.LineTo(x + Half, Height + 20);
            wall.Close();
        }
        using var path = wall.Detach();
        using var face = Fall(0, Height, easel.Land, stone, easel.Land);
        using var edge = Line(stone.Towards(easel.Sun, 0.6f), 12);
        canvas.DrawPath(path, face);
        canvas.DrawPath(path, edge);
        for (var x = shift + Bay / 2; x < Width + Bay; x += Bay)
        {
            for (var flute = -1; flute <= 1; flute++)
                canvas.Box(Flat(easel.Land.Darker(0.7f).Faded(0.4f)), x + flute * 18 - 3, Spring + 20, 6, Height);
            canvas.Box(Fall(Spring - 12, Spring + 20, stone.Towards(easel.Sun, 0.55f), easel.Land), x - 54, Spring - 12, 108, 30);
            canvas.Polygon(Flat(easel.Accent.Faded(0.8f)), Hexagon(x, 100, 30));
            canvas.Facet(x, 100, 30, 0.5f);
        }
    }

    /// <summary>Walls of books to both sides of a high window.</summary>
    public static void Shelves(SKCanvas canvas, Easel easel)
    {
        const float Window = 170, Board = 104;
        var window = easel.SunPlace.X;
        for (var bar = -1; bar <= 1; bar++)
            canvas.Box(Flat(easel.Distant(0.4f)), window + bar * Window / 2 - 4, 0, 8, Height);
        for (var y = 90f; y < Height; y += 130)
            canvas.Box(Flat(easel.Distant(0.4f)), window - Window, y, Window * 2, 6);
        foreach (var (left, right) in (ReadOnlySpan<(float, float)>)[(-30, window - Window), (window + Window, Width + 30)])
        {
            canvas.Box(Flat(easel.Land.Darker(0.55f)), left, 0, right - left, Height);
            for (var y = Board - 20; y < Height + Board; y += Board)
            {
                for (var x = left; x < right - 20;)
                {
                    var width = easel.Any(11, 24);
                    var height = easel.Any(58, 84);
                    var cover = SKColor.FromHsv(easel.Any(0, 360), 55, 62).Towards(easel.Land, 0.55f);
                    canvas.Box(Fall(y - height, y, cover.Darker(0.7f), cover), x, y - height, width - 2, height);
                    canvas.Box(Flat(Flame.Faded(0.5f)), x, y - height * 0.78f, width - 2, 4);
                    x += width;
                }
                canvas.Box(Fall(y, y + 14, easel.Distant(0.35f), easel.Land), left, y, right - left, 14);
            }
            for (var post = 0; post <= 2; post++)
                canvas.Box(Flat(easel.Distant(0.15f)), float.Lerp(left, right, post / 2f) - 13, 0, 26, Height);
        }
        canvas.Glow(window, 260, 520, 520, easel.Sun, 0.5f);
    }

    /// <summary>Strings of festive lights.</summary>
    public static void Lanterns(SKCanvas canvas, Easel easel)
    {
        for (var row = 0; row < 3; row++)
        {
            var left = easel.Any(-20, 220);
            var right = easel.Any(-20, 220);
            var size = 9 + row * 6;
            SKPoint At(float share) => new(share * Width, float.Lerp(left, right, share) + MathF.Sin(share * MathF.PI) * 90);
            using var cord = Line(easel.Land.Darker(0.6f), 2);
            canvas.DrawPoints(SKPointMode.Polygon, [.. Enumerable.Range(0, 31).Select(step => At(step / 30f))], cord);
            for (var share = easel.Any(0, 0.05f); share < 1; share += size / 170f)
            {
                var position = At(share) + new SKPoint(0, size * 1.2f);
                canvas.Glow(position.X, position.Y, size * 4, size * 4, easel.Accent, 0.45f);
                canvas.Oval(Fall(position.Y - size, position.Y + size, easel.Accent, Flame.Lighter(0.6f), Flame), position.X, position.Y,
                    size, size * 1.2f);
            }
        }
    }
}
