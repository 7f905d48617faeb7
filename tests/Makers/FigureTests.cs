using System.Numerics;
using Nerith.Formats;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;

namespace Nerith.Makers.Tests;

public sealed class FigureTests
{
    static readonly List<Character> cast = Character.ReadAll(ContentFolder.Path);
    static readonly FigureLibrary library = new(ContentFolder.Path);

    /// <summary>By the character's id. To build one takes seconds; without clips, which nobody needs here, it is small enough to be kept.</summary>
    static readonly Dictionary<int, Lazy<Model>> models = cast.ToDictionary(character => character.Id, character => new Lazy<Model>(() =>
    {
        var model = Figure.Build(character, library);
        model.Clips.Clear();
        return model;
    }));

    public static TheoryData<int> Heroines =>
        [.. cast.Where(character => character.Number == 3).Select(character => character.Id)];

    [Theory]
    [MemberData(nameof(Heroines))]
    public void Every_heroine_can_be_built_and_stands_on_the_ground(int id)
    {
        var character = cast.Single(character => character.Id == id);
        var heroine = character.Heroine;
        var model = models[character.Id].Value;
        var vertices = model.Shapes.SelectMany(shape => shape.Surfaces).SelectMany(surface => surface.Mesh.Vertices).ToList();
        Assert.All(vertices, vertex => Assert.True(
            float.IsFinite(vertex.Position.LengthSquared()) && MathF.Abs(vertex.Normal.Length() - 1) < 0.01f
                && vertex.Uv is { X: >= 0 and <= 1, Y: >= 0 and <= 1 },
            $"broken vertex {vertex.Position}, normal {vertex.Normal}, uv {vertex.Uv}"));
        Assert.InRange(vertices.Min(vertex => vertex.Position.Y), -0.005f, 0.005f);
        Assert.InRange(vertices.Max(vertex => vertex.Position.Y), heroine.Height * 0.98f, heroine.Height * 1.12f);
        Assert.InRange(model.TriangleCount, 6000, 18000);
        // Tears that ran on past the chin would have no place to lie.
        Assert.All(model.Shapes.SelectMany(shape => shape.Morphs), morph =>
            Assert.True(morph.Offsets.All(offset => float.IsFinite(offset.LengthSquared())), $"broken face {morph.Name}"));
    }

    /// <summary>With the head of a child, a grown-up beside the heroines looks like a doll.</summary>
    [Theory]
    [InlineData("farmer", 6.6f, 7.6f)]
    [InlineData("elder", 6.4f, 7.4f)]
    [InlineData("milkmaid", 6.0f, 6.4f)]    // as young as the heroines
    [InlineData("girl", 3.5f, 5)]
    public void People_are_as_many_heads_high_as_they_are_old(string name, float least, float most)
    {
        var person = Character.People(ContentFolder.Path).Single(person => Path.GetFileNameWithoutExtension(person.Source) == name);
        var face = Figure.Build(person, library).Shapes.Single(shape => shape.Name == "M_Face");
        var chin = face.Surfaces.SelectMany(surface => surface.Mesh.Vertices).Min(vertex => vertex.Position.Y);
        Assert.InRange(person.Heroine.Height / (person.Heroine.Height - chin), least, most);
    }

    /// <summary>An edge that stood off the forehead would show the hair's dark inside.</summary>
    [Theory]
    [InlineData("elder")]
    [InlineData("weaver")]
    [InlineData("grandfather")]
    [InlineData("nora")]
    [InlineData("littleKarin")]    // tied, below a fringe
    public void Hair_that_is_combed_back_springs_from_the_forehead(string name)
    {
        var person = Character.People(ContentFolder.Path).Single(person => Path.GetFileNameWithoutExtension(person.Source) == name);
        var head = new HeadShape(person.Heroine.FaceNow);
        var hair = library.Cut(person.Heroine.Hair).OfType<Combed>().Single().Build();
        var edge = hair.Vertices.Max(vertex => vertex.Uv.Y);
        var hairline = hair.Vertices.Where(vertex => vertex.Uv.Y == edge).Select(vertex => vertex.Position)
            .Where(at => at.Z > 0.1f).ToList();
        Assert.NotEmpty(hairline);
        Assert.All(hairline, at => Assert.True(at.Z < head.OnFace(at.X, at.Y).Z, $"the hairline stands off the skin at {at}"));
    }

    /// <summary>Where strands were pushed past each other, they would fold and show their undersides.</summary>
    [Theory]
    [InlineData("long")]
    [InlineData("bob")]
    [InlineData("braid")]
    [InlineData("short")]
    [InlineData("mane")]
    [InlineData("wavy")]
    public void Strands_run_on_from_a_parting_without_a_fold(string cut)
    {
        var parting = library.Cut(cut).OfType<Parting>().Single();
        var skull = new Curtain("Skull") { Temples = 0 };
        var crown = skull.At(0, 0);
        for (var angle = 0; angle < 360; angle += 5)
        {
            var distances = Enumerable.Range(1, 50)
                .Select(step => Vector3.Distance(crown, parting.Move(skull.At(float.DegreesToRadians(angle), step * 0.02f)))).ToList();
            Assert.All(distances.Zip(distances.Skip(1)), pair =>
                Assert.True(pair.First < pair.Second, $"the strand at {angle} turns back to the crown"));
        }
    }

