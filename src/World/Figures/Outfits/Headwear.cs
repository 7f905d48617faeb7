/*
 * Builds what is worn on the head. Each Wear shapes its piece in the head's own measure, takes it
 * to the figure through FigureRig.HeadPlace, and binds each vertex to the "head" bone alone, so
 * the piece stays rigid while the head turns. Hat is sewn with its Cloth; Tiara and Glasses are
 * riveted with a polished Region into the metal mesh. Tiara sends just the place of a stone
 * through HeadPlace, so its stone sizes are in the figure's measure.
 */
using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>A hat with a brim that is turned up at some corners. Measures are shares of the head's height.</summary>
sealed record Hat(float Crown, float Brim) : Piece
{
    public int Corners { get; init; }

    /// <summary>Degrees by which it leans to her left, and back.</summary>
    public float Lean { get; init; } = 7;
    public float Back { get; init; } = 8;

    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["head"]);
        // The leftmost matrix acts first: the hat tilts about the middle of its brim and is then
        // lifted onto the head. With the translation first it would swing about the head's origin.
        var seat = Matrix4x4.CreateRotationZ(-Lean * MathF.PI / 180) * Matrix4x4.CreateRotationX(-Back * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(0, 0.845f, -0.03f);
        const float Width = 0.375f, Depth = 0.425f;
        var crown = Mesh.Sheet(20, 6, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            // The first half of v is the flat top, where the root keeps the rings equal in area;
            // the second is the side, going from height 1 at v = 0.5 to 0 at v = 1.
            var (size, height) = v < 0.5f ? (0.98f * MathF.Sqrt(v * 2), 1f) : (0.98f + 0.02f * v, 2 - 2 * v);
            return new(sin * Width * size, (height - 0.05f) * Crown * (1 + 0.12f * cos * height), cos * Depth * size);
        });
        var brim = Mesh.Sheet(36, 3, (u, v) =>
        {
            var angle = u * MathF.Tau;
            var (sin, cos) = MathF.SinCos(angle);
            // Between its corners the brim stands up against the crown.
            var up = Corners == 0 ? 0 : 0.5f - 0.5f * MathF.Cos(angle * Corners);
            // With 3 corners and Brim 0.62 the outer edge reaches 1.62 at 0 degrees, where up is
            // 0, but about 1.17 at 60 degrees, where up is 1.
            var reach = 1 + v * Brim * (1 - 0.72f * up);
            return new(sin * Width * reach, v * Brim * 0.34f * up - 0.03f * v, cos * Depth * reach);
        });
        foreach (var (mesh, thickness) in (ReadOnlySpan<(Mesh, float)>)[(crown, 0), (brim, 0.014f)])
        {
            var shape = mesh.Transform(seat);
            if (thickness > 0)
                shape.Thicken(thickness);
            tailor.Sew(shape.Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position) }), Cloth, _ => head);
        }
    }
}

/// <summary>A row of cut stones across the forehead's hair.</summary>
sealed record Tiara(int Stones) : Piece
{
    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["head"]);
        var shape = new HairShape { Volume = 1.6f };
        for (var stone = 0; stone < Stones; stone++)
        {
            // Runs from -1 to 1: five stones give -1, -0.5, 0, 0.5, 1. A single stone is put in
            // the middle, as the formula would divide 0 by 0.
            var s = Stones == 1 ? 0 : 2f * stone / (Stones - 1) - 1;
            var (angle, fall) = (s * 1.05f, 0.60f + 0.10f * s * s);
            var size = 0.012f * (1 - 0.45f * MathF.Abs(s));
            var facing = Facet.Facing(FigureRig.HeadPlace(shape.At(angle, fall, 0.055f)), shape.NormalAt(angle, fall));
            tailor.Rivet(Facet.Stone(size, 0.5f).Transform(facing), tailor.Polish(Dye.Trim), _ => head);
            tailor.Rivet(Facet.Stone(size * 0.7f, 1.1f).Transform(facing), tailor.Polish(Dye.Accent), _ => head);
        }
    }
}

/// <summary>Thin round frames before the eyes.</summary>
sealed record Glasses : Piece
{
    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["head"]);
        var region = tailor.Polish(Dye.Trim);
        void Wire(Curve radius, int steps, params Vector3[] points) =>
            tailor.Rivet(Weapons.Forge.Tube(new(points), radius, 4, steps).Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position), Outline = 0 }), region, _ => head);
        var thin = new Curve((0, 0.0055f));
        foreach (var (side, _) in FigureRig.Sides)
        {
            Vector3 Rim(float turn) => MathF.SinCos(turn) is var (sin, cos)
                ? new((0.142f + cos * 0.108f) * side, 0.340f + sin * 0.092f, 0.418f - 0.45f * MathF.Pow(0.142f + cos * 0.108f, 2) * 2.2f) : default;
            // Twenty steps need 21 points: the last falls on the first and closes the ring.
            Wire(thin, 20, [.. Enumerable.Range(0, 21).Select(step => Rim(step * MathF.Tau / 20))]);
            Wire(thin, 4, Rim(0.3f), new(0.315f * side, 0.385f, 0.12f), new(0.325f * side, 0.375f, -0.05f));
        }
        Wire(thin, 4, new(-0.036f, 0.352f, 0.415f), new(0, 0.366f, 0.422f), new(0.036f, 0.352f, 0.415f));
    }
}
