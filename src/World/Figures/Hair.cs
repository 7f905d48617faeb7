using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>
/// One strand with a body: it lies on the hair's surface, swells in the middle and ends in a clean tip.
/// Angles are degrees.
/// </summary>
/// <param name="Angle">Where it lies at its root.</param>
/// <param name="Width">From edge to edge at the widest place.</param>
/// <param name="From">The fall at its root, and at its tip.</param>
/// <param name="Sway">How far the tip swings to the left.</param>
/// <param name="Lift">How high it lies above the surface.</param>
readonly record struct Lock(float Angle, float Width, float From, float To, float Sway = 0, float Lift = 0.01f)
{
    public float Thickness { get; init; } = 0.035f;

    /// <summary>How early it narrows: 1 keeps its width until shortly before the tip.</summary>
    public float Fullness { get; init; } = 0.6f;

    /// <summary>How far the tip turns away from the head.</summary>
    public float Flick { get; init; }

    /// <summary>Swings to both sides on the way down, in degrees.</summary>
    public float Wave { get; init; }

    public int Steps { get; init; } = 10;

    public float AngleAt(float t) => Angle + Sway * t * t + Wave * t * MathF.Sin(t * 9);
}

static class Hair
{
    const int Across = 4;

    /// <param name="hold">The bones at an angle (in degrees) and a fall.</param>
    public static Mesh Build(Lock strand, IHairSurface shape, int variant, Func<float, float, Influences> hold)
    {
        var mesh = new Mesh();
        var columns = Across + 2;
        for (var step = 0; step <= strand.Steps; step++)
        {
            var t = (float)step / strand.Steps;
            var fall = float.Lerp(strand.From, strand.To, t);
            var angle = strand.AngleAt(t);
            var width = strand.Width / 2 * Taper(t, strand.Fullness);
            var body = strand.Thickness * MathF.Pow(MathF.Max(0, MathF.Sin(MathF.PI * t)), 0.6f);
            // It grows out of the cap, so that no root shows.
            var rise = float.Lerp(-0.016f, strand.Lift, FigureRig.Step(0, 0.28f, t)) + strand.Flick * t * t * t;
            for (var column = 0; column < columns; column++)
            {
                // The last column closes the underside.
                var s = column <= Across ? -1 + 2f * column / Across : 0;
                var lift = column <= Across ? rise + body * (1 - s * s) : rise - 0.2f * body;
                // Strands on one sheet of the texture look alike; each takes one of its lanes.
                var place = shape.At((angle + s * width) * MathF.PI / 180, fall, lift);
                var vertex = mesh.Add(place, new((variant % 4 + 0.5f + 0.46f * s) / 4, shape.Along(fall)), column <= Across ? FigureRig.Step(0.12f, 0.4f, t) : 0);
                mesh.Span[vertex].Influences = hold(angle + s * width, fall);
                mesh.Span[vertex].Shade = column <= Across ? 1 - 0.16f * s * s * (1 - t) : 0.7f;
            }
        }
        for (var step = 0; step < strand.Steps; step++)
            for (var column = 0; column < columns; column++)
            {
                var (here, next) = (step * columns + column, step * columns + (column + 1) % columns);
                mesh.Quad(here, here + columns, next + columns, next);
            }
        mesh.Smooth();
        // The light falls on the hair as a whole first and on the single strand second.
        for (var index = 0; index < mesh.Vertices.Count; index++)
        {
            var t = (float)(index / columns) / strand.Steps;
            var whole = shape.NormalAt(strand.AngleAt(t) * MathF.PI / 180, float.Lerp(strand.From, strand.To, t));
            ref var vertex = ref mesh.Span[index];
            vertex.Normal = index % columns > Across ? -whole : Vector3.Normalize(Vector3.Lerp(whole, vertex.Normal, 0.35f));
        }
        return mesh;
    }

    /// <summary>The smooth ground that strands spring from; it covers the skull down to the given fall at each angle.</summary>
    public static Mesh Cap(IHairSurface shape, Curve edge) => Mesh.Sheet(24, 8, (u, v) =>
    {
        var angle = (u * 2 - 1) * MathF.PI;
        return shape.At(angle, v * edge[MathF.Abs(angle) * 180 / MathF.PI], 0.012f);
    }).Change(vertex => vertex with { Uv = new(vertex.Uv.X * 4 % 1, shape.Along(vertex.Uv.Y * edge[MathF.Abs(vertex.Uv.X * 2 - 1) * 180])) });

    static float Taper(float t, float fullness) =>
        (0.72f + 0.28f * MathF.Sin(MathF.PI * MathF.Min(1, t / MathF.Max(fullness, 0.01f)) / 2))
        * MathF.Pow(1 - MathF.Pow(t, 1 + 4 * fullness), 0.75f);

    /// <summary>A tied tail in one piece, for plaits.</summary>
    public static Mesh Plait(HairTail tail, Func<float, float, Influences> hold) =>
        Mesh.Sheet(10, tail.Turns * 4, (u, v) => tail.At(u * MathF.Tau, v * 0.999f)).Change(vertex => vertex with
        {
            Influences = hold(0, vertex.Uv.Y),
            Uv = new(vertex.Uv.X * 0.24f, tail.Along(vertex.Uv.Y)),
        });
}
