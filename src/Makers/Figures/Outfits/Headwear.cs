using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>A hat with a brim that is turned up at some corners. Measures are shares of the head's height.</summary>
sealed record Hat(float Crown, float Brim) : Piece
{
    public int Corners { get; init; }

    /// <summary>How far the crown swells over its band, as that of a beret.</summary>
    public float Puff { get; init; }

    /// <summary>Degrees by which the hat leans to the figure's left, and back.</summary>
    public float Lean { get; init; } = 7;
    public float Back { get; init; } = 14;

    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        var seat = Matrix4x4.CreateTranslation(0, 0.27f, 0) * Matrix4x4.CreateRotationZ(-Lean * MathF.PI / 180)
            * Matrix4x4.CreateRotationX(-Back * MathF.PI / 180) * Matrix4x4.CreateTranslation(0, 0.60f, -0.02f);
        const float Width = 0.45f, Depth = 0.485f;
        var crown = Mesh.Sheet(20, 6, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var size = MathF.Pow(MathF.Sin(v * MathF.PI / 2), 0.7f) * (1 + Puff * MathF.Sin(v * v * MathF.PI));
            var height = MathF.Cos(v * v * MathF.PI / 2) * (1.1f - 0.25f * v);
            return new(sin * Width * size, (height - 0.05f) * Crown * (1 + 0.12f * cos * size * height), cos * Depth * size);
        });
        var brim = Mesh.Sheet(36, 3, (u, v) =>
        {
            var angle = u * MathF.Tau;
            var (sin, cos) = MathF.SinCos(angle);
            // Between its corners the brim stands up against the crown.
            var up = Corners == 0 ? 0 : 0.5f - 0.5f * MathF.Cos(angle * Corners);
            var reach = 1 + v * Brim * (1 - 0.72f * up);
            return new(sin * Width * reach, v * Brim * 0.34f * up - 0.03f * v, cos * Depth * reach);
        });
        foreach (var (mesh, thickness) in (ReadOnlySpan<(Mesh, float)>)[(crown, 0), (brim, 0.014f)])
        {
            var shape = mesh.Transform(seat);
            if (thickness > 0)
                shape.Thicken(thickness);
            tailor.Sew(shape.Change(vertex => vertex with { Position = FigureRig.HeadPosition(vertex.Position) }), Cloth, _ => head);
        }
    }
}

/// <summary>An ornament on the hair, at an angle and a fall of the hair's surface.</summary>
abstract record HairPiece(float Angle, float Fall) : Piece
{
    static readonly Curtain hair = new("");

    protected static Matrix4x4 Seat(float degrees, float fall)
    {
        var angle = float.DegreesToRadians(degrees);
        return Facet.Facing(FigureRig.HeadPosition(hair.At(angle, fall, 0.075f)), hair.NormalAt(angle, fall));
    }
}

/// <summary>The gem that every heroine wears in her hair, with golden leaves in an arrangement of her own.</summary>
sealed record Clasp(float Angle, float Fall) : HairPiece(Angle, Fall)
{
    /// <summary>The direction of each leaf, in degrees from the back of the head upwards, and its length.</summary>
    public (float Turn, float Length)[] Leaves { get; init; } = [(20, 0.036f), (54, 0.036f)];

    public float Size { get; init; } = 0.0105f;

    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        tailor.Set(Dye.Accent, Size, Seat(Angle, Fall), head);
        foreach (var (turn, length) in Leaves)
            tailor.Rivet(Weapons.WeaponShapes.Crystal(new(0, 0, 0.002f + length / 2), 0.004f, length, sides: 4)
                .Transform(Matrix4x4.CreateRotationX(-float.DegreesToRadians(turn))
                * Matrix4x4.CreateRotationY(MathF.CopySign(1.7f, Angle)) * Seat(Angle, Fall)), Dye.Trim, head);
    }
}

/// <summary>A flower of two rings of petals.</summary>
sealed record Blossom(float Angle, float Fall, float Size) : HairPiece(Angle, Fall)
{
    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        for (var petal = 0; petal < 10; petal++)
        {
            var (size, rise) = petal % 2 == 0 ? (Size, 0.15f) : (Size * 0.7f, 0.6f);
            var mesh = Mesh.Sheet(2, 4, (u, v) =>
                new Vector3((u - 0.5f) * 0.8f * MathF.Sin(MathF.PI * MathF.Pow(v, 1.4f) * 0.95f), -v,
                    rise * v + 0.3f * MathF.Abs(u - 0.5f)) * size);
            mesh.Change(vertex => vertex with { Normal = Vector3.UnitZ, Outline = 0.5f });
            tailor.Sew(mesh.Thicken(0.0006f).Transform(Matrix4x4.CreateRotationZ(petal * MathF.Tau / 10) * Seat(Angle, Fall)),
                Cloth, _ => head);
        }
        tailor.Set(Dye.Trim, Size * 0.3f, Matrix4x4.CreateTranslation(0, 0, Size * 0.2f) * Seat(Angle, Fall), head);
    }
}

/// <summary>A circlet across the hair, to an angle on both sides, with points that stand up from it.</summary>
sealed record Tiara(float Angle, float Fall, float Height) : HairPiece(Angle, Fall)
{
    const int Points = 7;

    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        var shares = Enumerable.Range(0, Points).Select(point => 2f * point / (Points - 1) - 1).ToArray();
        Vector3 At(float share) => Seat(share * Angle, Fall + 0.06f * share * share).Translation - Vector3.UnitY * 0.003f;
        tailor.Rivet(Mesh.Tube(new([.. shares.Select(At)]), new((0, 0.0012f), (0.5f, 0.0026f), (1, 0.0012f)), 4, 12),
            Dye.Trim, head);
        foreach (var (index, share) in shares.Index())
        {
            var height = Height * (1 - 0.6f * MathF.Abs(share)) * (index % 2 == 0 ? 0.7f : 1);
            tailor.Rivet(Weapons.WeaponShapes.Crystal(new(0, 0, height * 0.4f), height * 0.17f, height, sides: 4)
                .Transform(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateRotationZ(-share * 0.5f)
                    * Matrix4x4.CreateTranslation(At(share))),
                Dye.Trim, head);
        }
        tailor.Set(Dye.Accent, 0.007f, Facet.Facing(At(0) + new Vector3(0, 0.003f, 0.004f), Vector3.UnitZ), head);
    }
}

/// <summary>Thin round frames before the eyes.</summary>
sealed record Glasses : Piece
{
    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        void Wire(int steps, params Vector3[] points) => tailor.Rivet(Mesh.Tube(new(points), new((0, 0.005f)), 4, steps)
            .Change(vertex => vertex with { Position = FigureRig.HeadPosition(vertex.Position), Outline = 0 }), Dye.Leather, head);
        foreach (var (side, _) in FigureRig.Sides)
        {
            Vector3 Rim(float turn)
            {
                var x = Eye.Centre.X + MathF.Cos(turn) * 0.126f;
                return new(x * side, Eye.Centre.Y - 0.012f + MathF.Sin(turn) * 0.098f, 0.405f - 0.9f * x * x);
            }
            // Only the lower half has a rim, so that it does not cross the lashes.
            Wire(14, [.. Enumerable.Range(0, 13).Select(step => Rim(0.25f - step * (MathF.PI + 0.4f) / 12))]);
            Wire(4, Rim(0.25f), new(0.345f * side, 0.37f, 0.15f), new(0.365f * side, 0.37f, -0.05f));
        }
        Wire(4, new(-0.052f, 0.338f, 0.403f), new(0, 0.35f, 0.408f), new(0.052f, 0.338f, 0.403f));
    }
}
