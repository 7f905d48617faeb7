using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>An arm or a leg: round sections along three joints.</summary>
/// <param name="Radius">By the share of the way from the first joint to the last.</param>
/// <param name="Calf">How much further the back of a section stands out than its front.</param>
sealed record Limb(Vector3[] Joints, Curve Radius, Curve Calf)
{
    /// <summary>How much wider than deep a section is.</summary>
    public Curve Breadth { get; init; } = new((0, 1));

    public float Length => Vector3.Distance(Joints[0], Joints[1]) + Vector3.Distance(Joints[1], Joints[2]);

    /// <summary>Where the elbow or the knee is.</summary>
    public float Bend => Vector3.Distance(Joints[0], Joints[1]) / Length;

    public Vector3 Centre(float t) => t < Bend
        ? Vector3.Lerp(Joints[0], Joints[1], t / Bend)
        : Vector3.Lerp(Joints[1], Joints[2], (t - Bend) / (1 - Bend));

    /// <param name="angle">0 in front, growing to the left, as seen from above.</param>
    public Vector3 At(float angle, float t, float lift = 0)
    {
        var along = Vector3.Normalize(Joints[2] - Joints[0]);
        var front = Vector3.Normalize(Vector3.UnitZ - along * along.Z);
        var left = Vector3.Cross(along, front);
        var (sin, cos) = MathF.SinCos(angle);
        var radius = Radius[t] + lift;
        return CentreBeyond(t) + left * -sin * radius * Breadth[t] + front * cos * radius * (cos < 0 ? Calf[t] : 1);
    }

    /// <summary>On the ball around the first joint, in which the limb turns.</summary>
    /// <param name="up">0 where the limb begins, 1 at the top.</param>
    public Vector3 OnBall(float angle, float up, float lift)
    {
        var radius = Radius[0] + lift;
        var (sin, cos) = MathF.SinCos(up * MathF.PI / 2);
        return At(angle, -sin * radius / Length, cos * radius - Radius[0]);
    }

    Vector3 CentreBeyond(float t) => t switch
    {
        < 0 => Joints[0] + (Joints[1] - Joints[0]) * (t / Bend),
        > 1 => Joints[2] + (Joints[2] - Joints[1]) * ((t - 1) / (1 - Bend)),
        _ => Centre(t),
    };
}
