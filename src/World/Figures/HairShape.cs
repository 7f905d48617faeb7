using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>A surface that strands lie on. A place has an angle (0 in front, growing to the left, radians) and a fall, how far down it is.</summary>
interface IHairSurface
{
    Vector3 At(float angle, float fall, float lift = 0);

    /// <summary>The direction away from the surface, without the strands on it.</summary>
    Vector3 NormalAt(float angle, float fall);

    /// <summary>Where a fall lies on the height of the painted strands, from 0 at the roots to 1.</summary>
    float Along(float fall);
}

/// <summary>
/// The surface that hair lies on, in shares of the head's height: a ball around the skull, and below its widest line a
/// curtain that follows a profile. A place has an angle (0 in front, growing to the left) and a fall: 0 at the crown, 1 at
/// the widest line, 2 about a head's height lower.
/// </summary>
sealed record HairShape : IHairSurface
{
    public const float Equator = 0.55f;

    static readonly Vector3 Centre = new(0, Equator, -0.025f);

    /// <summary>Width of the curtain at each fall, as a share of its width at the widest line.</summary>
    public Curve Spread { get; init; } = new((1, 1), (2, 0.94f));

    /// <summary>Where the curtain lies before or behind the shoulders (z at each fall), and how closely it keeps to that.</summary>
    public Curve Plane { get; init; } = new((1, 0));
    public Curve Flat { get; init; } = new((1, 0));

    /// <summary>How high the hair stands off the skull, 1 for usual.</summary>
    public float Volume { get; init; } = 1;

    public Vector3 At(float angle, float fall, float lift = 0)
    {
        // A little squarer than an ellipse, as the forehead below it is.
        var (sin, cos) = MathF.SinCos(angle);
        var (across, along) = (MathF.CopySign(MathF.Pow(MathF.Abs(sin), 0.90f), sin), MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.90f), cos));
        var size = 1 + 0.045f * (Volume - 1);
        var (width, depth) = ((0.350f + lift) * size, ((cos > 0 ? 0.445f : 0.455f) + lift) * size);
        if (fall < 1)
        {
            // The crown, where all strands begin, lies a little behind the top.
            var (up, out_) = MathF.SinCos((1 - fall) * MathF.PI / 2);
            return Centre + new Vector3(across * out_ * width, up * (0.495f * size + lift), along * out_ * depth - 0.10f * up * up);
        }
        var spread = Spread[fall];
        var z = Centre.Z + along * depth * spread;
        var plane = Plane[fall] + MathF.CopySign(lift, Plane[fall]);
        return new(across * width * spread, Equator + (1 - fall) * 0.80f, float.Lerp(z, plane, Flat[fall]));
    }

    public Vector3 NormalAt(float angle, float fall)
    {
        var (left, right) = (At(angle - 0.05f, fall), At(angle + 0.05f, fall));
        var (above, below) = (At(angle, MathF.Max(0.02f, fall - 0.05f)), At(angle, fall + 0.05f));
        return Vector3.Normalize(Vector3.Cross(below - above, right - left));
    }

    public float Along(float fall) => HairPaint.Along(fall);
}

/// <summary>Hair that is tied: a core along a path, with a radius at each share of its length. The fall runs from 0 to 1.</summary>
sealed record HairTail(Path3 Path, Curve Radius) : IHairSurface
{
    /// <summary>Woven like a plait with so many turns, if above 0.</summary>
    public int Turns { get; init; }

    public Vector3 At(float angle, float fall, float lift = 0)
    {
        var along = Path.Direction(fall);
        var side = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.Z) > 0.9f ? Vector3.UnitY : Vector3.UnitZ));
        var front = Vector3.Cross(side, along);
        var (sin, cos) = MathF.SinCos(angle);
        var radius = Radius[fall] + lift;
        if (Turns > 0)
        {
            // Each half of a plait swells where the other one is drawn in.
            var phase = fall * Turns * MathF.PI + (sin > 0 ? MathF.PI / 2 : 0) + 0.9f * MathF.Abs(cos);
            radius *= 0.72f + 0.42f * MathF.Pow(MathF.Abs(MathF.Sin(phase)), 0.7f);
        }
        return Path[fall] + (front * cos - side * sin) * radius;
    }

    public Vector3 NormalAt(float angle, float fall) => Vector3.Normalize(At(angle, fall) - Path[fall]);

    public float Along(float fall) => 0.52f + 0.46f * fall;
}
