using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// A surface that strands lie on, in shares of the head's height. A place has an angle (0 in front, growing to the
/// left, radians) and a fall, how far down it is.
/// </summary>
abstract record HairSurface(string Name) : IHairLine
{
    /// <summary>If it swings, it has chains of bones at some angles, in degrees, with joints at some falls.</summary>
    public float[] Chains { get; init; } = [];

    public float[] Joints { get; init; } = [];

    public abstract Vector3 At(float angle, float fall, float lift = 0);

    /// <summary>The point at which a chain of bones passes an angle and a fall.</summary>
    public virtual Vector3 Core(float angle, float fall) => At(angle, fall);

    /// <summary>The direction away from the surface, without the strands on it.</summary>
    public abstract Vector3 NormalAt(float angle, float fall);

    /// <summary>Where a fall lies on the height of the painted strands, from 0 at the roots to 1.</summary>
    public abstract float Along(float fall);
}

/// <summary>A line of a cut of hair: a surface, or strands that lie on the surface above them.</summary>
interface IHairLine;

/// <summary>
/// A ball around the skull, and below its widest line a curtain that follows a profile. The fall is 0 at the crown, 1
/// at the widest line, 1.75 beside the chin and 2 at the shoulders.
/// </summary>
sealed record Curtain(string Name) : HairSurface(Name)
{
    const float Equator = 0.60f, HalfWidth = 0.425f, Front = 0.445f, Back = 0.455f, Dome = 0.485f;

    static readonly Vector3 Centre = new(0, Equator, -0.025f);

    /// <summary>At which angles, in degrees, the curtain lies beside the eyes.</summary>
    static readonly Curve BesideEyes = new((24, 0), (46, 1), (65, 1), (105, 0));

    /// <summary>At which angles, in degrees, the curtain lies beside the cheeks.</summary>
    static readonly Curve BesideCheeks = new((48, 0), (59, 1), (70, 0.7f), (90, 0.35f), (125, 0));

    /// <summary>
    /// How far the curtain draws back beside the eyes. From the front nobody sees it, and in profile hair would hide the eyes without it.
    /// </summary>
    public float Temples { get; init; } = 0.1f;

    /// <summary>
    /// How far the curtain draws back beside the cheeks, so that hair worn over the ears leaves the face free in profile. Where it is too
    /// far, ears show from the front; below them, beside the jaw, it draws back further.
    /// </summary>
    public float Cheeks { get; init; }

    /// <summary>Width of the curtain at each fall, as a share of its width at the widest line.</summary>
    public Curve Spread { get; init; } = new((1, 1));

    /// <summary>
    /// Where the curtain lies before or behind the shoulders (z at each fall), and how closely it keeps to that.
    /// </summary>
    public Curve Plane { get; init; } = new((1, 0));

    public Curve Flat { get; init; } = new((1, 0));

    public override Vector3 At(float angle, float fall, float lift = 0)
    {
        var degrees = float.RadiansToDegrees(MathF.Abs(angle));
        var back = Temples * BesideEyes[degrees] * Easing.Step(0.75f, 1.3f, fall)
            + Cheeks * BesideCheeks[degrees] * (Easing.Step(0.7f, 1.4f, fall) + 0.6f * Easing.Step(1.4f, 1.8f, fall));
        return At(angle, fall, lift, back);
    }

    /// <param name="back">How far it draws back there.</param>
    Vector3 At(float angle, float fall, float lift, float back)
    {
        // A little squarer than an ellipse, as the forehead below it is.
        var (sin, cos) = MathF.SinCos(angle);
        var across = Body.Square(sin, 0.92f);
        var along = Body.Square(cos, 0.92f);
        var width = HalfWidth + lift;
        var depth = (cos > 0 ? Front : Back) + lift;
        if (fall < 1)
        {
            // The crown, where all strands begin, lies a little behind the top.
            var (up, outwards) = MathF.SinCos((1 - fall) * MathF.PI / 2);
            return Centre + new Vector3(across * outwards * width, up * (Dome + lift),
                along * outwards * depth - 0.04f * up * up - back);
        }
        var spread = Spread[fall];
        // Before the face hair falls straight, however it narrows at the sides.
        var z = Centre.Z + along * depth * (cos > 0 ? float.Lerp(spread, 1, 0.7f) : spread) - back;
        var plane = Plane[fall] + MathF.CopySign(lift, Plane[fall]);
        return new(across * width * spread, Equator + (1 - fall) * 0.80f, float.Lerp(z, plane, Flat[fall]));
    }

