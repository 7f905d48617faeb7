using System.Numerics;
using Nerith.Formats;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Models;

namespace Nerith.Makers.Tests;

/// <summary>What can be measured of a movement, in every frame that is baked. Lengths are metres.</summary>
public sealed class MotionTests
{
    static readonly FigureLibrary library = new(ContentFolder.Path);
    static readonly List<Character> cast = Character.ReadAll(ContentFolder.Path);

    /// <summary>By heroine; her second and third costume have their number after her name.</summary>
    static readonly Dictionary<string, Lazy<List<Frame>>> frames = cast.ToDictionary(
        character => Path.GetFileNameWithoutExtension(character.Source) + (character.Number > 1 ? character.Number : ""),
        character => new Lazy<List<Frame>>(() => Bake(character)));

    public static TheoryData<string> Costumes => [.. frames.Keys];

    public static TheoryData<string> Heroines => [.. frames.Keys.Where(name => char.IsLetter(name[^1]))];

    [Theory]
    [InlineData("pose low move 0 -9 0", "already")]
    [InlineData("override high move 0 9 0", "no pose \"high\"")]
    [InlineData("override low move 0 -9 0", null)]
    public void A_pose_replaces_another_only_when_it_says_so(string line, string? told)
    {
        var file = Path.GetTempFileName();
        File.WriteAllLines(file, ["pose low move 0 -5 0", line, "duck 1", "  0 is low"]);
        var error = Record.Exception(() =>
            Assert.Equal(-9, MotionLibrary.Of(file, name => Enum.Parse<Channel>(name, ignoreCase: true)).Single().At(Channel.Move, 0)[1]));
        File.Delete(file);
        if (told is null)
            Assert.Null(error);
        else
            Assert.Contains(told, Assert.IsType<InvalidDataException>(error).Message);
    }

    [Theory]
    [MemberData(nameof(Heroines))]
    public void A_foot_on_the_floor_never_slides(string heroine) => Check(heroine, frame =>
        from toes in (string[])["SK_L_Toes", "SK_R_Toes"]
        where frame.Before is not null && frame.Fights && !frame.Pose.Motion.Travels
        let way = (Start: frame.Before!.PositionOf(toes), End: frame.Bones.PositionOf(toes))
        where MathF.Max(way.Start.Y, way.End.Y) < frame.Bones.Rest(toes).Y + 0.003f
            && Vector3.Distance(way.Start, way.End) > 0.006f
        select $"{toes} slides");

    [Theory]
    [MemberData(nameof(Costumes))]
    public void Neither_she_nor_her_clothes_sink_into_the_floor(string heroine) => Check(heroine, frame =>
    {
        var posed = new Posed(frame.Bones);
        var lowest = frame.Body.All.MinBy(vertex => posed.PositionOf(vertex).Y);
        return posed.PositionOf(lowest).Y < -0.03f ? [$"{frame.Bones.Rig.Bones[lowest.Influences.Bones.Item1].Name} is below it"] : [];
    });

    /// <summary>The game lets a skirt swing outwards from where a clip puts it, and never inwards.</summary>
    [Theory]
    [MemberData(nameof(Costumes))]
    public void Knees_stay_under_a_skirt(string heroine) => Check(heroine, frame =>
    {
        if (!frame.Pose.Motion.Travels && frame.Pose.Motion.Name != "sit")
            return [];
        var posed = new Posed(frame.Bones);
        var cloth = frame.Body.Skirt.Select(corners => corners.Select(posed.PositionOf).ToArray()).ToArray();
        // Where cloth lies shortly behind the skin and none before it, the knee is through.
        return frame.Body.Knees.Any(vertex =>
        {
            var (place, outwards) = (posed.PositionOf(vertex), posed.NormalOf(vertex));
            return cloth.Any(triangle => Crosses(place, -0.07f * outwards, triangle))
                && !cloth.Any(triangle => Crosses(place, 0.4f * outwards, triangle));
        }) ? ["a knee is through the skirt"] : [];
    });

    /// <summary>Cloth that stood off the thighs, as an apron over a gown may, would hide them.</summary>
    [Fact]
    public void Hands_lie_on_the_lap_of_a_seated_figure()
    {
        const float PalmToBack = 0.025f;
        var frame = Bake(Person("townswoman")).First(frame => frame.Pose.Motion.Name == "sit");
        var posed = new Posed(frame.Bones);
        foreach (var (_, side) in FigureRig.Sides)
        {
            var hand = frame.Bones.PositionOf($"SK_{side}_Weapon") + PalmToBack * Vector3.UnitY;
            Assert.False(frame.Body.Skirt.Any(corners => Crosses(hand, 0.4f * Vector3.UnitY, [.. corners.Select(posed.PositionOf)])),
                $"cloth lies over the {side} hand");
        }
    }

