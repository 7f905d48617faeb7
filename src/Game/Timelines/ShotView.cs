namespace Nerith.Timeline;

/// <summary>
/// The direction, lens and composition of a shot. In battles the values are for a user who faces right, and are mirrored
/// for the other side.
/// </summary>
[AuthoredRecord]
public sealed class ShotView
{
    /// <summary>
    /// Horizontal direction in degrees. In battles, 0 is from the side and 90 shows the user's face; in stories, 0 looks
    /// along z.
    /// </summary>
    [Authored] public float Yaw { get; set; }

    /// <summary>Vertical direction in degrees; positive looks down.</summary>
    [Authored] public float Pitch { get; set; }

    [Authored] public float Roll { get; set; }

    /// <summary>Field of view in degrees.</summary>
    [Authored] public float Lens { get; set; } = 32;

    /// <summary>Size of the subject relative to the picture.</summary>
    [Authored] public float Fill { get; set; } = 0.7f;

    /// <summary>Horizontal position of the subject, from -1 (left) to 1 (right).</summary>
    [Authored] public float X { get; set; }

    /// <summary>
    /// Vertical position of the subject, from -1 (bottom) to 1 (top). The default is slightly low, because the HUD is at
    /// the top.
    /// </summary>
    [Authored] public float Y { get; set; } = -0.07f;

    /// <summary>The part of the picture for the subject.</summary>
    /// <param name="side">1 for a user who faces right, -1 for one who faces left.</param>
    /// <param name="ceiling">Upper limit for the subject, relative to the picture's height.</param>
    public Rect Window(int side, float ceiling)
    {
        var bottom = (1 + Y - Fill) / 2;
        return new((1 + X * side - Fill) / 2, bottom, Fill, MathF.Min(Fill, ceiling - bottom));
    }

    public static ShotView Mix(ShotView a, ShotView b, float share) => new()
    {
        Yaw = float.Lerp(a.Yaw, b.Yaw, share),
        Pitch = float.Lerp(a.Pitch, b.Pitch, share),
        Roll = float.Lerp(a.Roll, b.Roll, share),
        Lens = float.Lerp(a.Lens, b.Lens, share),
        Fill = float.Lerp(a.Fill, b.Fill, share),
        X = float.Lerp(a.X, b.X, share),
        Y = float.Lerp(a.Y, b.Y, share)
    };
}
