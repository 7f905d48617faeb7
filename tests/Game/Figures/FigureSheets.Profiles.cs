using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Game.Tests;

public sealed partial class FigureSheets
{
    /// <summary>Hair that falls beside a face must not hide the eye in profile: whoever speaks then has no face.</summary>
    [Fact]
    public async Task From_the_side_every_heroine_has_an_eye()
    {
        const int Size = 300;
        // The pixels of an iris: one of both is seen from the front, and about a third of that is left in profile.
        const int FewestPixels = 100;
        var heroines = cast.Where(character => character.Number == 1).ToList();
        List<string> hidden = [];
        float[] turns = [0, 45, 60, 75, 90, 105, -60, -90];
        using var sheet = new PictureGrid(turns.Length, 1, Size * heroines.Count, Size);
        foreach (var turn in turns)
        {
            using (var picture = await Shoot(turn, isDyed: false))
                sheet.Add(picture, $"{turn}");
            if (MathF.Abs(turn) != 90)
                continue;
            using var dyed = await Shoot(turn, isDyed: true);
            hidden.AddRange(
                from seen in heroines.Zip(Columns(dyed, heroines.Count), (heroine, cell) => (heroine.Name, Pixels: cell.Count(IsDyed)))
                where seen.Pixels < FewestPixels
                select $"{seen.Name} at {turn}: {seen.Pixels}");
        }
        sheet.Save("figures/profiles");
        Assert.Empty(hidden);

        Task<SKBitmap> Shoot(float turn, bool isDyed) => Studio.Shoot("figures/cell", () =>
        {
            foreach (var (index, heroine) in heroines.Index())
            {
                var figure = Stand(Load(heroine.Model), default, 180 - turn, "posePray", 0);
                // Each face is in the middle of its column, whatever her height. Neighbours stand apart, as hair minds whom it touches.
                var column = new Vector3((index - 3.5f) * 0.34f, 1.4f, index % 2);
                figure.Transform.LocalPosition += column - figure.FindBelow("Face")!.Transform.Position;
                if (isDyed)
                    figure.FindBelow("M_Face")!.Get<MeshRenderer>()!.Values.Set("_EyeColor", new Vector4(1, 0, 1, 1));
            }
            // From afar, so that all are seen from the same side.
            Look(1.4f, 0.34f, fieldOfView: 0.5f);
        }, frames: 6, Size * heroines.Count, Size);

        static bool IsDyed(SKColor pixel) => pixel.Green * 2 < Math.Min(pixel.Red, pixel.Blue);
    }
}
