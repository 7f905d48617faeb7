using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Positions of figures on the stage: a loose arc around the origin, open towards the player at +z. Angles are degrees
/// about y.
/// </summary>
static class CastLayout
{
    /// <summary>The player's eyes.</summary>
    public static readonly Vector3 Player = new(0, 1.52f, 2.9f);

    /// <summary>How far heads turn away from the player, so that faces stay visible.</summary>
    public const float FurthestGlance = 44;

    /// <summary>The radius of the level ground that every place has.</summary>
    const float Room = 3;

    /// <summary>From left to right as the player sees them.</summary>
    public static Vector3[] Marks(int count)
    {
        var spacing = Math.Min(1.05f, 4.4f / Math.Max(1, count - 1));
        var stagger = count switch { 1 => 0, <= 5 => 0.17f, _ => 0.42f };
        return
        [
            .. from index in Enumerable.Range(0, count)
               let x = ((count - 1) / 2f - index) * spacing
               select new Vector3(x, 0, 0.17f * x * x + (index % 2 == 0 ? stagger : -stagger))
        ];
    }

    /// <summary>The direction that a figure faces: between the player and the others.</summary>
    public static float Facing(Vector3 mark) => -Math.Clamp(mark.X * 32, -26, 26);

    /// <summary>
    /// The direction of a head that looks at a neighbour. It turns only so far, to keep the face visible.
    /// </summary>
    public static float Glance(Vector3 from, Vector3 to, float furthest = FurthestGlance) => Math.Clamp(Yaw(from, to), -furthest, furthest);

    /// <summary>
    /// The point at which a figure enters or leaves: on its own side of the stage, and not through others or through furniture.
    /// </summary>
    public static Vector3 Exit(Vector3 mark, IReadOnlyCollection<Vector3> others)
    {
        var side = mark.X > 0 ? 1 : -1;
        return (from yaw in (float[])[115, 90, 140, 165, -140, -115]
                let exit = Direction(side * yaw) * Math.Max(Room, mark.Length() + 1)
                let clearance = others.Select(other => Clearance(other, mark, exit)).Append(0.8f).Min()
                select (exit, clearance)).MaxBy(candidate => candidate.clearance).exit;
    }

    /// <summary>Whether somebody there has gone, or hasn't come yet, for everybody who sees the middle of the stage.</summary>
    public static bool IsOutOfSight(Vector3 place) => place.Length() > 1.5f * Room;

    public static float Yaw(Vector3 from, Vector3 to) => float.RadiansToDegrees(MathF.Atan2(to.X - from.X, to.Z - from.Z));

    public static Vector3 Direction(float yaw) => new(float.SinPi(yaw / 180), 0, float.CosPi(yaw / 180));

    static float Clearance(Vector3 point, Vector3 from, Vector3 to) => Vector3.Distance(point,
        Vector3.Lerp(from, to, Math.Clamp(Vector3.Dot(point - from, to - from) / Vector3.DistanceSquared(from, to), 0, 1)));
}
