using System.Numerics;
using Nerith.Battle;
using Nerith.Formats;
using Nerith.Makers.MasterData;
using Nerith.Makers.Models;
using Nerith.Makers.Stages;
using static Nerith.Master.MasterData0.Types;

namespace Nerith.Makers.Tests;

public sealed class StageTests : IDisposable
{
    static readonly string folder = ContentFolder.At("Stages");
    static readonly string[] kit = [.. Directory.GetFiles(Path.Combine(folder, "Kit")).Order()];

    readonly DirectoryInfo scratch = Directory.CreateTempSubdirectory("stage");

    public void Dispose() => scratch.Delete(recursive: true);

    [Fact]
    public void Every_field_of_battle_is_level_and_leaves_room_for_cameras()
    {
        var backgrounds = MasterPacker.Read().Rows<MBattleBackgroundView>().Select(row => row.Name).ToHashSet();
        var fields = Directory.GetFiles(folder, "*.stage").Select(file => new StagePlan(file, kit))
            .Where(plan => plan.Scenes.Keys.Any(backgrounds.Contains)).ToList();
        Assert.NotEmpty(fields);
        Assert.All(fields, plan =>
        {
            var vertices = VerticesOf(new StageBuilder(plan).Build());
            Assert.DoesNotContain(vertices, vertex => !float.IsFinite((vertex.Position + vertex.Normal).LengthSquared()));
            // Boughs may hang over it, and grass may reach the ankles.
            var middle = vertices.Select(vertex => vertex.Position)
                .Where(position => position is { X: > -7 and < 7, Z: > -4 and < 4, Y: < 2.2f }).ToList();
            Assert.True(middle.Count(position => MathF.Abs(position.Y) < 0.001f) > 50, $"{plan.Name} has no floor");
            Assert.True(middle.TrueForAll(position => position.Y < 0.3f),
                $"{plan.Name}: something stands at {middle.MaxBy(position => position.Y)}");
            // glTF has x to the left.
            var barring = vertices.Select(vertex => vertex.Position * new Vector3(-1, 1, 1)).Where(CameraRoom.IsBarredBy)
                .ToList();
            Assert.True(barring.Count == 0, $"{plan.Name}: something before the cameras at {barring.FirstOrDefault()}");
        });
    }

    [Fact]
    public void A_floor_is_darker_beside_a_wall_and_lit_under_a_lamp()
    {
        var floor = VerticesOf(Build("paint plain #FFFFFF vary=0 look=paving", "lathe plain ground of=9:0,0:0 sides=8",
            "box stone at=0,0,3 of=6,2,.4", "lamp shine at=0,1,-4 reach=3"))
                .Where(vertex => vertex is { Position.Y: 0, Normal.Y: > 0.9f }).ToList();
        Vertex Near(float z) => floor.MinBy(vertex => Vector3.Distance(vertex.Position, new(0, 0, z)));

        Assert.Equal(1, Near(0).Tint!.Value.X, 0.01f);
        Assert.True(Near(2.7f).Tint!.Value.X < 0.9f);
        Assert.Equal(0, Near(0).Uv.X);
        Assert.True(Near(-4).Uv.X > 0.2f);
    }

    [Fact]
    public void Leaves_name_their_corners_unless_they_were_cut()
    {
        // The second leaves are so large that baked light needs more vertices on them.
        var model = Build("leaves leaf at=0,3,0 of=1,1 count=30 each=.3", "leaves leaf at=0,12,0 of=1,1 count=5 each=6");
        var triangles = model.Shapes.SelectMany(static shape => shape.Surfaces).Where(static surface => surface.Look == "foliage")
            .SelectMany(static surface => surface.Mesh.Triangles())
            .GroupBy(static corners => string.Concat(corners.Select(static vertex => (int)MathF.Round(vertex.Outline * 255) & 7).Order()))
            .ToDictionary(static kind => kind.Key, static kind => kind.Count());
        Assert.Equal(["000", "123", "134"], triangles.Keys.Order());
        Assert.Equal((30, 30), (triangles["123"], triangles["134"]));
    }

    [Fact]
    public void Sunlight_lies_on_the_floor_where_the_window_lets_it_in()
    {
        // At 45 degrees, a window from 1 m to 5.5 m above the floor lights what is as far away from it.
        var lit = VerticesOf(Build("sunlight linen at=0,1,10 of=3,3,1.5 from=45,0"))
            .Where(vertex => vertex.Normal.Y > 0.9f && vertex.Tint!.Value.X > 0).Select(vertex => vertex.Position).ToList();

        Assert.All(lit, position => Assert.True(position is { Y: < 0.1f, X: > -1.5f and < 1.5f, Z: > 4.5f and < 9 }, $"{position}"));
        Assert.Equal(9, lit.Max(position => position.Z), 0.2f);
        Assert.Equal(4.5f, lit.Min(position => position.Z), 0.3f);
    }

    [Fact]
    public void Water_begins_at_the_land_and_is_shallow_there()
    {
        var model = Build("land grass flat=8 water=-.5 reach=200 beach=stone", "  hollow at=0,0 size=900,-3,900");
        var lake = model.Shapes.Single(static shape => shape.Name == "lake").Surfaces.Single().Mesh.Vertices;
        var line = VerticesOf(model).Where(static vertex => MathF.Abs(vertex.Position.Y + 0.5f) < 0.001f).Except(lake).ToList();
        Assert.NotEmpty(line);
        Assert.All(line, dry =>
        {
            var nearest = lake.MinBy(wet => Vector3.Distance(wet.Position, dry.Position));
            // Edges of the land are halved where they are longer than a metre, those of the water aren't.
            Assert.True(Vector3.Distance(nearest.Position, dry.Position) < 0.5f, $"there is a gap at {dry.Position}");
            Assert.Equal(0, nearest.Outline, 0.05f);
        });
        Assert.All(lake.Where(static wet => wet.Position.Length() > 40), static wet => Assert.Equal(1, wet.Outline, 0.05f));
    }

