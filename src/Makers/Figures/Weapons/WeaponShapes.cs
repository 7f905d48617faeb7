using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Weapons;

/// <summary>
/// Meshes from which weapons are built. The grip is at 0, the blade points to +z, its flat sides to ±x.
/// </summary>
static class WeaponShapes
{
    /// <summary>A blade with a ridge: from z a to b, half its width along the way, half its thickness.</summary>
    public static Mesh Blade(float a, float b, Curve width, float thickness, float curve = 0, int steps = 8)
    {
        var mesh = Mesh.Sheet(4, steps, (u, v) =>
        {
            var thin = thickness * MathF.Sqrt(MathF.Max(0, 1 - v * v * 0.9f));
            Vector2[] corners = [new(0, width[v]), new(thin, 0), new(0, -width[v]), new(-thin, 0)];
            var corner = corners[(int)MathF.Round(u * 4) % 4];
            return new(corner.X, corner.Y + curve * v * v, float.Lerp(a, b, v));
        });
        return mesh.Facet();
    }

    /// <summary>
    /// A plate with a bevelled edge, from an outline in the plane of the blade (z, y) that runs around its middle.
    /// </summary>
    public static Mesh Plate(float thickness, params Vector2[] outline)
    {
        var mesh = new Mesh();
        var middle = outline.Aggregate(Vector2.Zero, (sum, point) => sum + point) / outline.Length;
        for (var side = 0; side < 2; side++)
        {
            var x = side == 0 ? thickness : -thickness;
            var start = mesh.Vertices.Count;
            mesh.Add(new(x, middle.Y, middle.X), new(0.5f, 0.35f));
            foreach (var point in outline)
            {
                var inner = Vector2.Lerp(point, middle, 0.22f);
                mesh.Add(new(x, inner.Y, inner.X), new(0.5f, 0.45f));
                mesh.Add(new(0, point.Y, point.X), new(0.5f, 0.75f));
            }
            for (var index = 0; index < outline.Length; index++)
            {
                var here = start + 1 + 2 * index;
                var next = start + 1 + 2 * ((index + 1) % outline.Length);
                mesh.Triangle(start, here, next);
                mesh.Quad(here, here + 1, next + 1, next);
            }
        }
        // The outline may run either way round, and the second side always runs against the first.
        for (var index = 0; index < mesh.Indices.Count; index += 3)
        {
            var a = mesh.Vertices[mesh.Indices[index]].Position;
            var b = mesh.Vertices[mesh.Indices[index + 1]].Position;
            var c = mesh.Vertices[mesh.Indices[index + 2]].Position;
            if (Vector3.Cross(b - a, c - a).X * (index < mesh.Indices.Count / 2 ? 1 : -1) < 0)
                (mesh.Indices[index + 1], mesh.Indices[index + 2]) = (mesh.Indices[index + 2], mesh.Indices[index + 1]);
        }
        return mesh.Facet();
    }

    /// <summary>A cut crystal along z.</summary>
    public static Mesh Crystal(Vector3 position, float width, float length, int sides = 6) => Mesh.Sheet(sides, 3, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (radius, z) = (int)MathF.Round(v * 3) switch { 0 => (0, -0.5f), 1 => (1, -0.12f), 2 => (0.82f, 0.2f),
            _ => (0f, 0.5f) };
        return position + new Vector3(sin * radius * width, cos * radius * width, z * length);
    }).Facet();

    /// <summary>A crystal from its foot to its tip.</summary>
    public static Mesh Shard(Vector3 foot, Vector3 tip, float width, int sides)
    {
        var length = Vector3.Distance(foot, tip);
        var direction = (tip - foot) / length;
        return Crystal(new(0, 0, length * 0.36f), width, length * 1.28f, sides)
            .Transform(Matrix4x4.CreateWorld(foot, -direction, MathF.Abs(direction.X) > 0.9f ? Vector3.UnitY : Vector3.UnitX))
            .Change(vertex => vertex with { Uv = vertex.Uv with { Y = 1 - vertex.Uv.Y } });
    }

    /// <summary>A ring around x.</summary>
    public static Mesh Ring(float radius, float thickness) => Mesh.Sheet(6, 20, (u, v) =>
    {
        var (across, outwards) = MathF.SinCos(u * MathF.Tau);
        var (sin, cos) = MathF.SinCos(v * MathF.Tau);
        var reach = radius + outwards * thickness;
        return new(-across * thickness, sin * reach, cos * reach);
    });

    public static Mesh Ball(float radius) => Mesh.Sheet(12, 8, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (width, height) = MathF.SinCos(v * MathF.PI);
        return new Vector3(sin * width, height, cos * width) * radius;
    });
}
