using System.Numerics;
using static Nerith.Makers.Figures.Motions.Poser;

namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// Poses a leg for a given position of the foot. If the leg is too short, the heel rises, then the hips sink.
/// </summary>
sealed class Leg
{
    const float HighestHeel = 58, KneeRoom = 0.022f;

    readonly Skeleton bones;
    readonly string upper, lower, foot, toes;
    readonly float thigh, shin;
    readonly Footing footing;
    readonly Quaternion turn;

    /// <summary>Where the ball of the foot is. It pivots there.</summary>
    readonly Vector3 ball;

    float heel;

    Leg(Skeleton bones, string side, Footing footing, Quaternion facing)
    {
        (this.bones, this.footing) = (bones, footing);
        upper = $"SK_{side}_UpperLeg";
        lower = $"SK_{side}_LowerLeg";
        foot = $"SK_{side}_Foot";
        toes = $"SK_{side}_Toes";
        thigh = Vector3.Distance(bones.Rest(upper), bones.Rest(lower));
        shin = Vector3.Distance(bones.Rest(lower), bones.Rest(foot));
        turn = facing * Turn(0, footing.Turn, 0);
        heel = footing.Heel;
        var rest = bones.Rest(toes);
        ball = Vector3.Lerp(rest + footing.Ground, bones.Shifts[0] + (rest + footing.Air).Turned(facing), footing.Flight);
        ball.Y = MathF.Max(ball.Y, rest.Y) + footing.Lift;
    }

    float Length => (thigh + shin) * 0.9995f;

    /// <summary>From the hip to the ankle. Raised toes turn over the heel.</summary>
    Vector3 Offset
    {
        get
        {
            var ankle = bones.Rest(foot);
            var tip = bones.Rest(toes);
            var pivot = heel >= 0 ? tip : ankle with { Y = 0, Z = ankle.Z - 0.018f };
            return ball + (pivot - tip + (ankle - pivot).Turned(Turn(heel, 0, 0))).Turned(turn) - bones.PositionOf(upper);
        }
    }

    public static void PoseBoth(Skeleton bones, Pose pose, Quaternion facing)
    {
        Leg[] legs = [.. FigureRig.Sides.Select(side => new Leg(bones, side.Name, pose.Foot(side.Side), facing))];
        // While the figure leaps, its feet do not hold it down.
        if (pose.Has(Channel.Body))
            bones.Shifts[0].Y -= legs.Max(leg => leg.Stretch()) * Easing.Step(0.04f, 0, bones.Shifts[0].Y);
        // A knee that meets the floor carries the hips.
        var knee = legs.Min(leg => leg.Bend());
        while (knee < KneeRoom)
        {
            bones.Shifts[0].Y += KneeRoom - knee + 0.001f;
            knee = legs.Min(leg => leg.Bend());
        }
    }

    /// <summary>
    /// Raises the heel as far as is needed, and tells how far the hips must still sink for a foot that stands.
    /// </summary>
    float Stretch()
    {
        while (heel < HighestHeel && Offset.Length() > Length)
            heel += 0.5f;
        var offset = Offset;
        var drop = MathF.Sqrt(MathF.Max(0.04f, Length * Length - offset.X * offset.X - offset.Z * offset.Z));
        return MathF.Max(0, -offset.Y - drop) * (1 - footing.Flight);
    }

    /// <summary>Tells how high the knee is.</summary>
    float Bend()
    {
        // Knees point between the toes and the front of the hips, and up when the leg is raised.
        var offset = Offset;
        var hips = bones.World("SK_Hips");
        var ahead = Vector3.UnitZ.Turned(turn) + Vector3.UnitZ.Turned(hips) * 0.8f;
        var (high, low, hinge) = Turning.Bend(offset, ahead.Turned(Turning.Arc(-Vector3.UnitY, offset)), thigh, shin);
        bones.Put(upper, Turning.Hinged(bones.Rest(lower) - bones.Rest(upper), high, hinge));
        bones.Put(lower, Turning.Hinged(bones.Rest(foot) - bones.Rest(lower), low, hinge));
        bones.Put(foot, turn * Turn(heel, 0, 0));
        bones.Put(toes, turn * Turn(MathF.Min(0, heel) + MathF.Max(0, heel) * footing.Flight, 0, 0));
        return bones.PositionOf(lower).Y;
    }
}
