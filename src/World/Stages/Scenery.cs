/*
 * Sorts what is added into meshes by layer and paint, and keeps lamps, halos and a lake beside
 * them. Finish then cuts away what is under water, bakes occlusion and lamplight into the nearer
 * layers, and yields one shape for each layer that has anything left, followed by the lake and the
 * halos. It runs only as its result is enumerated, so everything must have been added before that.
 */
using System.Globalization;
using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Stages;

/// <summary>Collects all that stands on a stage, bakes darkening and lamplight into it, and joins it to a few surfaces.</summary>
sealed class Scenery
{
    /// <summary>Metres from the middle within which things cast shadows, and within which light is baked.</summary>
    const float Shadowed = 13, Near = 34;

    /// <summary>What is left of a colour in the deepest corner.</summary>
    static readonly Vector3 Corner = new(0.42f, 0.44f, 0.58f);

    /// <summary>Stages are written as the game has them, with x to the right; glTF has it to the left.</summary>
    static readonly Matrix4x4 ToGltf = Matrix4x4.CreateScale(-1, 1, 1);

    readonly Dictionary<(Layer Layer, string Look, string Values), Mesh> meshes = [];
    readonly List<(Vector3 Place, float Reach)> lamps = [];
    readonly Mesh halos = new();
    Mesh? lake;

    enum Layer { Things, Ground, Distance }

    public float? Water { get; private set; }

    /// <summary>
    /// Ground is split triangle by triangle, by its first corner, since one mesh may reach from the
    /// middle to the horizon. Other things stay whole and go by their farthest vertex: one that
    /// reaches 13.5 m lands in the Ground layer, where it is still baked but casts no shadow.
    /// </summary>
    public void Add(Mesh mesh, Paint paint, bool isGround)
    {
        if (mesh.Vertices.Count == 0)
            return;
        if (isGround)
        {
            foreach (var corners in mesh.Triangles())
                MeshFor(IsWithin(corners[0], Near) ? Layer.Ground : Layer.Distance, paint).AddFan(corners);
            return;
        }
        MeshFor(mesh.Vertices.TrueForAll(vertex => IsWithin(vertex, Shadowed)) ? Layer.Things
            : mesh.Vertices.TrueForAll(vertex => IsWithin(vertex, Near)) ? Layer.Ground : Layer.Distance, paint).Append(mesh);
    }

    /// <summary>
    /// A later call replaces the lake and its level. Once set, the level also cuts all other meshes
    /// in Finish.
    /// </summary>
    public void Flood(Mesh surface, float level) => (lake, Water) = (surface, level);

    /// <summary>
    /// A reach of zero gives a halo without light. All four corners of the halo share one position,
    /// and only their Uv tells how far each lies from the centre.
    /// </summary>
    public void AddLamp(Vector3 place, float reach, float halo, Vector3 tint)
    {
        if (reach > 0)
            lamps.Add((place, reach));
        Vector2[] corners = [new(-halo, -halo), new(halo, -halo), new(halo, halo), new(-halo, halo)];
        halos.AddFan([.. corners.Select(corner => new Vertex { Position = place, Normal = Vector3.UnitY, Uv = corner, Shade = 1, Tint = tint })]);
    }

