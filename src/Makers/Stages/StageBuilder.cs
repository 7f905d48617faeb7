using System.Collections.Immutable;
using System.Numerics;
using System.Text.Json.Nodes;
using Nerith.Battle;
using Nerith.Makers.Forms;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Builds the model of a stage from its plan.</summary>
sealed class StageBuilder(StagePlan plan)
{
    const int DeepestPart = 8;

    /// <summary>
    /// The triangles that a thing may have, about as many as a heroine; and one that fills the picture, such as a wall, a heap or a crowd.
    /// </summary>
    const int MostTriangles = 20_000, MostOfLarge = 60_000;

    /// <summary>How many metres a thing is large that fills the picture.</summary>
    const float Large = 1;

    /// <summary>
    /// Which things cast a shadow, in metres: how far their feet may be from the ground, and how low and how high they may be. A coach is
    /// just as high, a wall is higher. Bowls and cups are lower: of theirs, which is often seen from near, only scraps would show.
    /// </summary>
    const float Footing = 0.06f, Lowest = 0.3f, Highest = 2.6f;

    /// <summary>By how many metres soft bodies of a stage may differ: a pixel for a camera that is a metre and a half away.</summary>
    const float StageTolerance = 0.001f;

    /// <summary>Metres from the middle of a stage within which one sees the sprays of conifers.</summary>
    const float Detailed = 20;

    readonly Scenery scenery = new();

    /// <summary>The meshes and lamps of the present copy, which are added once it is complete.</summary>
    readonly List<Action> pieces = [];

    bool isInTheWay, isProp;
    Land? land;
    Mesh? ground;

    public Model Build()
    {
        foreach (var line in plan.Things)
            if (line.Word(0) == "land")
                Lay(line);
            else if (line.Word(0) == "band")
                LayBand(line);
            else
                // Every line has random numbers of its own, so that a change to one leaves the others as they are.
                Place(line, Matrix4x4.Identity, plan.Paints.ToImmutableDictionary(), new Random(SeedOf(line)), 0);
        var model = new Model { Name = plan.Name, Extras = new JsonObject { ["moods"] = plan.Moods.DeepClone() } };
        model.Shapes.AddRange(scenery.Finish());
        return model;
    }

    /// <summary>
    /// Builds one part of the stage as a model of its own, without a sky. It casts a shadow if it has its foot at 0, like a cart or
    /// a cat, and is neither as low as a cup nor as high as a wall.
    /// </summary>
    public Model BuildProp(Line part)
    {
        isProp = true;
        var paints = plan.Paints.ToImmutableDictionary(static paint => paint.Key, static paint => paint.Value.SeenNear());
        foreach (var line in plan.Parts[part.Word(1)])
            Place(line, Matrix4x4.Identity, paints, new Random(SeedOf(line)), 1);
        Settle();
        var model = new Model { Name = part.Word(1) };
        var shapes = scenery.Finish().ToList();
        var places = shapes.SelectMany(static shape => shape.Surfaces).SelectMany(static surface => surface.Mesh.Vertices)
            .Select(static vertex => vertex.Position).ToList();
        var (low, high) = (places.Aggregate(Vector3.Min), places.Aggregate(Vector3.Max));
        var size = MathF.Max(Vector3.Distance(low, high), 0.01f);
        var stands = MathF.Abs(low.Y) < Footing && high.Y is > Lowest and < Highest;
        model.Shapes.AddRange(shapes.Select(shape => shape with { HasShadow = stands && shape.HasShadow }));
        Simplification.Apply(model, size, MostTriangles);
        var most = size < Large ? MostTriangles : MostOfLarge;
        return model.TriangleCount <= most ? model
            : throw part.Fault($"{model.Name} has {model.TriangleCount:N0} triangles, and may have {most:N0}; give it fewer copies, sides or joints");
    }

    static int SeedOf(Line line) =>
        line.Word(0).Sum(letter => letter) + (int)line.Number("seed") * 1000 + (int)line.Pair("radius").Y;

    void Lay(Line line)
    {
        land = new(line);
        var paint = PaintOf(line, line.Word(1), plan.Paints);
        var worn = PaintOf(line, line.Text("worn") ?? line.Word(1), plan.Paints);
        ground = land.Shape(paint, worn);
        if (land.Water is { } level)
        {
            scenery.Flood(Shore.Water(ground, level, PaintOf(line, "water", plan.Paints)), level);
            if (line.Text("beach") is { } beach)
            {
                var sand = PaintOf(line, beach, plan.Paints);
                (ground, var strip) = Shore.Divide(ground, level, sand);
                scenery.Add(strip, sand, isGround: true);
            }
        }
        scenery.Add(ground, paint.WornTo(worn), isGround: true);
        RefuseUnread(line);
    }

