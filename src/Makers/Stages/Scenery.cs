using System.Numerics;
using System.Runtime.InteropServices;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Collects the meshes of a stage, bakes occlusion and lamplight into their vertices, and joins them to a few surfaces.
/// </summary>
sealed class Scenery
{
    /// <summary>Metres from the middle within which things cast shadows, and within which light is baked.</summary>
    const float Shadowed = 13, Near = 34;

    /// <summary>Distant meshes are divided into sectors, of which a camera draws only those in view.</summary>
    const int Sectors = 12;

    /// <summary>The factor for colours in fully occluded corners.</summary>
    static readonly Vector3 Corner = new(0.42f, 0.44f, 0.58f);

    /// <summary>Stages are written as the game has them, with x to the right; glTF has it to the left.</summary>
    static readonly Matrix4x4 ToGltf = Matrix4x4.CreateScale(-1, 1, 1);

    readonly Dictionary<(bool Casts, string Look, string Values), Mesh> meshes = [];
    readonly List<(Vector3 Place, float Reach)> lamps = [];
    readonly Mesh distance = new(), clouds = new(), halos = new(), sunlight = new(), air = new();
    Mesh? lake;
    float? water;

    /// <param name="isGround">It casts no shadow, and may reach from the middle into the distance.</param>
    public void Add(Mesh mesh, Paint paint, bool isGround)
    {
        if (isGround)
            foreach (var corners in mesh.Triangles())
                (IsWithin(corners[0], Near) ? MeshFor(paint, casts: false) : distance).AddFan(corners);
        else if (!mesh.Vertices.TrueForAll(vertex => IsWithin(vertex, Near)))
            // Crystals show from afar what they are, unless water has to mirror them.
            (paint.Look == "crystal" && water is null ? MeshFor(paint, casts: false) : distance).Append(mesh);
        else if (paint.Look == "foliage")
            // A tree's crown is one mesh, and many reach over the edge: what lies within shall still give shade.
            foreach (var corners in mesh.Triangles())
                MeshFor(paint, casts: Array.TrueForAll(corners, corner => IsWithin(corner, Shadowed))).AddFan(corners);
        else
            MeshFor(paint, casts: mesh.Vertices.TrueForAll(vertex => IsWithin(vertex, Shadowed))).Append(mesh);
    }

    public void Flood(Mesh surface, float level)
    {
        lake = surface;
        water = level;
    }

    public void AddLamp(Vector3 position, float reach, float halo, Vector3 tint)
    {
        if (reach > 0)
            lamps.Add((position, reach));
        Vector2[] corners = [new(-halo, -halo), new(halo, -halo), new(halo, halo), new(-halo, halo)];
        var middle = new Vertex { Position = position, Normal = Vector3.UnitY, Shade = 1, Tint = tint };
        halos.AddFan([.. corners.Select(corner => middle with { Uv = corner })]);
    }

    public void LetIn(Mesh panes, Mesh shafts)
    {
        sunlight.Append(panes);
        air.Append(shafts);
    }

    /// <summary>Near clouds are added before those that they hide, which then need not be coloured.</summary>
    public void AddClouds(Mesh mesh) => clouds.Append(mesh);

    public IEnumerable<Shape> Finish() => Shapes()
        .Select(shape => shape with { Surfaces = [.. shape.Surfaces.Where(surface => surface.Mesh.TriangleCount > 0)] })
        .Where(shape => shape.Surfaces.Count > 0);

    IEnumerable<Shape> Shapes()
    {
        var occlusion = new Occlusion();
        foreach (var mesh in meshes.Values)
            occlusion.Add(mesh);
        foreach (var layer in meshes.GroupBy(entry => entry.Key.Casts))
        {
            var surfaces = from entry in layer
                           let look = entry.Key.Look
                           let mesh = Bake(Dry(entry.Value), look, occlusion).Transform(ToGltf)
                           select new Surface(look, mesh) { IsTwoSided = look == "foliage", Values = ValuesOf(entry.Key.Values) };
            yield return new(layer.Key ? "things" : "ground", [.. surfaces]) { HasShadow = layer.Key };
        }
        foreach (var sector in Dry(distance).Triangles().GroupBy(SectorOf))
            yield return new($"distance{sector.Key}", [.. Distant(sector)]) { HasShadow = false };
        foreach (var sector in clouds.Triangles().GroupBy(SectorOf))
        {
            var surface = new Surface("cloud", Joined(sector).Transform(ToGltf)) { IsTwoSided = true };
            yield return new($"clouds{sector.Key}", surface) { HasShadow = false };
        }
        if (lake is not null)
            yield return new("lake", new Surface("water", lake.Transform(ToGltf)) { IsMixed = true }) { HasShadow = false };
        yield return new("sunlight", new Surface("sunlight", sunlight.Transform(ToGltf)) { IsTwoSided = true }) { HasShadow = false };
        yield return new("shafts", new Surface("shaft", air.Transform(ToGltf)) { IsTwoSided = true }) { HasShadow = false };
        yield return new("halos", new Surface("halo", halos.Transform(ToGltf)) { IsTwoSided = true }) { HasShadow = false };
    }

