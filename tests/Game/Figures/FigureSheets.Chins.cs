using SkiaSharp;

namespace Nerith.Game.Tests;

public sealed partial class FigureSheets
{
    /// <summary>
    /// Triangles thinner than a pixel take their colour from anywhere in the texture, from some distances and at some qualities only:
    /// below a mouth that is a scar, or a beard.
    /// </summary>
    [Fact]
    public async Task No_quality_draws_a_stroke_on_a_chin()
    {
        const int Size = 300;
        var heroines = cast.Where(character => character.Number == 1).ToList();
        List<string> strokes = [];
        using var sheet = new PictureGrid(heroines.Count * 4, heroines.Count, Size, Size);
        for (var level = 0; level <= 3; level++)
            foreach (var heroine in heroines)
            {
                using var picture = await Studio.Shoot("figures/cell", () =>
                {
                    RenderQuality.Level = level;
                    var figure = Stand(Load(heroine.Model), default, 180, "posePray", 0);
                    Look(figure.FindBelow("Face")!.Transform.Position.Y, span: 0.62f);
                }, frames: 6, Size, Size);
                sheet.Add(picture, $"{level}");
                // Between mouth and chin.
                if (Darkest(picture, SKRectI.Create(153, 193, 10, 4)) is < 0.95f and var darkest)
                    strokes.Add($"{heroine.Name} at quality {level}: {darkest:0.00}");
            }
        sheet.Save("figures/chins");
        Assert.Empty(strokes);
    }

    /// <summary>The darkest pixel of an area, as a share of the brightness that is usual there.</summary>
    static float Darkest(SKBitmap picture, SKRectI area)
    {
        var brightness = (
            from y in Enumerable.Range(area.Top, area.Height)
            from x in Enumerable.Range(area.Left, area.Width)
            let color = picture.GetPixel(x, y)
            select color.Red + color.Green + color.Blue).Order().ToList();
        return (float)brightness[0] / brightness[brightness.Count / 2];
    }
}