    /// <summary>Where one meets no cloth from behind, or first its inner side, there is a hole.</summary>
    [Theory]
    [InlineData("farmer")]
    [InlineData("postman")]
    public void Trousers_are_closed_behind_a_thigh_that_swings_ahead(string name)
    {
        var frame = Bake(Person(name)).First(frame => frame.Pose.Motion.Name == "push");
        var posed = new Posed(frame.Bones);
        var cloth = frame.Body.Trousers.Select(corners => corners.Select(posed.PositionOf).ToArray()).ToArray();
        var holes = from side in FigureRig.Sides
                    from below in Enumerable.Range(0, 20)
                    let behind = frame.Bones.PositionOf($"SK_{side.Name}_UpperLeg") - new Vector3(0, below * 0.005f, 1)
                    let first = cloth.MinBy(triangle => Meets(behind, 2 * Vector3.UnitZ, triangle) ?? 1)!
                    where Meets(behind, 2 * Vector3.UnitZ, first) is null || Vector3.Cross(first[1] - first[0], first[2] - first[0]).Z > 0
                    select $"{side.Name} {below * 0.005f:0.000}";
        Assert.Empty(holes);
    }

    /// <summary>An armour stands out farther than a shirt.</summary>
    [Theory]
    [MemberData(nameof(Costumes))]
    public void A_hand_on_her_heart_touches_what_she_wears(string heroine) => Check(heroine, frame =>
    {
        if (frame.Pose.Motion.Name != "heart")
            return [];
        const float Near = 0.012f;
        var posed = new Posed(frame.Bones);
        var towards = -Near * Vector3.UnitZ.Turned(frame.Bones.World("SK_Spine02"));
        var chest = frame.Body.Chest.Select(corners => corners.Select(posed.PositionOf).ToArray()).ToArray();
        return frame.Body.Hand.Select(posed.PositionOf).Any(place => chest.Any(triangle => Crosses(place - towards, 2 * towards, triangle)))
            ? [] : ["the hand is off"];
    });

    [Fact]
    public void A_mantle_hangs_behind_her_armour_whatever_her_hands_do() => Check("adele", frame =>
        Behind(frame.Bones, "springMantle0_3") < Behind(frame.Bones, "springMantle0_2") - 0.03f ? ["it hangs into her legs"] : []);

    [Theory]
    [MemberData(nameof(Heroines))]
    public void A_weapon_keeps_out_of_her_body_and_the_floor(string heroine) => Check(heroine, frame =>
        from side in frame.ArmedSides
        let span = frame.Pose[Channel.Span]
        from along in Enumerable.Range((int)span[0], (int)(span[1] - span[0]))
        let place = frame.OnWeapon(side, along)
        from part in frame.PartsAt(place)
        select $"{side} weapon in {part}");

    [Theory]
    [MemberData(nameof(Heroines))]
    public void A_second_hand_is_on_the_haft_or_on_the_string(string heroine) => Check(heroine, frame =>
    {
        var haft = frame.Pose[Channel.Haft];
        var nock = frame.Pose[Channel.Nock];
        var gap = haft[0] > 0.999f ? Vector3.Distance(frame.Bones.PositionOf("SK_L_Weapon"), frame.OnWeapon("R", haft[1]))
            : nock[0] > 0.999f ? Vector3.Distance(frame.Bones.PositionOf("SK_R_Weapon"), frame.Bones.PositionOf(FigureRig.BowString))
            : 0;
        return gap > 0.02f ? [$"a hand is {gap:0.00} off"] : [];
    });

    [Theory]
    [MemberData(nameof(Heroines))]
    public void No_wrist_is_bent_double(string heroine) => Check(heroine, frame =>
        from side in FigureRig.Sides.Select(side => side.Name)
        let line = frame.Bones.Rest($"SK_{side}_Hand") - frame.Bones.Rest($"SK_{side}_LowerArm")
        let fingers = line.Turned(frame.Bones.Turns[frame.Bones.Rig[$"SK_{side}_Hand"]])
        where Vector3.Dot(line, fingers) < -0.1f * line.LengthSquared()
        select $"{side} wrist");

