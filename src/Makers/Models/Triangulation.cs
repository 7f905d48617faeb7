using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>Joins scattered points of a plane into well-shaped triangles (Delaunay), counter-clockwise.</summary>
public static class Triangulation
{
    public static List<(int A, int B, int C)> Of(IReadOnlyList<Vector2> points)
    {
        // Three far corners around all points start it off and are dropped at the end.
        var all = points.ToList();
        var far = 1000 * (1 + points.Max(point => point.Length()));
        all.AddRange([new(-far, -far), new(far, -far), new(0, far)]);
        var triangles = new List<(int A, int B, int C)> { (points.Count, points.Count + 1, points.Count + 2) };
        var edges = new HashSet<(int, int)>();
        for (var point = 0; point < points.Count; point++)
        {
            edges.Clear();
            triangles.RemoveAll(triangle =>
            {
                if (!IsInCircle(all[triangle.A], all[triangle.B], all[triangle.C], all[point]))
                    return false;
                foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(triangle.A, triangle.B), (triangle.B, triangle.C),
                    (triangle.C, triangle.A)])
                    if (!edges.Remove((to, from)))
                        edges.Add((from, to));
                return true;
            });
            triangles.AddRange(edges.Select(edge => (edge.Item1, edge.Item2, point)));
        }
        triangles.RemoveAll(triangle => triangle.A >= points.Count || triangle.B >= points.Count || triangle.C >= points.Count);
        return triangles;
    }

    static bool IsInCircle(Vector2 a, Vector2 b, Vector2 c, Vector2 point)
    {
        double ax = a.X - point.X, ay = a.Y - point.Y, bx = b.X - point.X, by = b.Y - point.Y, cx = c.X - point.X,
            cy = c.Y - point.Y;
        return (ax * ax + ay * ay) * (bx * cy - cx * by) - (bx * bx + by * by) * (ax * cy - cx * ay)
            + (cx * cx + cy * cy) * (ax * by - bx * ay) > 0;
    }
}
