using System.Numerics;

namespace Nerith.Makers.Figures;

/// <summary>
/// A line from the crown towards the forehead, from which the strands above it in the cut fall to both sides. Without it all begin in
/// one point.
/// </summary>
/// <param name="Angle">Where it ends, in degrees from the middle of the forehead to the figure's left.</param>
/// <param name="Length">The fall at which it ends, at most half of <see cref="Reach"/>.</param>
sealed record Parting(float Angle, float Length) : IHairLine
{
    /// <summary>The fall from which on strands lie as if there were none.</summary>
    const float Reach = 0.9f;

    static readonly Vector3 middle = new(0, 0.6f, -0.025f), size = new(0.425f, 0.485f, 0.45f);

    /// <summary>Moves a point of hair that springs from the crown, so that it springs from the parting.</summary>
    public Vector3 Move(Vector3 position)
    {
        var ball = (position - middle) / size;
        ball.Z += Back(ball.Y);
        var radius = ball.Length();
        var fall = MathF.Acos(ball.Y / radius) * 2 / MathF.PI;
        if (fall is 0 or >= Reach)
            return position;
        // Near the line all strands lie equally high: one would see below a higher one, and out behind the head.
        var level = 1.035f + MathF.Min(0.2f, 2 * fall) * (radius - 1);
        radius = float.Lerp(level, radius, Easing.Step(0.1f, 0.65f, fall));
        var around = Vector2.Normalize(new(ball.X, ball.Z));
        var (aside, ahead) = MathF.SinCos(float.DegreesToRadians(Angle));
        var line = new Vector2(aside, ahead);
        var left = 1 - fall / Reach;
        var shift = Length * left * left * MathF.Max(0, Vector2.Dot(around, line));
        // Strands begin a little beside the crown; on the line they meet.
        var flat = around * MathF.Max(0.001f, fall - 0.009f) + line * shift;
        var (outwards, up) = MathF.SinCos(flat.Length() * MathF.PI / 2);
        flat = Vector2.Normalize(flat) * outwards;
        ball = new Vector3(flat.X, up, flat.Y) * radius;
        ball.Z -= Back(ball.Y);
        return middle + ball * size;
    }

    /// <summary>How far behind the middle the head lies at a height: its crown is a little behind the top.</summary>
    static float Back(float up) => 0.089f * up * up;
}