    [Theory]
    [MemberData(nameof(Heroines))]
    public void Blows_land_and_end_in_her_stance(string heroine)
    {
        var timings = new ClipTimings(ContentFolder.Path);
        var stance = frames[heroine].Value.First(frame => frame.Pose.Motion.Name == "battle").Bones;
        foreach (var clip in (string[])["attack1", "attack2", "attack3", "skill", "finisher", "cast"])
        {
            var timing = timings.Of(heroine, clip);
            Assert.InRange(timing.Impacts[0], 0.2f, timing.Impacts[^1]);
            Assert.InRange(timing.Impacts[^1], 0.2f, timing.Length - 0.2f);
            var end = frames[heroine].Value.Last(frame => frame.Pose.Motion.Name == clip).Bones;
            Assert.All((string[])["SK_L_Toes", "SK_R_Toes", "SK_L_Weapon", "SK_R_Weapon", "Face"],
                bone => Assert.True(Vector3.Distance(end.PositionOf(bone), stance.PositionOf(bone)) < 0.02f,
                    $"{clip} ends with {bone} elsewhere"));
        }
    }

    static void Check(string heroine, Func<Frame, IEnumerable<string>> faultsOf)
    {
        var faults = from frame in frames[heroine].Value
                     from fault in faultsOf(frame).Distinct()
                     group $"{frame.Pose.Time:0.00}" by $"{heroine} {frame.Pose.Motion.Name}: {fault}" into times
                     select $"{times.Key} at {string.Join(' ', times)}";
        if (string.Join('\n', faults) is { Length: > 0 } report)
            Assert.Fail(report);
    }

    static Character Person(string name) =>
        Character.People(ContentFolder.Path).Single(person => Path.GetFileNameWithoutExtension(person.Source) == name);

    static float Behind(Skeleton bones, string bone) =>
        -(bones.PositionOf(bone) - bones.PositionOf("SK_Hips")).TurnedBack(bones.World("SK_Hips")).Z;

    static List<Frame> Bake(Character character)
    {
        var model = Figure.Build(character, library);
        var motions = library.Motions.For(character.Heroine.Weapon, character.Heroine.Bearing)
            .ToDictionary(motion => motion.Name);
        var body = BodyParts.Of(model);
        var baked = new List<Frame>();
        var scale = character.Heroine.Height / (1 + Body.LongerLegs);
        foreach (var clip in model.Clips)
            foreach (var (key, time) in clip.Times.Index())
            {
                var bones = new Skeleton(model.Rig!);
                foreach (var (bone, turns) in clip.Turns.Index())
                    bones.Turns[bone] = turns?[key] ?? Quaternion.Identity;
                foreach (var (bone, shifts) in clip.Shifts.Append(new(0, clip.Moves)))
                    bones.Shifts[bone] = shifts[key];
                baked.Add(new(new(motions[clip.Name], time), bones, key > 0 ? baked[^1].Bones : null, body, scale));
            }
        return baked;
    }

    /// <summary>Whether a way from a place leads through a triangle.</summary>
    static bool Crosses(Vector3 place, Vector3 way, Vector3[] triangle) => Meets(place, way, triangle) is not null;

    /// <summary>The share of a way from a place after which it leads through a triangle.</summary>
    static float? Meets(Vector3 place, Vector3 way, Vector3[] triangle)
    {
        Vector3 first = triangle[1] - triangle[0], second = triangle[2] - triangle[0], start = place - triangle[0];
        var normal = Vector3.Cross(way, second);
        var scale = Vector3.Dot(first, normal);
        if (MathF.Abs(scale) < 1e-12f)
            return null;
        var across = Vector3.Cross(start, first);
        float u = Vector3.Dot(start, normal) / scale, v = Vector3.Dot(way, across) / scale, along = Vector3.Dot(second, across) / scale;
        return u >= 0 && v >= 0 && u + v <= 1 && along is > 0 and < 1 ? along : null;
    }

