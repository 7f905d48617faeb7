/*
 * Visits the spots read from the content folder and checks that place, cast and light fit
 * together. The opening script sets up three characters, who stay while STAGE brings one spot
 * after another to the origin, at changing times of day. Position, turn, sun and the brightness of
 * a face are checked by number, and a wide and a medium picture of each spot go into one sheet.
 */
using System.Numerics;
using Nerith.ADV;
using Nerith.Makers.Places;

namespace Nerith.Game.Tests;

/// <summary>Every place where people talk, as build/pictures/scenario/spots.png shows it.</summary>
public class SpotTests
{
    /// <summary>
    /// The order carries the ids: meadow is 1, terrace 2. It must also match the order of the spots
    /// named main.
    /// </summary>
    static readonly string[] stages = "meadow terrace hall market library forest lake cave ruins peak arena tower lane grove".Split(' ');
    static readonly string[] times = ["Morning", "Noon", "Evening", "Night"];

    [Fact]
    public async Task Every_spot_comes_to_the_origin_with_its_faces_in_the_light()
    {
        await using var player = await Story.Play("""
            SCENARIO | START | | 3D
            STAY name=1 position=C1
            STAY name=3 position=L1
            STAY name=7 position=R2
            SCENARIO | END
            """);
        await player.WaitForEnd();
        var spots = Spot.ReadAll(ContentFolder.Path);
        Assert.Equal(stages, spots.Where(spot => spot.Name == "main").Select(spot => spot.Stage));

        using var sheet = new PictureGrid(spots.Count * 2, columns: 6, width: 400, height: 225);
        foreach (var (index, spot) in spots.Index())
        {
            var id = Array.IndexOf(stages, spot.Stage) + 1;
            var time = times[index % times.Length];
            await Run($"STAGE name={id} | {spot.Name} | 0,0,0\nSTAGE_TIME name={id} | {time}\nMOVE_CAMERA | | 0 | Wide");
            var root = Story.Host.StageRoot.Transform;
            Assert.True(Vector3.Distance(spot.Position, root.Position) < 0.01f, $"{spot} lies at {root.Position}");
            // The remainder lies between -180 and 180, so a full turn of 360 counts as no
            // difference.
            Assert.Equal(0, MathF.IEEERemainder(root.WorldAngles.Y - 180 - spot.Turn, 360), 0.1);
            Assert.True(Vector3.Dot(Light.Key!.Transform.Forward, root.Forward) < -0.3f, $"The sun is behind those at {spot}");
            using var wide = await player.Look();
            await Run("MOVE_CAMERA | | 0 | C1");
            using var medium = await player.Look();
            sheet.Add(wide, $"{spot.Stage} {spot.Name} {time}");
            sheet.Add(medium);
            Assert.InRange(Cheek(medium), 0.5f, 0.98f);
            // A stage is removed only when the next spot lies elsewhere or there is none, so spots
            // of one stage share it.
            if (spots.ElementAtOrDefault(index + 1)?.Stage != spot.Stage)
                await Run($"STAGEOUT name={id}");
        }
        sheet.Save("scenario/spots");

        Task Run(string rows)
        {
            Story.Begin($"{rows}\nSCENARIO | END");
            return player.WaitForEnd();
        }
    }

    /// <summary>How bright the face of her in the middle is, from 0 to 1.</summary>
    static float Cheek(SkiaSharp.SKImage look)
    {
        var face = Story.Host.FindTargetTransform(ADVCmds.TargetTransformType.CHARA, "1", "Face")!;
        var at = Camera.Main!.WorldToViewport(face.Position - Vector3.UnitY * 0.05f);
        using var pixels = SkiaSharp.SKBitmap.FromImage(look);
        // Viewport height counts from the bottom and pixel rows from the top, hence 1 - Y. The
        // divisor 765 is three channels of 255.
        var skin = pixels.GetPixel((int)(at.X * look.Width), (int)((1 - at.Y) * look.Height));
        return (skin.Red + skin.Green + skin.Blue) / 765f;
    }
}
