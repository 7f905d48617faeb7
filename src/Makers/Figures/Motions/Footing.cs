using System.Numerics;

namespace Nerith.Makers.Figures.Motions;

/// <summary>The position of a foot: on the floor, in the air relative to the body, or between the two.</summary>
/// <param name="Flight">0 on the ground, 1 in the air.</param>
/// <param name="Lift">The arc of a step, above both.</param>
readonly record struct Footing(Vector3 Ground, Vector3 Air, float Flight, float Lift, float Turn, float Heel)
{
    const float HighestStep = 0.06f;

    public static Footing Of(Key key)
    {
        var position = new Vector3(key[0], key[2], key[1]) / 100;
        return new(position, position, Flight: key.IsInAir ? 1 : 0, Lift: 0, Turn: key[3], Heel: key[4]);
    }

    /// <summary>A foot leaves the floor before it travels, and has arrived before it comes down.</summary>
    public static Footing Between(Footing from, Footing to, float t)
    {
        var share = Easing.Step(0, 1, t);
        var distance = Vector3.Distance(from.Ground, to.Ground);
        var height = 0f;
        if (from.Flight != to.Flight)
            height = HighestStep / 2;
        else if (from.Flight == 0 && distance > 0)
            height = MathF.Min(HighestStep, 0.015f + distance * 0.2f);
        var arc = MathF.Sin(t * MathF.PI);
        return new(
            Ground: Vector3.Lerp(from.Flight > 0 ? to.Ground : from.Ground, to.Flight > 0 ? from.Ground : to.Ground, share),
            Air: Vector3.Lerp(from.Flight > 0 ? from.Air : to.Air, to.Flight > 0 ? to.Air : from.Air, share),
            Flight: float.Lerp(from.Flight, to.Flight, share),
            Lift: height * arc,
            Turn: float.Lerp(from.Turn, to.Turn, share),
            Heel: float.Lerp(from.Heel, to.Heel, share) + 250 * height * arc * (1 - t));
    }
}
