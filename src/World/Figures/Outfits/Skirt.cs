using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>Hangs from the waist: a skirt, or with a gap in front the tails of a coat.</summary>
sealed record Skirt(float Top, float Bottom) : Piece
{
    public float BackBottom { get; init; } = Bottom;
    public float Flare { get; init; } = 2;
    public float Gap { get; init; }

    /// <summary>Where the gap is, 0 in front.</summary>
    public float GapAt { get; init; }

    public int Folds { get; init; }
    public float FoldDepth { get; init; } = 0.04f;

    /// <summary>Raises the hem at one side: 0.1 takes her left up and her right down by a tenth of her height.</summary>
    public float Slant { get; init; }

    /// <summary>Gives the hem this many points, each so long.</summary>
    public (int Count, float Length) Points { get; init; }

    public int Columns { get; init; } = 36;
    public int Rows { get; init; } = 7;

    public override void Wear(Tailor tailor)
    {
        var outer = tailor.Outer!;
        var mesh = Mesh.Sheet(Columns, Rows, (u, v) =>
        {
            var gap = Gap * MathF.PI / 360 * (0.25f + 0.75f * MathF.Sqrt(v));
            var angle = GapAt * MathF.PI / 180 + gap + u * (MathF.Tau - 2 * gap);
            var (sin, cos) = MathF.SinCos(angle);
            var bottom = float.Lerp(Bottom, BackBottom, 0.5f - 0.5f * cos) + Slant * sin;
            if (Points.Count > 0)
                bottom += Points.Length * MathF.Abs(MathF.Sin(u * Points.Count * MathF.PI));
            return Hang(tailor.Body, angle, float.Lerp(Top, bottom, v));
        });
        tailor.Sew(mesh.Thicken(Thickness), Cloth, place => tailor.Rig.Skirt(place, outer.Top, outer.Bottom));
    }

    /// <summary>The surface that it hangs on, at an angle in radians and a height.</summary>
    public Vector3 Hang(Body body, float angle, float y)
    {
        var foot = body.Torso(angle, MathF.Max(y, 0.515f), Lift);
        var fall = MathF.Max(0, Top - y);
        var wave = Folds == 0 ? 0 : MathF.Cos(angle * Folds) * FoldDepth * MathF.Min(1, fall * 6);
        var size = 1 + Flare * MathF.Pow(fall, 1.25f) + wave;
        return new(foot.X * size, y, 0.004f + (foot.Z - 0.004f) * size);
    }
}
