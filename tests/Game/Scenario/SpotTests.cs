using System.Numerics;
using Nerith.ADV;
using Nerith.Makers.Places;
using Nerith.Robot;

namespace Nerith.Game.Tests;

/// <summary>Every place where people talk, as the sheets in build/pictures/scenario/spots show it.</summary>
public class SpotTests
{
    static readonly string[] stages = "meadow terrace hall market library forest lake cave ruins peak arena tower".Split(' ');
    static readonly string[] times = ["Morning", "Noon", "Evening", "Night"];

    [Fact]
    public async Task Every_spot_comes_to_the_origin_and_its_faces_can_be_read_at_any_hour()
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

        foreach (var (page, some) in spots.Chunk(5).Index())
        {
            using var sheet = new PictureGrid(some.Length * 4, columns: 4, width: 500, height: 281);
            foreach (var spot in some)
            {
                var id = Array.IndexOf(stages, spot.Stage) + 1;
                await Run($"STAGE name={id} | {spot.Name} | 0,0,0");
                var root = Story.Host.StageRoot.Transform;
                Assert.True(Vector3.Distance(spot.Place, root.Position) < 0.01f, $"{spot} lies at {root.Position}");
                Assert.Equal(0, MathF.IEEERemainder(root.WorldAngles.Y - 180 - spot.Turn, 360), 0.1);
                foreach (var (time, camera) in times.Zip(["L1", "Wide", "R2", "C1"]))
                {
                    await Run($"STAGE_TIME name={id} | {time}\nMOVE_CAMERA | | 0 | {camera}");
                    using var look = await player.Look();
                    sheet.Add(look, $"{spot.Stage} {spot.Name} {time}");
                    if (camera != "Wide")
                        Assert.InRange(CheekOf(camera, look), 0.45f, 0.98f);
                }
                await Run($"STAGEOUT name={id}");
            }
            sheet.Save($"scenario/spots/{page}");
        }

        Task Run(string rows)
        {
            Story.Begin($"{rows}\nSCENARIO | END");
            return player.WaitForEnd();
        }
    }

    /// <summary>How bright the face of her who stands at a place is, from 0 to 1.</summary>
    static float CheekOf(string place, SkiaSharp.SKImage look)
    {
        var who = place switch { "C1" => "1", "L1" => "3", _ => "7" };
        var face = Story.Host.FindTargetTransform(ADVCmds.TargetTransformType.CHARA, who, "Face")!;
        var at = Camera.Main!.WorldToViewport(face.Position - Vector3.UnitY * 0.05f);
        using var pixels = SkiaSharp.SKBitmap.FromImage(look);
        var skin = pixels.GetPixel((int)(at.X * look.Width), (int)((1 - at.Y) * look.Height));
        return (skin.Red + skin.Green + skin.Blue) / 765f;
    }
}
