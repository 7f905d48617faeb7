using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>
/// Simplifies a mesh for models that are far away, without new vertices: edges are collapsed as long as the
/// surface stays within a tolerance of where it was, and still bends where its bones do.
/// </summary>
sealed class Thinning
{
    readonly List<Vertex> vertices;
    readonly List<int[]> triangles;

    /// <summary>
    /// For each vertex the planes that it must stay close to: its own and those of all vertices merged into it.
    /// </summary>
    readonly List<Plane>[] planes;

    Thinning(Mesh mesh)
    {
        vertices = mesh.Vertices;
        // Corners that differ only in their normal, as on cut stones, count as one: the last, which at the hem of a cloth is that of its
        // inner side. That of the hem looks outwards, and would draw the inner side out through the cloth.
        var last = new Dictionary<(Vector3, Vector2), int>();
        foreach (var (index, vertex) in vertices.Index())
            last[(vertex.Position, vertex.Uv)] = index;
        int One(int index) => last[(vertices[index].Position, vertices[index].Uv)];
        triangles = [.. mesh.Indices.Select(One).Chunk(3).Where(IsWhole)];
        planes = [.. vertices.Select(_ => new List<Plane>())];
        var edges = triangles.SelectMany(EdgesOf).ToHashSet();
        foreach (var triangle in triangles)
            foreach (var (from, to) in EdgesOf(triangle))
            {
                var normal = NormalOf(triangle);
                Keep(from, normal);
                if (edges.Contains((to, from)))
                    continue;
                // An open edge must not move within its surface either.
                var across = Vector3.Normalize(Vector3.Cross(normal, vertices[to].Position - vertices[from].Position));
                Keep(from, across);
                Keep(to, across);
            }
    }

    /// <param name="tolerance">Metres.</param>
    public static int[] Of(Mesh mesh, float tolerance)
    {
        var thinning = new Thinning(mesh);
        // The cheapest edges are collapsed first.
        foreach (var share in (ReadOnlySpan<float>)[0.25f, 0.5f, 1])
            while (thinning.Round(tolerance * share)) { }
        return [.. thinning.triangles.SelectMany(triangle => triangle)];
    }

    bool Round(float tolerance)
    {
        var around = triangles.SelectMany(triangle => triangle, (triangle, corner) => (triangle, corner))
            .ToLookup(pair => pair.corner, pair => pair.triangle);
        var touched = new HashSet<int>();
        var moves = from edge in triangles.SelectMany(EdgesOf)
                    from move in (ValueTuple<int, int>[])[edge, (edge.To, edge.From)]
                    let cost = Cost(move.Item1, move.Item2)
                    where cost < tolerance
                    orderby cost
                    select move;
        foreach (var (gone, kept) in moves.ToList())
        {
            if (touched.Contains(gone) || touched.Contains(kept) || around[gone].Any(triangle => Folds(triangle, gone, kept)))
                continue;
            planes[kept].AddRange(planes[gone]);
            touched.UnionWith([gone, kept]);
            foreach (var triangle in around[gone])
                triangle.AsSpan().Replace(gone, kept);
        }
        return triangles.RemoveAll(triangle => !IsWhole(triangle)) > 0;
    }

    float Cost(int gone, int kept)
    {
        var from = vertices[gone];
        var to = vertices[kept];
        // The two sides of a cloth lie close together, but are not one.
        if (Vector3.Dot(from.Normal, to.Normal) < 0.1f)
            return float.MaxValue;
        var away = 0f;
        foreach (var plane in planes[gone])
            away = MathF.Max(away, MathF.Abs(Plane.DotCoordinate(plane, to.Position)));
        // Other bones, or other light, count as a share of the way.
        var change = Influences.Difference(from.Influences, to.Influences) * 0.12f + MathF.Abs(from.Shade - to.Shade) * 0.1f;
        return away + change * Vector3.Distance(from.Position, to.Position);
    }

    bool Folds(int[] triangle, int gone, int kept) => IsWhole(triangle) && !triangle.Contains(kept)
        && !(Vector3.Dot(NormalOf(triangle), NormalOf([.. triangle.Select(corner => corner == gone ? kept : corner)])) > 0.2f);

    void Keep(int vertex, Vector3 normal)
    {
        if (float.IsFinite(normal.X))
            planes[vertex].Add(new(normal, -Vector3.Dot(normal, vertices[vertex].Position)));
    }

    Vector3 NormalOf(int[] triangle) =>
        Plane.CreateFromVertices(vertices[triangle[0]].Position, vertices[triangle[1]].Position,
            vertices[triangle[2]].Position).Normal;

    static bool IsWhole(int[] triangle) => triangle[0] != triangle[1] && triangle[1] != triangle[2] && triangle[2] != triangle[0];

    static (int From, int To)[] EdgesOf(int[] triangle) =>
        [(triangle[0], triangle[1]), (triangle[1], triangle[2]), (triangle[2], triangle[0])];
}