    /// <summary>
    /// All points of a figure, those before her knees and of her right hand, and the triangles of what hangs on the bones of the skirt,
    /// of the chest, and of hips and legs.
    /// </summary>
    sealed record BodyParts(Vertex[] All, Vertex[] Knees, Vertex[] Hand, Vertex[][] Skirt, Vertex[][] Chest, Vertex[][] Trousers)
    {
        public static BodyParts Of(Makers.Models.Model model)
        {
            var rig = model.Rig!;
            var knee = rig.Bones[rig["SK_L_LowerLeg"]].Position.Y;
            var meshes = model.Shapes.Single(shape => shape.Name == "M_Body").Surfaces.Select(surface => surface.Mesh).ToList();
            Vertex[] all = [.. meshes.SelectMany(mesh => mesh.Vertices)];
            var knees = all.Where(vertex =>
                MathF.Abs(vertex.Position.Y - knee) < 0.09f && vertex.Normal.Z > 0.3f && HangsOn(vertex, "Leg"));
            return new(all, [.. knees], [.. all.Where(vertex => HangsOn(vertex, "SK_R_Hand", "SK_R_Index", "SK_R_Fingers"))],
                TrianglesOn("springSkirt"), TrianglesOn("SK_Spine"), TrianglesOn("SK_Hips", "Leg"));

            Vertex[][] TrianglesOn(params string[] bones) => [.. meshes
                .SelectMany(mesh => mesh.Indices.Select(index => mesh.Vertices[index]).Chunk(3))
                .Where(triangle => triangle.All(vertex => HangsOn(vertex, bones)))];

            bool HangsOn(Vertex vertex, params string[] bones)
            {
                var ((a, b, c, d), weights) = (vertex.Influences.Bones, vertex.Influences.Weights);
                return Vector4.Dot(weights, new(By(a), By(b), By(c), By(d))) > 0.5f;

                float By(int index) => bones.Any(rig.Bones[index].Name.Contains) ? 1 : 0;
            }
        }
    }

    /// <summary>Where a figure's points are when its bones are turned.</summary>
    sealed class Posed(Skeleton bones)
    {
        readonly Matrix4x4[] moved = [.. bones.Rig.Bones.Select((bone, index) => Matrix4x4.CreateTranslation(-bone.Position)
            * Matrix4x4.CreateFromQuaternion(bones.World(index)) * Matrix4x4.CreateTranslation(bones.PositionOf(index)))];

        public Vector3 PositionOf(Vertex vertex) => Vector3.Transform(vertex.Position, MatrixOf(vertex));

        public Vector3 NormalOf(Vertex vertex) => Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, MatrixOf(vertex)));

        Matrix4x4 MatrixOf(Vertex vertex)
        {
            var ((a, b, c, d), weights) = (vertex.Influences.Bones, vertex.Influences.Weights);
            return moved[a] * weights.X + moved[b] * weights.Y + moved[c] * weights.Z + moved[d] * weights.W;
        }
    }

    sealed record Frame(Pose Pose, Skeleton Bones, Skeleton? Before, BodyParts Body, float Scale)
    {
        static readonly (string Name, string From, string To, float Radius)[] parts =
        [
            ("her trunk", "SK_Hips", "SK_Neck", 0.07f), ("her head", "SK_Head", "Face", 0.09f),
            ("her thigh", "SK_L_UpperLeg", "SK_L_LowerLeg", 0.05f), ("her thigh", "SK_R_UpperLeg", "SK_R_LowerLeg", 0.05f),
            ("her shin", "SK_L_LowerLeg", "SK_L_Foot", 0.035f), ("her shin", "SK_R_LowerLeg", "SK_R_Foot", 0.035f),
        ];

        readonly (string Name, Vector3 From, Vector3 To, float Radius)[] posed =
            [.. parts.Select(part => (part.Name, Bones.PositionOf(part.From), Bones.PositionOf(part.To), part.Radius))];

        public bool Fights => Pose.Has(Channel.Body);

        public IEnumerable<string> ArmedSides => FigureRig.Sides.Select(side => side.Name).Where(side => side == "L"
            ? Pose.Has(Channel.BladeL) || Pose.Has(Channel.PointL)
            : Pose.Has(Channel.BladeR) || Pose.Has(Channel.PointR));

        public Vector3 OnWeapon(string side, float along) =>
            Bones.PositionOf($"SK_{side}_Weapon") + Vector3.UnitZ.Turned(Bones.World($"SK_{side}_Weapon")) * along / 100 * Scale;

        public IEnumerable<string> PartsAt(Vector3 position) => position.Y < -0.03f ? ["the floor"] : posed
            .Where(part => Vector3.Distance(position, Turning.Nearest(part.From, part.To, position)) < part.Radius)
                .Select(part => part.Name);
    }
}