    void LayBand(Line line)
    {
        var paints = line.Words.Skip(1).Select(name => PaintOf(line, name, plan.Paints)).ToList();
        if (paints.Count == 0)
            throw line.Fault("a band needs a paint");
        scenery.Add(Bands.Lay(line, paints, ground ?? throw line.Fault("there is no land in an earlier line")), paints[0], isGround: true);
        RefuseUnread(line);
    }

    void Place(Line line, Matrix4x4 parent, ImmutableDictionary<string, Paint> paints, Random random, int depth)
    {
        if (depth > DeepestPart)
            throw line.Fault($"\"{line.Word(0)}\" is a part of itself");
        // leaf=blossom gives all below this line another paint.
        var inside = paints.SetItems(line.Values.Keys.Where(name => paints.ContainsKey(name)
            && char.IsLetter(line.Values[name][0]))
            .Select(name => KeyValuePair.Create(name, PaintOf(line, line.Text(name)!, paints))));
        var poses = Placing.Of(line, depth == 0 ? land : null, random).Select(pose => pose * parent).ToList();
        var hasRoom = poses.Count == 0;
        foreach (var pose in poses)
        {
            if (plan.Parts.TryGetValue(line.Word(0), out var body))
                body.ForEach(part => Place(part, pose, inside, random, depth + 1));
            else
                Draw(line, pose, inside, random);
            if (depth == 0)
                hasRoom |= Settle();
        }
        if (depth == 0 && !hasRoom)
            throw line.Fault("it would stand where the cameras of battles do");
        if (poses.Count > 0)
            RefuseUnread(line);
    }

    /// <summary>
    /// Adds the present copy, unless it would stand before the cameras of battles. Returns whether it was added.
    /// </summary>
    bool Settle()
    {
        var hasRoom = !(plan.IsField && isInTheWay);
        if (hasRoom)
            pieces.ForEach(add => add());
        pieces.Clear();
        isInTheWay = false;
        return hasRoom;
    }

    void Draw(Line line, Matrix4x4 pose, ImmutableDictionary<string, Paint> paints, Random random)
    {
        if (line.Word(0) == "clouds")
        {
            var clouds = CloudSea.Of(line).Transform(pose);
            pieces.Add(() => scenery.AddClouds(clouds));
            return;
        }
        var paint = PaintOf(line, line.Words.ElementAtOrDefault(1) ?? throw Unknown(line), paints);
        if (line.Word(0) == "lamp")
        {
            var scale = Vector3.TransformNormal(Vector3.UnitY, pose).Length();
            var reach = line.Number("reach") * scale;
            var halo = line.Number("halo", 0.6f) * scale;
            pieces.Add(() => scenery.AddLamp(pose.Translation, reach, halo, paint.At(0.5f)));
            return;
        }
        if (line.Word(0) == "sunlight")
        {
            var (panes, shafts) = Sunlight.Through(line, pose, paint);
            pieces.Add(() => scenery.LetIn(panes, shafts));
            return;
        }
        var mesh = line.Word(0) switch
        {
            "box" => Solids.Box(line),
            "lathe" => Solids.Lathe(line, random),
            "arch" => Solids.Arch(line, random),
            "gable" => Solids.Gable(line),
            "rod" => Solids.Rod(line),
            "petals" => Growth.Petals(line, paint, random),
            "drape" => SoftSolids.Drape(line),
            "soft" => isProp ? plan.BodyOf(line).Copy() : Simplification.Of(plan.BodyOf(line), StageTolerance),
            "curtain" => Furnishings.Curtain(line),
            "books" => Furnishings.Books(line, paint, random),
            "quilt" => Furnishings.Quilt(line, paint),
            "leaves" => Growth.Leaves(line, paint, random),
            "blades" => Growth.Blades(line, paint, random),
            "canopy" => Canopies.Broadleaf(line, paint, random),
            "conifer" => Canopies.Conifer(line, paint, random, isNear: isProp || (pose.Translation with { Y = 0 }).Length() < Detailed),
            "farCanopy" => new Backdrop(ToMiddle(pose), random).Copse(line, paint),
            "farConifer" => new Backdrop(ToMiddle(pose), random).Conifer(line, paint),
            "farHill" => new Backdrop(ToMiddle(pose), random).Hill(paint),
            "farMountain" => new Backdrop(ToMiddle(pose), random).Range(line, paint, PaintOf(line, "snow", paints)),
            "peak" => Growth.Peak(line, paint, PaintOf(line, "snow", paints), random),
            _ => throw Unknown(line),
        };
        var thing = Transformed(Painted(mesh, paint, random), pose);
        if (paint.IsTimber)
            LayFibres(thing);
        if (paint.Look == "crystal" && line.Word(0) == "lathe" && !line.Words.Contains("round"))
            MarkPlanes(thing);
        if (paint.Look == "foliage" && line.Word(0) == "lathe" && !line.Words.Contains("ground") && IsMass(mesh))
            thing.Change(static vertex => vertex with { Corner = LeafCorner.Heart });
        isInTheWay |= thing.Vertices.Exists(vertex => CameraRoom.IsBarredBy(vertex.Position));
        pieces.Add(() => scenery.Add(thing, paint, isGround: line.Words.Contains("ground")));
    }

