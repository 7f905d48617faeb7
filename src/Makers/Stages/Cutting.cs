/*
 * Rebuilds meshes triangle by triangle: Refined and Above take them from Triangles, make new
 * corners with Between and write them with AddFan into a new mesh, leaving the given one as it
 * was. Their triangles share no vertices, even where they touch; Welded joins those again.
 */
using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Divides and joins the triangles of a stage.</summary>
static class Cutting
{
    /// <summary>
    /// Halves edges until none is longer than its place allows: baked light needs vertices to lie on.
    /// </summary>
    public static Mesh Refined(this Mesh mesh, Func<Vector3, float> longest)
    {
        var fine = new Mesh();
        foreach (var corners in mesh.Triangles())
            Divide(corners[0], corners[1], corners[2]);
        return fine;

        // Above 1 an edge is too long. The allowed length must stay above zero, or the halving
        // finds no end.
        float Excess(Vertex a, Vertex b) => Vector3.Distance(a.Position, b.Position) / longest((a.Position + b.Position) / 2);

        void Divide(Vertex a, Vertex b, Vertex c)
        {
            var first = Excess(a, b);
            var second = Excess(b, c);
            var third = Excess(c, a);
            // Turns the triangle until its worst edge is a to b, which keeps its winding.
            if (second > first || third > first)
                Divide(b, c, a);
            else if (first <= 1)
                fine.AddFan([a, b, c]);
            else
            {
                // Triangles on both sides of an edge halve it at the same place, so no gap opens.
                var middle = Between(a, b, 0.5f);
                Divide(a, middle, c);
                Divide(middle, b, c);
            }
        }
    }

    /// <summary>Cuts off everything below a height.</summary>
    public static Mesh Above(this Mesh mesh, float level)
    {
        var dry = new Mesh();
        foreach (var corners in mesh.Triangles())
        {
            var kept = new List<Vertex>();
            for (var corner = 0; corner < 3; corner++)
            {
                var from = corners[corner];
                var to = corners[(corner + 1) % 3];
                if (from.Position.Y >= level)
                    kept.Add(from);
                // The ends lie on different sides, so their heights differ and the division holds.
                // With two corners above, four are kept and make two triangles.
                if (from.Position.Y >= level != to.Position.Y >= level)
                    kept.Add(Between(from, to, (level - from.Position.Y) / (to.Position.Y - from.Position.Y)));
            }
            dry.AddFan(kept);
        }
        return dry;
    }

    /// <summary>Corners that are alike become one vertex.</summary>
    public static Mesh Welded(this Mesh mesh)
    {
        var welded = new Mesh();
        var known = new Dictionary<(Vector3, Vector3, Vector3, Vector2, LeafCorner), int>();
        foreach (var vertex in mesh.Indices.Select(index => mesh.Vertices[index]))
        {
            var colour = (vertex.Tint ?? Vector3.One) * vertex.Shade;
            var key = (Vector3.Round(vertex.Position * 2000), Vector3.Round(vertex.Normal * 30),
                Vector3.Round(colour * 100), vertex.Uv, vertex.Corner);
            // The first of its like is kept with its unrounded values.
            if (known.TryAdd(key, welded.Vertices.Count))
                welded.Vertices.Add(vertex);
            welded.Indices.Add(known[key]);
        }
        return welded;
    }

    public static IEnumerable<Vertex[]> Triangles(this Mesh mesh) => mesh.Indices.Select(index => mesh.Vertices[index]).Chunk(3);

    /// <summary>
    /// Corners must go around a convex outline: four give 0-1-2 and 0-2-3. Fewer than three give no
    /// triangle.
    /// </summary>
    public static void AddFan(this Mesh mesh, IReadOnlyList<Vertex> corners)
    {
        var first = mesh.Vertices.Count;
        mesh.Vertices.AddRange(corners);
        for (var corner = 2; corner < corners.Count; corner++)
            mesh.Triangle(first, first + corner - 1, first + corner);
    }

    /// <summary>
    /// What isn't named here, such as Uv and Shade, comes from a.
    /// </summary>
    static Vertex Between(Vertex a, Vertex b, float share) => a with
    {
        Position = Vector3.Lerp(a.Position, b.Position, share),
        Normal = Vector3.Normalize(Vector3.Lerp(a.Normal, b.Normal, share)),
        Tint = Vector3.Lerp(a.Tint ?? Vector3.One, b.Tint ?? Vector3.One, share),
        Outline = float.Lerp(a.Outline, b.Outline, share),
        Corner = a.Corner == b.Corner ? a.Corner : LeafCorner.None,
    };
}