    [Fact]
    public void A_second_point_of_a_lock_is_on_the_other_side_of_its_pair()
    {
        var ends = new Pair(30, 20, 1.2f) { Left = 0.1f }.Strands.Select(strand =>
            strand.Build(new Curtain("Front"), 0, (_, _) => default).Vertices[^1].Position).ToList();
        var axis = new Curtain("Front").At(float.DegreesToRadians(30), 1.1f);
        Assert.True(ends[0].X > axis.X && ends[1].X < -axis.X, $"{ends[0]} and {ends[1]} beside {axis}");
    }

    /// <summary>Straight up between the legs, a camera sees cloth that is well below the hips.</summary>
    [Fact]
    public void Nobody_looks_up_a_skirt()
    {
        const float Hips = 0.47f;
        var open = from character in cast
            where !character.Costume.Wears.Contains("brawler")    // wears trousers
            let meshes = models[character.Id].Value.Shapes.SelectMany(shape => shape.Surfaces).Select(surface => surface.Mesh).ToList()
            from z in (float[])[-0.06f, -0.03f, 0.001f, 0.03f, 0.06f]
            let height = meshes.Min(mesh => LowestAbove(mesh, new(0.001f, z)))
            where height > Hips * character.Heroine.Height
            select $"{character.Name} {character.Number}: {height:0.00} at {z}";
        Assert.Empty(open);
    }

    /// <summary>The height of a mesh's lowest triangle above a point of the floor.</summary>
    static float LowestAbove(Mesh mesh, Vector2 point)
    {
        var lowest = float.PositiveInfinity;
        for (var index = 0; index < mesh.Indices.Count; index += 3)
        {
            var (a, b, c) = (Corner(0), Corner(1), Corner(2));
            var (ab, ac, offset) = (Flat(b - a), Flat(c - a), point - Flat(a));
            var area = Cross(ab, ac);
            var (toB, toC) = (Cross(offset, ac) / area, Cross(ab, offset) / area);
            if (toB >= 0 && toC >= 0 && toB + toC <= 1)
                lowest = MathF.Min(lowest, a.Y + (b.Y - a.Y) * toB + (c.Y - a.Y) * toC);

            Vector3 Corner(int corner) => mesh.Vertices[mesh.Indices[index + corner]].Position;
        }
        return lowest;

        static Vector2 Flat(Vector3 position) => new(position.X, position.Z);
        static float Cross(Vector2 one, Vector2 other) => one.X * other.Y - one.Y * other.X;
    }

    [Theory]
    [InlineData(5.4f, 68.5f, 9.6f)]    // on her chest
    [InlineData(15, 79, 9)]            // waving
    [InlineData(5, 55.5f, -10)]        // behind her back
    public void A_hand_arrives_where_it_reaches_and_its_thumb_points_where_it_aims(float outwards, float up, float forwards)
    {
        var figure = new FigureRig(new Body(), new Face(new()));
        var arm = Reaching.Arm([outwards, up, forwards]);
        var hand = Reaching.Aim(arm, [0.6f, 0.8f, 0]);
        var motion = new Motion("reach", 1, isLoop: true);
        motion.Set(Channel.ArmR, new(0, arm));
        motion.Set(Channel.HandR, new(0, hand));
        var bones = Poser.Solve(figure, new(motion, 0));
        Assert.InRange(Vector3.Distance(bones.PositionOf("SK_R_Hand"), new Vector3(-outwards, up, forwards) / 100), 0, 0.001f);
        Assert.InRange(Vector3.Distance(Vector3.UnitZ.Turned(bones.World("SK_R_Hand")), new(-0.6f, 0.8f, 0)), 0, 0.01f);
    }

    [Fact]
    public void Age_bends_the_back_and_leaves_the_eyes_ahead()
    {
        var (young, old) = (Stand(stoop: 0), Stand(stoop: 7));
        Assert.True(old.PositionOf("Face").Z > young.PositionOf("Face").Z + 0.01f);
        Assert.InRange(Vector3.UnitZ.Turned(old.World("SK_Head")).Y, -0.06f, 0.06f);

        static Skeleton Stand(float stoop) =>
            Poser.Solve(new FigureRig(new Body(), new Face(new())) { Stoop = stoop }, new(new Motion("stand", 1, isLoop: true), 0));
    }

    [Theory]
    [InlineData("Skirt 0.6", "begins with: Top Bottom")]
    [InlineData("Skirt 0.6 0.3 pleats=4", "no \"pleats\"")]
    [InlineData("Skirt 0.6 0.3 points=4", "needs 2 numbers")]
    [InlineData("Shoes | mauve", "mauve")]
    [InlineData("use cloak", "\"cloak\"; there are gown")]
    [InlineData("Shoe", "there is no record \"Shoe\"")]
    public void A_fault_in_the_wardrobe_is_told_with_its_line(string line, string told)
    {
        var file = Path.GetTempFileName();
        File.WriteAllLines(file, ["# An outfit.", "gown", "  Shoes", "  " + line]);
        var error = Assert.Throws<InvalidDataException>(() => Notation.Read<Piece>([file]));
        File.Delete(file);
        Assert.Contains(":4: ", error.Message);
        Assert.Contains(told, error.Message);
    }
}