    public IEnumerable<Shape> Finish()
    {
        // Every near mesh must be in before the first is baked, or things would not darken those
        // handled earlier.
        var occlusion = new Occlusion();
        foreach (var (_, mesh) in meshes.Where(entry => entry.Key.Layer != Layer.Distance))
            occlusion.Add(mesh);
        var reflection = new Mesh();
        foreach (var layer in meshes.GroupBy(entry => entry.Key.Layer))
        {
            var surfaces = new List<Surface>();
            foreach (var ((_, look, values), whole) in layer)
            {
                var mesh = Water is { } level ? whole.Above(level) : whole;
                mesh = layer.Key == Layer.Distance ? mesh.Welded() : Bake(mesh, look, occlusion);
                // Only the distant layer is mirrored. The lake comes after this loop because the
                // loop fills its reflection.
                if (Water is not null && layer.Key == Layer.Distance)
                    reflection.Append(mesh);
                if (mesh.TriangleCount > 0)
                    surfaces.Add(new(look, mesh.Transform(ToGltf)) { IsTwoSided = look == "foliage", Values = ValuesOf(values) });
            }
            if (surfaces.Count > 0)
                yield return new($"{layer.Key}".ToLowerInvariant(), surfaces) { HasShadow = layer.Key == Layer.Things };
        }
        if (lake is not null)
            yield return Lake(lake, reflection, Water!.Value);
        if (halos.TriangleCount > 0)
            yield return new("halos", new Surface("halo", halos.Transform(ToGltf)) { IsTwoSided = true }) { HasShadow = false };
    }

    static Shape Lake(Mesh surface, Mesh reflection, float level)
    {
        // Turned over, but lit as it stands above the water.
        reflection.Flip().Change(vertex => vertex with { Position = vertex.Position with { Y = 2 * level - vertex.Position.Y }, Normal = -vertex.Normal });
        // Mirrors heights about the water: at level 1, a peak at 4 goes to -2.
        var mirrored = new Surface("reflection", reflection.Transform(ToGltf))
        {
            Values = ValuesOf(string.Create(CultureInfo.InvariantCulture, $"level={level}")),
        };
        return new("lake", mirrored, new Surface("water", surface.Transform(ToGltf)) { IsMixed = true }) { HasShadow = false };
    }

    Mesh Bake(Mesh mesh, string look, Occlusion occlusion)
    {
        var depth = look == "foliage" ? 0.5f : 0.85f;
        var longest = look == "paving" ? 0.4f : 0.9f;
        // Light is stored per vertex, so large faces need more of them. The length allowed is
        // constant within about 8.4 m of the origin and then grows with the square of the
        // distance. Only vertices without a Uv are darkened, while lamplight is added to Uv.X, up
        // to 0.85 in all.
        return mesh.Refined(place => longest * MathF.Max(1, place.LengthSquared() / 70)).Welded().Change(vertex => vertex with
        {
            Tint = vertex.Tint * Vector3.Lerp(Vector3.One, Corner, vertex.Uv == default ? occlusion.At(vertex.Position, vertex.Normal) * depth : 0),
            Uv = vertex.Uv + Vector2.UnitX * MathF.Min(lamps.Sum(lamp => Lamplight(vertex, lamp.Place, lamp.Reach)), 0.85f),
        });
    }

    static float Lamplight(Vertex vertex, Vector3 lamp, float reach)
    {
        var way = lamp - vertex.Position;
        // Fades to nothing at the reach, which AddLamp ensures is above zero. Halfway there, a
        // surface that faces the lamp gets about 0.25 × 1.2 = 0.3; one turned away still gets a
        // quarter of that.
        var near = MathF.Max(0, 1 - way.Length() / reach);
        return near * near * (0.3f + 0.9f * MathF.Max(0, Vector3.Dot(vertex.Normal, way) / (way.Length() + 0.01f)));
    }

    Mesh MeshFor(Layer layer, Paint paint)
    {
        // Everything distant shares one key, whatever its paint, and so becomes a single surface.
        var key = layer == Layer.Distance ? (layer, "distant", "") : (layer, paint.Look, paint.Values);
        return meshes.TryGetValue(key, out var mesh) ? mesh : meshes[key] = new();
    }

    /// <summary>
    /// Height is left out, so a tall tower counts as near as its foot.
    /// </summary>
    static bool IsWithin(Vertex vertex, float radius) => (vertex.Position with { Y = 0 }).Length() < radius;

    /// <summary>
    /// Reads pairs such as "level=2" parted by spaces. A piece without an equals sign, or a name
    /// given twice, throws.
    /// </summary>
    static Dictionary<string, string> ValuesOf(string values) =>
        values.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(value => value.Split('=')).ToDictionary(pair => pair[0], pair => pair[1]);
}
