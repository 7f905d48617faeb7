namespace Nerith.General;

/// <summary>
/// Where a picture shows people, the key light comes from the viewer's side, wherever the sky has its sun.
/// </summary>
static class FaceLight
{
    /// <summary>
    /// Degrees by which the light may stand aside from the viewer's back, and below which trees would shade the cast.
    /// </summary>
    const float MostAside = 24, LeastHeight = 32;

    /// <param name="position">The sun's height and direction, as a mood has them.</param>
    /// <param name="behindViewer">Degrees from the z axis.</param>
    public static void TurnToFaces(this Light sun, Vector2 position, float behindViewer)
    {
        var aside = Math.Clamp(MathF.IEEERemainder(position.Y - behindViewer, 360), -MostAside, MostAside);
        var rotation = Angles.ToRotation(new(MathF.Max(position.X, LeastHeight), behindViewer + aside + 180, 0));
        // The shadows of scenery are kept for as long as the light has not moved.
        if (sun.Transform.LocalRotation != rotation)
            sun.Transform.LocalRotation = rotation;
    }
}
