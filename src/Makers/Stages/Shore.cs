using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Where land goes into water: the beach above the line, and the shallows below it.</summary>
static class Shore
{
    /// <summary>Metres of height that a beach covers at its narrowest, and by how much more at its widest.</summary>
    const float Low = 0.14f, Wide = 0.26f;

    /// <summary>Metres from the land to deep water: of a shore that one stands on, and the share of its distance for a far one.</summary>
    const float Shallows = 5.5f, FarShallows = 0.07f;

    static readonly NoiseField noise = new(seed: 22695477);

    /// <summary>Divides the land along the upper edge of the beach, where sand passes into the land's own colours.</summary>
    public static (Mesh Land, Mesh Beach) Divide(Mesh land, float level, Paint sand)
    {
        // The edge wanders. Land that sinks by as much has it on one level, where it can be cut.
        land.Change(static vertex => Raised(vertex with { Outline = HeightOf(vertex.Position) }, -1));
        var inland = land.Above(level).Change(static vertex => Raised(vertex, 1) with { Outline = 0 });
        var beach = land.Below(level).Change(static vertex => Raised(vertex, 1)).Above(level).Refined(static _ => 0.45f);
        return (inland, beach.Change(vertex =>
        {
            var height = (vertex.Position.Y - level) / vertex.Outline;
            return vertex with
            {
                Tint = Vector3.Lerp(sand.At(height * 1.4f), vertex.Tint ?? Vector3.One, Easing.Step(0.5f, 1, height)),
                Outline = 0,
            };
        }));
    }

    /// <summary>The water's surface over all land that lies below it. Its outline value tells how deep it looks, from 0 to 1.</summary>
    public static Mesh Water(Mesh land, float level, Paint paint)
    {
        // It goes on a little below the land, so that no gap is seen between them.
        const float Under = 0.02f;
        var surface = land.Below(level + Under);
        var line = surface.Vertices.Select(static vertex => vertex.Position)
            .Where(position => MathF.Abs(position.Y - level - Under) < 0.001f).Distinct().ToList();
        return surface.Change(vertex => vertex with
        {
            Position = vertex.Position with { Y = level },
            Normal = Vector3.UnitY,
            Tint = null,
            Shade = 1,
            Uv = paint.Light,
        }).Welded().Change(vertex =>
        {
            var reach = MathF.Max(Shallows, vertex.Position.Length() * FarShallows);
            var nearest = line.Count == 0 ? reach : MathF.Sqrt(line.Min(place => Vector3.DistanceSquared(place, vertex.Position)));
            var depth = MathF.Min(nearest / reach, 1);
            // Currents and gusts: far ones are wider, so that they look alike.
            var wide = 9 + reach;
            var current = 0.16f * depth * noise.At(vertex.Position.X / wide, vertex.Position.Z / wide);
            return vertex with { Tint = paint.At(1 - depth + MathF.Max(current, 0)), Outline = depth };
        });
    }

    static float HeightOf(Vector3 position) =>
        Low + Wide * Easing.Step(-0.5f, 0.6f, noise.At(position.X / 2.6f, position.Z / 2.6f));

    /// <summary>Moves a vertex up or down by its own outline value.</summary>
    static Vertex Raised(Vertex vertex, float times) =>
        vertex with { Position = vertex.Position + Vector3.UnitY * vertex.Outline * times };

    static Mesh Below(this Mesh mesh, float level) => Overturned(Overturned(mesh.Copy()).Above(-level));

    static Mesh Overturned(Mesh mesh) => mesh.Change(vertex => vertex with { Position = vertex.Position * new Vector3(1, -1, 1) });
}