    public override Vector3 NormalAt(float angle, float fall)
    {
        // Where it draws back it is hollow, and would lie in its own shade.
        var left = At(angle - 0.05f, fall, lift: 0, back: 0);
        var right = At(angle + 0.05f, fall, lift: 0, back: 0);
        var above = At(angle, MathF.Max(0.02f, fall - 0.05f), lift: 0, back: 0);
        var below = At(angle, fall + 0.05f, lift: 0, back: 0);
        return fall < 0.03f ? Vector3.UnitY : Vector3.Normalize(Vector3.Cross(below - above, right - left));
    }

    public override float Along(float fall) => HairPaint.Along(fall);
}

/// <summary>
/// Hair that is tied: a core along a path, with a radius at each share of its length. The fall runs from 0 to 1.
/// </summary>
sealed record Tail(string Name, Path3 Path, Curve Radius) : HairSurface(Name)
{
    /// <summary>A direction that the path never takes.</summary>
    public Vector3 Aside { get; init; } = Vector3.UnitX;

    /// <summary>Woven like a plait with so many turns, if above 0.</summary>
    public int Turns { get; init; }

    public override Vector3 At(float angle, float fall, float lift = 0) =>
        Path[fall] + NormalAt(angle, fall) * (Radius[fall] + lift);

    public override Vector3 Core(float angle, float fall) => Path[fall];

    public override Vector3 NormalAt(float angle, float fall)
    {
        var along = Path.Direction(fall);
        var front = Vector3.Normalize(Vector3.Cross(along, Aside));
        var (sin, cos) = MathF.SinCos(angle);
        return front * cos + Vector3.Cross(front, along) * sin;
    }

    public override float Along(float fall) => HairPaint.Along(0.1f + 3.2f * fall);
}

/// <summary>
/// The lower half of a face, and the air below it. The fall is 0 at the upper edge of a beard, 1 at the jaw.
/// </summary>
sealed record Beard(string Name) : HairSurface(Name)
{
    const float Below = 0.20f, Middle = 0.02f;

    /// <summary>The heights of its upper edge and of the jaw, at each angle in degrees.</summary>
    static readonly Curve Edge = new((0, 0.080f), (12, 0.080f), (22, 0.130f), (36, 0.185f), (52, 0.25f), (70, 0.35f), (88, 0.46f),
        (110, 0.46f));
    static readonly Curve Jaw = new((0, -0.015f), (25, 0), (45, 0.030f), (65, 0.075f), (88, 0.130f), (110, 0.22f));

    /// <summary>By height: how far it stands aside, and before the plane of the ears.</summary>
    static readonly Curve Width = new((-0.4f, 0.10f), (-0.2f, 0.205f), (-0.1f, 0.238f), (0, 0.264f), (0.1f, 0.290f), (0.2f, 0.326f),
        (0.32f, 0.350f), (0.46f, 0.366f));
    static readonly Curve Front = new((-0.4f, 0.23f), (-0.2f, 0.300f), (-0.1f, 0.332f), (0.1f, 0.345f), (0.2f, 0.360f), (0.46f, 0.37f));

    public override Vector3 At(float angle, float fall, float lift = 0)
    {
        var degrees = float.RadiansToDegrees(MathF.Abs(angle));
        var y = fall < 1 ? float.Lerp(Edge[degrees], Jaw[degrees], fall) : Jaw[degrees] - (fall - 1) * Below;
        var (sin, cos) = MathF.SinCos(angle);
        return new(sin * (Width[y] + lift), y, Middle + cos * (Front[y] - Middle + lift));
    }

    public override Vector3 NormalAt(float angle, float fall)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return Vector3.Normalize(new(sin, -0.2f * fall, cos));
    }

    /// <summary>Below the band of light that runs around a head.</summary>
    public override float Along(float fall) => HairPaint.Along(0.95f + 0.6f * fall);
}
