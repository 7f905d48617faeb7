using System.Numerics;
using System.Runtime.InteropServices;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Ambient occlusion, computed from the surface area in grids of three cell sizes.
/// </summary>
sealed class Occlusion
{
    readonly (float Cell, Dictionary<(int, int, int), float> Filled)[] grids = [(0.12f, []), (0.3f, []), (0.7f, [])];

    public void Add(Mesh mesh)
    {
        var random = new Random(1);
        foreach (var (cell, filled) in grids)
            for (var index = 0; index < mesh.Indices.Count; index += 3)
            {
                var corner = mesh.Vertices[mesh.Indices[index]].Position;
                var a = mesh.Vertices[mesh.Indices[index + 1]].Position - corner;
                var b = mesh.Vertices[mesh.Indices[index + 2]].Position - corner;
                var area = Vector3.Cross(a, b).Length() / 2 / (cell * cell);
                var samples = 1 + (int)(area * 6);
                for (var sample = 0; sample < samples; sample++)
                {
                    var u = random.NextSingle();
                    var v = random.NextSingle();
                    var at = Vector3.Round((corner + (u + v > 1 ? a * (1 - u) + b * (1 - v) : a * u + b * v)) / cell);
                    CollectionsMarshal.GetValueRefOrAddDefault(filled, ((int)at.X, (int)at.Y, (int)at.Z), out _) += area
                        / samples;
                }
            }
    }

    /// <summary>
    /// How much light the surroundings keep from a point of a surface: 0 in the open, up to 1. The search begins a
    /// little above the surface, so that it doesn't meet the surface itself.
    /// </summary>
    public float At(Vector3 position, Vector3 normal)
    {
        var open = 1f;
        foreach (var (cell, filled) in grids)
        {
            var at = position / cell + normal * 1.5f;
            var first = Vector3.Round(at, MidpointRounding.ToNegativeInfinity);
            var sum = 0f;
            for (var corner = 0; corner < 8; corner++)
            {
                var near = first + new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
                var share = Vector3.One - Vector3.Abs(at - near);
                sum += MathF.Min(filled.GetValueOrDefault(((int)near.X, (int)near.Y, (int)near.Z)), 1) * share.X
                    * share.Y * share.Z;
            }
            open *= 1 - 0.55f * sum;
        }
        return 1 - open;
    }
}
