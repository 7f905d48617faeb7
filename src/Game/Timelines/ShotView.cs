namespace Nerith.Timeline;

/// <summary>How a shot looks at its subject. A battle tells it for a user who faces right, and mirrors it for the other side.</summary>
[AuthoredRecord]
public sealed class ShotView
{
    /// <summary>Degrees. In a battle 0 is from the side and 90 into the user's face; in a story 0 looks along z.</summary>
    [Authored] public float Yaw { get; set; }

    /// <summary>Degrees from above.</summary>
    [Authored] public float Pitch { get; set; }

    [Authored] public float Roll { get; set; }

    /// <summary>Degrees of the field of view.</summary>
    [Authored] public float Lens { get; set; } = 32;

    /// <summary>The share of the picture that the subject takes.</summary>
    [Authored] public float Fill { get; set; } = 0.7f;

    /// <summary>Where the subject stands, from -1 at the left or the bottom to 1.</summary>
    [Authored] public float X { get; set; }

    /// <summary>A little low at first, since the HUD hangs from the top.</summary>
    [Authored] public float Y { get; set; } = -0.07f;

    /// <summary>The part of the picture in which the subject stands.</summary>
    /// <param name="side">1 for a user who faces right, -1 for one who faces left.</param>
    /// <param name="ceiling">The share of the picture's height above which nothing of it may be.</param>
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
