using System.Numerics;
using SkiaSharp;

namespace Nerith.Game.Tests;

public sealed partial class FigureSheets
{
    /// <summary>Hair that falls beside a face must not hide the eye in profile: whoever speaks then has no face.</summary>
    [Fact]
    public async Task From_the_side_every_heroine_has_an_eye()
    {
        const int Size = 300;
        // An iris has 350 to 500 pixels from the front, and from the side at most half of them.
        const int FewestPixels = 80;
        float[] turns = [0, 60, 90, 105, -60, -90];
        var heroines = cast.Where(character => character.Number == 1).ToList();
        List<string> hidden = [];
        using var sheet = new PictureGrid(heroines.Count * turns.Length, turns.Length, Size, Size);
        foreach (var heroine in heroines)
        {
            var model = Load(heroine.Model);
            foreach (var turn in turns)
            {
                using (var picture = await Shoot(model, turn, isDyed: false))
                    sheet.Add(picture, $"{turn}");
                if (MathF.Abs(turn) != 90)
                    continue;
                using var dyed = await Shoot(model, turn, isDyed: true);
                if (dyed.Pixels.Count(IsDyed) is < FewestPixels and var seen)
                    hidden.Add($"{heroine.Name} at {turn}: {seen}");
            }
        }
        sheet.Save("figures/profiles");
        Assert.Empty(hidden);

        static Task<SKBitmap> Shoot(Model model, float turn, bool isDyed) => Studio.Shoot("figures/cell", () =>
        {
            var figure = Stand(model, default, 180 - turn, "posePray", 0);
            var face = figure.FindBelow("Face")!.Transform.Position;
            figure.Transform.LocalPosition -= face with { Y = 0 };
            if (isDyed)
                figure.FindBelow("M_Face")!.Get<MeshRenderer>()!.Values.Set("_EyeColor", new Vector4(1, 0, 1, 1));
            Look(face.Y, span: 0.34f, fieldOfView: 2);
        }, frames: 6, Size, Size);

        static bool IsDyed(SKColor pixel) => pixel.Green * 2 < Math.Min(pixel.Red, pixel.Blue);
    }

    /// <summary>
    /// Behind the last strand of a head the next one shows by less than a pixel. A line between the two would fall into dashes.
    /// </summary>
    [Fact]
    public async Task Hair_that_turns_away_has_one_outline()
    {
        const int Size = 420, Clear = 60, MostPixels = 150;
        // A bob has no long strands that stand off, whose lines would count as well.
        var bob = cast.First(character => character.Heroine.Hair == "bob").Model;
        using var drawn = await Shoot(hasOutline: true);
        using var bare = await Shoot(hasOutline: false);
        var lines = from y in Enumerable.Range(100, 120)
                    let edge = Enumerable.Range(0, Size).First(x => Difference(bare.GetPixel(x, y), bare.GetPixel(0, 0)) > Clear)
                    from x in Enumerable.Range(edge + 2, 12)
                    where Difference(bare.GetPixel(x, y), drawn.GetPixel(x, y)) > Clear
                    select (x, y);
        Assert.InRange(lines.Count(), 0, MostPixels);

        Task<SKBitmap> Shoot(bool hasOutline) => Studio.Shoot("figures/cell", () =>
        {
            var figure = Stand(Load(bob), default, 90, "posePray", 0);
            var face = figure.FindBelow("Face")!.Transform.Position;
            figure.Transform.LocalPosition -= face with { Y = 0 };
            if (!hasOutline)
                foreach (var material in figure.FindBelow("M_Body")!.Get<MeshRenderer>()!.OwnMaterials())
                    material.Set("_Outline", 0);
            Look(face.Y, span: 0.42f, fieldOfView: 2);
        }, frames: 6, Size, Size);
    }
}