    Mesh Dry(Mesh mesh) => water is { } level ? mesh.Above(level) : mesh;

    static int SectorOf(Vertex[] corners) =>
        (int)((MathF.Atan2(corners[0].Position.X, corners[0].Position.Z) / MathF.Tau + 0.5f) * Sectors);

    IEnumerable<Surface> Distant(IEnumerable<Vertex[]> triangles)
    {
        // The look frays masses of leaves, and reads where others have the width of an outline what is one.
        yield return new("distant", Facing(Vector3.Zero, triangles).Transform(ToGltf)
            .Change(static vertex => vertex with { Outline = vertex.Corner == LeafCorner.Heart ? 1 : 0 }));
        if (water is not { } level)
            yield break;
        // Turned over, but lit as it stands above the water.
        var reflection = Facing(Vector3.UnitY * 2 * level, triangles).Flip().Change(vertex =>
            vertex with { Position = vertex.Position with { Y = 2 * level - vertex.Position.Y }, Normal = -vertex.Normal });
        yield return new("reflection",
            reflection.Transform(ToGltf)) { Values = ValuesOf(FormattableString.Invariant($"level={level}")) };
    }

    /// <summary>Leaves out the backs of distant things, which no camera around a place can see.</summary>
    static Mesh Facing(Vector3 eye, IEnumerable<Vertex[]> triangles) =>
        Joined(triangles.Where(corners => Vector3.Dot(corners[0].Normal, eye - corners[0].Position) > -Shadowed));

    static Mesh Joined(IEnumerable<Vertex[]> triangles)
    {
        var mesh = new Mesh();
        foreach (var corners in triangles)
            mesh.AddFan(corners);
        return mesh.Welded();
    }

    Mesh Bake(Mesh mesh, string look, Occlusion occlusion)
    {
        var depth = look == "foliage" ? 0.5f : 0.85f;
        var longest = look == "paving" ? 0.6f : 1.1f;
        // The planes of a crystal stay whole: its look draws their edges.
        var fine = look == "crystal" ? mesh : mesh.Refined(position => longest * MathF.Max(1, position.LengthSquared() / 50));
        return (look == "foliage" ? WithLeaves(fine) : fine).Welded().Change(vertex => vertex with
        {
            Tint = vertex.Tint * Vector3.Lerp(Vector3.One, Corner,
                vertex.Uv == default ? occlusion.At(vertex.Position, vertex.Normal) * depth : 0),
            Uv = vertex.Uv + Vector2.UnitX * MathF.Min(lamps.Sum(lamp => Lamplight(vertex, lamp.Place, lamp.Reach)), 0.85f),
        });
    }

    /// <summary>
    /// Foliage says with the lowest three bits of its sway which corner of a leaf a vertex is. Leaves that were cut say nothing, and stay
    /// polygons: without one of its corners the look would take all of a leaf away.
    /// </summary>
    static Mesh WithLeaves(Mesh mesh)
    {
        const int Corners = 8, Sways = 31;
        var leaves = new Mesh();
        foreach (var corners in mesh.Triangles())
        {
            LeafCorner[] order = [.. corners.Select(static vertex => vertex.Corner).Order()];
            var isWhole = order is [LeafCorner.Foot, LeafCorner.Left, LeafCorner.Tip] or [LeafCorner.Foot, LeafCorner.Tip, LeafCorner.Right]
                or [LeafCorner.Heart, LeafCorner.Heart, LeafCorner.Heart];
            leaves.AddFan([.. corners.Select(vertex => Packed(vertex, isWhole ? vertex.Corner : LeafCorner.None))]);
        }
        return leaves;

        static Vertex Packed(Vertex vertex, LeafCorner corner) => vertex with
        {
            Corner = corner,
            Outline = (MathF.Round(vertex.Outline * Sways) * Corners + (int)corner) / byte.MaxValue,
        };
    }

    static float Lamplight(Vertex vertex, Vector3 lamp, float reach)
    {
        var offset = lamp - vertex.Position;
        var near = MathF.Max(0, 1 - offset.Length() / reach);
        return near * near * (0.3f + 0.9f * MathF.Max(0, Vector3.Dot(vertex.Normal, offset) / (offset.Length() + 0.01f)));
    }

    Mesh MeshFor(Paint paint, bool casts) =>
        CollectionsMarshal.GetValueRefOrAddDefault(meshes, (casts, paint.Look, paint.Values), out _) ??= new();

    static bool IsWithin(Vertex vertex, float radius) => (vertex.Position with { Y = 0 }).Length() < radius;

    static Dictionary<string, string> ValuesOf(string values) =>
        values.Words()
            .Select(value => value.Split('=')).ToDictionary(pair => pair[0], pair => pair[1]);
}
