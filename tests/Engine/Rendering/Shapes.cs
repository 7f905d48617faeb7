using System.Numerics;

namespace Nerith.Engine.Tests;

/// <summary>Simple things to put into a scene.</summary>
static class Shapes
{
    static readonly Mesh ball = Ball(), floor = Floor(60), tile = Floor(0.5f);

    public static MeshRenderer Add(Mesh mesh, Vector3 place, float size, Material material)
    {
        var renderer = new Scenode(mesh.Name).Add<MeshRenderer>();
        renderer.Transform.LocalPosition = place;
        renderer.Transform.LocalScale = new(size);
        renderer.Mesh = mesh;
        renderer.Materials = [material];
        return renderer;
    }

    public static MeshRenderer AddBall(Vector3 place, float radius, Material material) =>
        Add(ball, place, radius, material);

    public static MeshRenderer AddFloor(Material material)
    {
        var renderer = Add(floor, default, 1, material);
        renderer.Shadows = ShadowCasting.Off;
        return renderer;
    }

    /// <summary>A square metre that has a place in light maps.</summary>
    public static MeshRenderer AddTile(Vector3 place, Material material) => Add(tile, place, 1, material);

    public static Material Plain(string color, params string[] keywords)
    {
        var material = new Material("Toon");
        material.Set("_Color", Color.Parse(color));
        foreach (var keyword in keywords)
            material.SetKeyword(keyword, true);
        return material;
    }

    static Mesh Ball()
    {
        const int rings = 24, sides = 36;
        var points = new List<MeshPoint>();
        var indices = new List<uint>();
        for (var ring = 0; ring <= rings; ring++)
            for (var side = 0; side <= sides; side++)
            {
                var up = ring * MathF.PI / rings;
                var around = side * MathF.Tau / sides;
                var place = new Vector3(MathF.Sin(up) * MathF.Cos(around), -MathF.Cos(up),
                    MathF.Sin(up) * MathF.Sin(around));
                points.Add(new(place, place, place));
                if (ring == rings || side == sides)
                    continue;
                uint a = (uint)(ring * (sides + 1) + side), b = a + sides + 1;
                indices.AddRange([a, a + 1, b, a + 1, b + 1, b]);
            }
        return new("ball", [.. points], [.. points.Select((point, i) =>
            new MeshPaint(new(i % (sides + 1) / (float)sides, point.Position.Y / 2 + 0.5f), uint.MaxValue))], [.. indices]);
    }

    static Mesh Floor(float reach)
    {
        Vector3[] corners = [new(-reach, 0, -reach), new(-reach, 0, reach), new(reach, 0, reach), new(reach, 0, -reach)];
        return new("floor", [.. corners.Select(corner => new MeshPoint(corner, Vector3.UnitY, Vector3.UnitY))],
            [.. corners.Select(corner => new MeshPaint(new(corner.X, corner.Z), uint.MaxValue))], [0, 2, 1, 0, 3, 2])
        {
            LightMapUvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]
        };
    }
}
