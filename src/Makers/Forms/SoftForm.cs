using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Forms;

/// <summary>
/// A form whose parts flow into each other, given by how far a place is from its surface: below 0 inside of it.
/// </summary>
/// <param name="reach">The distance at which what is near darkens a surface.</param>
sealed class SoftForm(Func<Vector3, float> distance, float reach = 0.9f)
{
    const float Step = 1e-3f;

    public float At(Vector3 position) => distance(position);

    public Vector3 Normal(Vector3 position) => Vector3.Normalize(new(
        distance(position + Vector3.UnitX * Step) - distance(position - Vector3.UnitX * Step),
        distance(position + Vector3.UnitY * Step) - distance(position - Vector3.UnitY * Step),
        distance(position + Vector3.UnitZ * Step) - distance(position - Vector3.UnitZ * Step)));

    /// <summary>How open a place on the surface is: 1 on a plain, less in a fold.</summary>
    public float Openness(Vector3 position, Vector3 normal) => Math.Clamp(distance(position + normal * reach) / reach, 0, 1);

    /// <summary>The first place on the surface that is met from here, or the one nearest to the way if it passes by.</summary>
    public Vector3 Meet(Vector3 from, Vector3 direction)
    {
        var nearest = from;
        for (var step = 0; step < 40; step++)
        {
            from += direction * distance(from) * 0.8f;
            if (MathF.Abs(distance(from)) < MathF.Abs(distance(nearest)))
                nearest = from;
        }
        return nearest;
    }

    /// <summary>Its surface within a box, in triangles of about the given size.</summary>
    public Mesh Skin(Vector3 least, Vector3 most, float size)
    {
        var mesh = new Mesh();
        var (across, up, along) = ((int)((most.X - least.X) / size) + 1, (int)((most.Y - least.Y) / size) + 1, (int)((most.Z - least.Z) / size) + 1);
        var inside = new float[across, up, along];
        Parallel.For(0, across, x =>
        {
            for (var y = 0; y < up; y++)
                for (var z = 0; z < along; z++)
                    inside[x, y, z] = distance(least + new Vector3(x, y, z) * size);
        });
        // A vertex for each cell through which the surface goes, and a quad around each edge that it cuts.
        var vertices = new Dictionary<(int, int, int), int>();
        for (var x = 1; x < across - 1; x++)
            for (var y = 1; y < up - 1; y++)
                for (var z = 1; z < along - 1; z++)
                {
                    var isInside = inside[x, y, z] < 0;
                    if (isInside != inside[x + 1, y, z] < 0)
                        Around(isInside, (x, y - 1, z - 1), (x, y, z - 1), (x, y, z), (x, y - 1, z));
                    if (isInside != inside[x, y + 1, z] < 0)
                        Around(isInside, (x - 1, y, z - 1), (x - 1, y, z), (x, y, z), (x, y, z - 1));
                    if (isInside != inside[x, y, z + 1] < 0)
                        Around(isInside, (x - 1, y - 1, z), (x, y - 1, z), (x, y, z), (x - 1, y, z));
                }
        return mesh;

        void Around(bool isInside, params ReadOnlySpan<(int, int, int)> cells)
        {
            var (a, b, c, d) = (Corner(cells[0]), Corner(cells[1]), Corner(cells[2]), Corner(cells[3]));
            if (isInside)
                mesh.Quad(a, b, c, d);
            else
                mesh.Quad(d, c, b, a);
        }

        int Corner((int X, int Y, int Z) cell)
        {
            if (vertices.TryGetValue(cell, out var known))
                return known;
            var position = least + (new Vector3(cell.X, cell.Y, cell.Z) + new Vector3(0.5f)) * size;
            for (var step = 0; step < 4; step++)
                position -= Normal(position) * distance(position);
            var normal = Normal(position);
            var index = mesh.Add(position, default);
            mesh.Span[index].Normal = normal;
            mesh.Span[index].Shade = Openness(position, normal);
            return vertices[cell] = index;
        }
    }

    /// <summary>The distance from a limb that is round at both ends.</summary>
    public static float Bone(Vector3 position, Vector3 from, Vector3 to, float thick, float thin)
    {
        var axis = to - from;
        var along = Math.Clamp(Vector3.Dot(position - from, axis) / MathF.Max(axis.LengthSquared(), 1e-12f), 0, 1);
        return Vector3.Distance(position, from + axis * along) - float.Lerp(thick, thin, along);
    }

    /// <summary>The nearer of two distances, with a soft seam where they are alike.</summary>
    public static float Blend(float one, float other, float softness)
    {
        if (one == float.MaxValue)
            return other;
        var share = Math.Clamp(0.5f + 0.5f * (other - one) / softness, 0, 1);
        return float.Lerp(other, one, share) - softness * share * (1 - share);
    }
}