    /// <summary>The level direction from a place to the middle of the stage, in that place's own space.</summary>
    static Vector3 ToMiddle(Matrix4x4 pose)
    {
        Matrix4x4.Invert(pose, out var back);
        var offset = Vector3.TransformNormal(-pose.Translation with { Y = 0 }, back) with { Y = 0 };
        return offset == Vector3.Zero ? -Vector3.UnitZ : Vector3.Normalize(offset);
    }

    static Mesh Painted(Mesh mesh, Paint paint, Random random)
    {
        var foot = mesh.Vertices.Min(vertex => vertex.Position.Y);
        var top = mesh.Vertices.Max(vertex => vertex.Position.Y);
        var variation = paint.Variation(random);
        return mesh.Change(vertex => vertex with
        {
            Tint = vertex.Tint ?? paint.At(top - foot < 0.01f ? 1 : (vertex.Position.Y - foot) / (top - foot)) * variation,
            Uv = paint.Light,
            Outline = vertex.Tint is null ? 0 : vertex.Outline,
        });
    }

    /// <summary>Timber is cut along its fibres. Looks read their direction where others have the width of an outline.</summary>
    static void LayFibres(Mesh mesh)
    {
        const float AlongX = 1 / 3f, AlongZ = 2 / 3f, Upright = 1;
        var places = mesh.Vertices.Select(static vertex => vertex.Position).ToList();
        var size = places.Aggregate(Vector3.Max) - places.Aggregate(Vector3.Min);
        var fibre = size.Y > MathF.Max(size.X, size.Z) ? Upright : size.Z > size.X ? AlongZ : AlongX;
        mesh.Change(vertex => vertex with { Outline = fibre });
    }

    /// <summary>
    /// No two planes of a crystal that meet are equally bright. Its look reads where others have the width of an outline which corner of its
    /// plane a vertex is: 1 to 4 from the lower left around it, 5 for a point in which a plane ends.
    /// </summary>
    static void MarkPlanes(Mesh mesh)
    {
        const int Corners = 4, Point = 5;
        float[] tones = [1.08f, 0.9f, 1.02f, 0.84f, 1.05f, 0.94f, 0.88f];
        for (var first = 0; first < mesh.Vertices.Count; first += Corners)
            for (var corner = 0; corner < Corners; corner++)
            {
                ref var vertex = ref mesh.Span[first + corner];
                var isPoint = vertex.Position == mesh.Vertices[first + (corner ^ 1)].Position;
                vertex.Outline = (isPoint ? Point : corner + 1) / (float)byte.MaxValue;
                vertex.Tint *= tones[first / Corners % tones.Length];
            }
    }

    /// <summary>Whether something is a heap of leaves rather than a bud or a stalk.</summary>
    static bool IsMass(Mesh mesh)
    {
        const float Least = 0.4f;
        var places = mesh.Vertices.Select(static vertex => vertex.Position).ToList();
        var size = places.Aggregate(Vector3.Max) - places.Aggregate(Vector3.Min);
        return MathF.Min(size.X, MathF.Min(size.Y, size.Z)) > Least;
    }

    /// <summary>Things are stretched unevenly, which turns their normals the other way than their edges.</summary>
    static Mesh Transformed(Mesh mesh, Matrix4x4 pose)
    {
        Matrix4x4.Invert(pose, out var back);
        var forNormals = Matrix4x4.Transpose(back);
        var normals = mesh.Vertices.ConvertAll(vertex => Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, forNormals)));
        mesh.Transform(pose);
        for (var index = 0; index < normals.Count; index++)
            mesh.Span[index].Normal = normals[index];
        return mesh;
    }

    static Paint PaintOf(Line line, string name, IReadOnlyDictionary<string, Paint> paints) =>
        paints.GetValueOrDefault(name) ?? throw line.Fault($"there is no paint \"{name}\"");

    static InvalidDataException Unknown(Line line) =>
        line.Fault($"\"{line.Word(0)}\" is neither a part of the kit nor a form with its paint");

    static void RefuseUnread(Line line)
    {
        if (line.Unread.FirstOrDefault() is { } name)
            throw line.Fault($"{line.Word(0)} has no value \"{name}\"");
    }
}
