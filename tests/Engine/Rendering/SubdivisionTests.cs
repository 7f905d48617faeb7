using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class SubdivisionTests
{
    [Fact]
    public void A_drum_becomes_rounder_and_stays_closed()
    {
        var rounded = Subdivision.Of(Prism(Ring(12)), [true, true]);

        // Between two corners of the drum, its side lies 3.4% within the circle.
        var rims = rounded.Points.Where(static point => point.Position.X != 0 || point.Position.Z != 0).ToList();
        Assert.Equal(2 * 2 * 24, rims.Count);
        Assert.All(rims, static point => Assert.InRange(new Vector2(point.Position.X, point.Position.Z).Length(), 0.995f, 1.005f));
        AssertClosed(rounded);
    }

    [Fact]
    public void A_part_that_cannot_change_keeps_its_edges_and_those_of_its_neighbours()
    {
        var drum = Prism(Ring(12));
        var rounded = Subdivision.Of(drum, [true, false]);
        Assert.Equal(drum.Indices.Length, rounded.Indices.Length);
        AssertClosed(rounded);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(6, true)]
    [InlineData(12, false)]     // cut in planes, as crystal is
    public void What_has_corners_keeps_them(int corners, bool isSmooth)
    {
        var prism = Prism(Ring(corners), isSmooth);
        Assert.Equal(prism.Indices, Subdivision.Of(prism, [true, true]).Indices);
    }

    [Fact]
    public void What_is_flat_between_soft_edges_stays_flat()
    {
        // A box with corners of 5 cm, whose normals lean there as those of a worn board do.
        var corner = Ring(16);
        var outline = corner.Select(static point => point * 0.05f + new Vector2(point.X > 0 ? 1 : -1, point.Y > 0 ? 1 : -1)).ToArray();
        var board = Prism(outline, normals: corner, lean: 0.4f);
        var rounded = Subdivision.Of(board, [true, true]);
        Assert.True(rounded.Indices.Length > board.Indices.Length);
        Assert.InRange((rounded.Bounds.Size - board.Bounds.Size).Length(), 0, 0.002f);
    }

    [Fact]
    public void A_new_vertex_follows_the_strongest_bones_of_both_its_neighbours()
    {
        var one = new SkinWeights(1, 2, 3, 0, new(0.5f, 0.3f, 0.2f, 0));
        var other = new SkinWeights(4, 1, 5, 6, new(0.6f, 0.2f, 0.1f, 0.1f));
        var shared = SkinWeights.Between(one, other);
        Assert.Equal((1, 4, 2, 3), (shared.A, shared.B, shared.C, shared.D));
        Assert.Equal(1, Vector4.Dot(shared.Shares, Vector4.One), 0.001f);
        Assert.Equal(0.7f / 1.8f, shared.Shares.X, 0.001f);
    }

    static Vector2[] Ring(int corners) => [.. Enumerable.Range(0, corners).Select(corner =>
    {
        var (sine, cosine) = MathF.SinCos((corner + 0.5f) * MathF.Tau / corners);
        return new Vector2(cosine, sine);
    })];

    /// <summary>Two metres of an outline, upright, with lids as a part of their own.</summary>
    /// <param name="isSmooth">Whether the side has the outline's normals, instead of one for each plane.</param>
    /// <param name="lean">How far the normals of lids lean outwards at the rim.</param>
    static Mesh Prism(Vector2[] outline, bool isSmooth = true, Vector2[]? normals = null, float lean = 0)
    {
        normals ??= outline;
        List<MeshPoint> points = [];
        List<uint> indices = [];
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            var plane = Vector2.Normalize(normals[i] + normals[next]);
            var (here, there) = isSmooth ? (normals[i], normals[next]) : (plane, plane);
            Add(At(i, -1, here), At(i, 1, here), At(next, 1, there));
            Add(At(i, -1, here), At(next, 1, there), At(next, -1, there));
        }
        var side = indices.Count;
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            Add(Middle(1), Rim(next, 1), Rim(i, 1));
            Add(Middle(-1), Rim(i, -1), Rim(next, -1));
        }
        return new Mesh("prism", [.. points], new MeshPaint[points.Count], [.. indices], [0..side, side..indices.Count]);

        MeshPoint At(int corner, int height, Vector2 normal) => Point(outline[corner], height, new(normal.X, 0, normal.Y));

        MeshPoint Rim(int corner, int height) =>
            Point(outline[corner], height, Vector3.Normalize(new(normals[corner].X * lean, height, normals[corner].Y * lean)));

        static MeshPoint Middle(int height) => Point(default, height, new(0, height, 0));

        static MeshPoint Point(Vector2 place, int height, Vector3 normal) => new(new(place.X, height, place.Y), normal, normal);

        void Add(params MeshPoint[] triangle)
        {
            foreach (var point in triangle)
            {
                var known = points.IndexOf(point);
                indices.Add((uint)(known < 0 ? points.Count : known));
                if (known < 0)
                    points.Add(point);
            }
        }
    }

    /// <summary>Each edge of a closed surface belongs to two triangles, which pass it in opposite directions.</summary>
    static void AssertClosed(Mesh mesh)
    {
        var edges = mesh.Indices.Chunk(3)
            .SelectMany(static corner => ((uint Start, uint End)[])[(corner[0], corner[1]), (corner[1], corner[2]), (corner[2], corner[0])])
            .Select(edge => (Start: mesh.Points[edge.Start].Position, End: mesh.Points[edge.End].Position)).ToList();
        Assert.Equal(edges.Count, edges.Distinct().Count());
        Assert.Equal(edges.ToHashSet(), edges.Select(static edge => (edge.End, edge.Start)).ToHashSet());
    }
}