    [Fact]
    public void Cloth_leaves_room_for_arms_in_front()
    {
        var mantle = VerticesOf(Build("drape stone of=.3:.3:.3:0:.01:90,.1:.1:.1:1:0:40"));
        Assert.Contains(mantle, static vertex => vertex.Position is { Y: < 0.1f, Z: < -0.2f });
        Assert.DoesNotContain(mantle, static vertex => vertex.Position is { Y: < 0.1f, Z: > 0, X: > -0.15f and < 0.15f });
    }

    [Fact]
    public void Limbs_flow_into_each_other_and_have_their_like_on_the_other_side()
    {
        // Two balls that don't touch, and an arm.
        var body = VerticesOf(Build("soft stone twin blend=.3 of=0:.5:0:.5:0:.5:0:.5,0:1.55:0:.5:0:1.55:0:.5,.4:1.5:0:.2:1:1.5:0:.1"));
        Assert.Contains(body, static vertex => vertex.Position.Y is > 1 and < 1.05f);
        Assert.Equal(body.Max(static vertex => vertex.Position.X), -body.Min(static vertex => vertex.Position.X), 0.05f);
        Assert.True(body.Max(static vertex => vertex.Position.X) > 1);
    }

    [Fact]
    public void A_cat_on_a_stage_costs_no_more_than_its_cameras_see()
    {
        var cat = Build("soft stone of=0:.08:-.09:.08:0:.085:.05:.066,.06:.035:-.12:.035:.06:.035:.12:.03");
        Assert.InRange(cat.TriangleCount, 200, 3_000);
        Assert.Equal(-0.17f, VerticesOf(cat).Min(static vertex => vertex.Position.Z), 0.003f);
    }

    [Fact]
    public void A_thing_has_as_many_triangles_as_one_sees_whatever_it_is_measured_in()
    {
        // The same ball and arm, a metre and a centimetre long, and a row of five.
        string[] lines = ["part large", "  soft stone of=0:.3:0:.3:0:.7:0:.3,0:.7:0:.08:.5:.7:0:.05",
            "part small", "  soft stone of=0:.003:0:.003:0:.007:0:.003,0:.007:0:.0008:.005:.007:0:.0005", "part many", "  large row=5 to=5,0,0"];
        var (large, small, many) = (BuildProp("large", lines), BuildProp("small", lines), BuildProp("many", lines));
        Assert.InRange(large.TriangleCount, 500, 8_000);
        Assert.InRange(small.TriangleCount, large.TriangleCount * 0.8, large.TriangleCount * 1.25);
        Assert.InRange(many.TriangleCount, large.TriangleCount, 20_000);
        // It is as large and as round as before.
        Assert.Equal(1, VerticesOf(large).Max(static vertex => vertex.Position.Y), 0.002f);
        Assert.All(VerticesOf(large).Where(static vertex => vertex.Position.Y < 0.3f),
            static vertex => Assert.Equal(0.3f, Vector3.Distance(vertex.Position, new(0, 0.3f, 0)), 0.002f));
    }

    [Theory]
    [InlineData("box stone of=2,2,6", true)]
    [InlineData("box stone of=1,1,1 at=0,1,0", false)]
    [InlineData("box stone of=1,.2,1", false)]
    [InlineData("box stone of=2,3,2", false)]
    public void A_thing_casts_a_shadow_if_it_stands_on_the_ground_and_is_neither_low_nor_a_wall(string form, bool casts) =>
        Assert.Equal(casts, BuildProp("thing", "part thing", $"  {form}").Shapes.Exists(static shape => shape.HasShadow));

    [Fact]
    public void What_is_too_heavy_is_told_with_its_line() =>
        Assert.StartsWith("test.props:2: heap has ", Assert.Throws<InvalidDataException>(() =>
            BuildProp("heap", "paint plain #FFFFFF", "part heap", "  leaves plain of=.2 count=20000 each=.02")).Message);

    [Theory]
    [InlineData("tre at=1,2", "\"tre\" is neither a part")]
    [InlineData("tree sise=2", "tree has no value \"sise\"")]
    [InlineData("tree leaf=plaid", "there is no paint \"plaid\"")]
    [InlineData("tree at=1,north", "\"north\" is not a number")]
    [InlineData("lathe stone of=1:0,2", "of= needs items of 2 numbers")]
    [InlineData("scene Somewhere dusk", "there is no mood \"dusk\"")]
    public void A_fault_is_told_with_its_line(string line, string told) =>
        Assert.StartsWith($"test.stage:2: {told}",
            Assert.Throws<InvalidDataException>(() => Build("# A comment.", line)).Message);

    Model Build(params string[] lines)
    {
        var file = Path.Combine(scratch.FullName, "test.stage");
        File.WriteAllLines(file, lines);
        return new StageBuilder(new StagePlan(file, kit)).Build();
    }

    Model BuildProp(string part, params string[] lines)
    {
        var file = Path.Combine(scratch.FullName, "test.props");
        File.WriteAllLines(file, lines);
        return new StageBuilder(new StagePlan(file, kit)).BuildProp(Line.ReadAll(file).Single(line => line.Words is ["part", var name] && name == part));
    }

    static List<Vertex> VerticesOf(Model model) => [.. model.Meshes.SelectMany(mesh => mesh.Vertices)];
}
