using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Where land goes into water: the beach above the line, and the shallows below it.</summary>
static class Shore
{
    /// <summary>Metres of sand between water and grass, and how far from the middle of the stage one sees it.</summary>
    const float Narrow = 0.7f, Wide = 2.2f, Seen = 32;

    /// <summary>Metres from the land to deep water: of a shore that one stands on, and the share of its distance for a far one.</summary>
    const float Shallows = 5.5f, FarShallows = 0.16f;

    static readonly NoiseField noise = new(seed: 22695477);

    /// <summary>Divides the land along the upper edge of the beach, where sand passes into the land's own colours.</summary>
    public static (Mesh Land, Mesh Beach) Divide(Mesh land, float level, Paint sand)
    {
        var line = LineOf(land.Below(level), level);
        // Only heights can be cut. So each vertex stands as high as it is away from the beach, and keeps its own height meanwhile.
        var spread = land.Above(level).Change(vertex => vertex with
        {
            Outline = vertex.Position.Y,
            Position = vertex.Position with
            {
                Y = vertex.Position.Length() > Seen ? 1 : DistanceTo(line, vertex.Position) - WidthAt(vertex.Position),
            },
        });
        return (Restored(spread.Above(0)), Restored(spread.Below(0)).Refined(static _ => 0.9f).Change(vertex =>
        {
            var inland = DistanceTo(line, vertex.Position) / WidthAt(vertex.Position);
            return vertex with
            {
                Tint = Vector3.Lerp(sand.At(inland * 1.5f), vertex.Tint ?? Vector3.One, Easing.Step(0.6f, 1, inland)),
            };
        }));
    }

    /// <summary>The water's surface over all land that lies below it. Its outline value tells how deep it looks, from 0 to 1.</summary>
    public static Mesh Water(Mesh land, float level, Paint paint)
    {
        // It goes on a little below the land, so that no gap is seen between them.
        const float Under = 0.02f;
        var surface = land.Below(level + Under);
        var line = LineOf(surface, level + Under);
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
            var depth = MathF.Min(DistanceTo(line, vertex.Position) / reach, 1);
            // Currents and gusts: far ones are wider, so that they look alike.
            var wide = 6 + reach;
            var current = 0.34f * depth * MathF.Max(noise.At(vertex.Position.X / wide, vertex.Position.Z / wide), 0);
            return vertex with { Tint = paint.At(1 - depth + current), Outline = depth };
        });
    }

    /// <summary>Where a surface that was cut at a height ends.</summary>
    static List<Vector3> LineOf(Mesh cut, float level) =>
        [.. cut.Vertices.Select(static vertex => vertex.Position).Where(position => MathF.Abs(position.Y - level) < 0.001f).Distinct()];

    static float DistanceTo(List<Vector3> line, Vector3 position) =>
        line.Count == 0 ? float.PositiveInfinity : MathF.Sqrt(line.Min(place => ((place - position) with { Y = 0 }).LengthSquared()));

    static float WidthAt(Vector3 position) =>
        float.Lerp(Narrow, Wide, Easing.Step(-0.5f, 0.6f, noise.At(position.X / 2.6f, position.Z / 2.6f)));

    static Mesh Restored(Mesh spread) => spread.Change(static vertex =>
        vertex with { Position = vertex.Position with { Y = vertex.Outline }, Outline = 0 });

    static Mesh Below(this Mesh mesh, float level) => Overturned(Overturned(mesh.Copy()).Above(-level));

    static Mesh Overturned(Mesh mesh) => mesh.Change(vertex => vertex with { Position = vertex.Position * new Vector3(1, -1, 1) });
}
