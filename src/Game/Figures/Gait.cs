namespace Nerith.Figures;

/// <summary>
/// How fast the ground passes beneath the clips that go on the spot, so that a scene can keep their feet from sliding.
/// </summary>
public static class Gait
{
    /// <summary>Speeds in body heights per second.</summary>
    const float Walking = 0.612f, Running = 1.3f;

    /// <summary>
    /// Limits of a clip's speed. Slower, a figure would hang in the air in mid-step; faster, its legs would blur.
    /// </summary>
    const float Slowest = 0.3f, Fastest = 1.8f;

    /// <summary>
    /// The speed at which to play a clip while a figure moves so many metres a second; 1 for a clip that is not a gait.
    /// </summary>
    public static float Pace(this LiveFigure figure, AnimationClip? clip, float groundSpeed) => clip?.Name switch
    {
        "walk" => Math.Clamp(groundSpeed / (Walking * figure.Height), Slowest, Fastest),
        "run" => Math.Clamp(groundSpeed / (Running * figure.Height), Slowest, Fastest),
        _ => 1
    };
}
