using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>Cuts bodies into planes like those of a gem.</summary>
static class CrystalCut
{
    /// <summary>By how much a corner may lie inside the body, as a share of its radius there.</summary>
    const float Chipped = 0.24f;

    static readonly NoiseField chance = new(seed: 20731);

    /// <summary>
    /// Moves the corners of a tube inwards, so that no two planes are alike. Outside, they might sink into the floor.
    /// </summary>
    public static Vertex Chip(Vertex vertex, Curve radius, int sides, int steps)
    {
        var (column, row) = ((int)MathF.Round(vertex.Uv.X * sides) % sides, (int)MathF.Round(vertex.Uv.Y * steps));
        var depth = chance.Cell(column, row) * Chipped * radius[vertex.Uv.Y];
        return vertex with { Position = vertex.Position - vertex.Normal * depth };
    }

    /// <summary>
    /// Gives every triangle its own normal and its own piece of the material's picture. Two triangles that make up a
    /// plane with four corners show no edge between them.
    /// </summary>
    public static Mesh Cut(this Mesh mesh, Material material)
    {
        mesh.Facet();
        var corners = mesh.Vertices;
        for (var first = 0; first < corners.Count; first += 3)
        {
            var longest = Enumerable.Range(0, 3).MaxBy(side =>
                Vector3.DistanceSquared(corners[first + side].Position, corners[first + (side + 1) % 3].Position));
            var cells = MonsterColors.CellsOf(material);
            // Planes that look down are darker, and chance sets neighbours off from each other.
            var shade = (0.5f - 0.5f * corners[first].Normal.Y) * (cells - 1) + (chance.Cell(first, 0) - 0.5f) * 1.7f;
            // The light in a plane rises, and goes on where another triangle shares its longest side.
            var isRising = corners[first + longest].Position.Y <= corners[first + (longest + 1) % 3].Position.Y;
            var (lower, upper) = isRising ? (Vector2.Zero, Vector2.One) : (Vector2.One, Vector2.Zero);
            var region = MonsterColors.RegionOf(material, Math.Clamp((int)MathF.Round(shade), 0, cells - 1));
            foreach (var (corner, uv) in (ReadOnlySpan<(int, Vector2)>)[(0, lower), (1, upper), (2, new(1, 0))])
            {
                var index = first + (longest + corner) % 3;
                corners[index] = corners[index] with { Uv = region.At(uv) };
            }
        }
        return mesh;
    }
}
