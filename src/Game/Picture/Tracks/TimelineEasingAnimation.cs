namespace Qel.Graphics.PostEffect;

/// <summary>How a clip goes from its start to its end values.</summary>
[AuthoredRecord]
public sealed class TimelineEasingAnimation
{
    /// <summary>A clip reaches its end values so many seconds before its end, so that some frame shows them.</summary>
    public const float Lead = 0.1f;

    static readonly Curve easeInOutCubic = Curve.Bezier(0.64f, 0.05f, 0.35f, 1);
    static readonly Curve easeInQuart = Curve.Bezier(0.895f, 0.03f, 0.685f, 0.22f);
    static readonly Curve easeOutQuart = Curve.Bezier(0.16f, 0.84f, 0.44f, 1);
    static readonly Curve constantCurve = Curve.Line(new(0, 1), new(1, 1));

    [Authored] public EaseType EaseType { get; set; }
    [Authored] public Curve LinearCurve { get; set; } = Curve.Straight;
    [Authored] public Curve CustomCurve { get; set; } = Curve.Straight;

    public static float AdjustDurationForClip(double duration) => MathF.Max((float)duration - Lead, Lead);

    public Curve? GetAnimationCurve() => EaseType switch
    {
        EaseType.Linear => LinearCurve,
        EaseType.EaseInOutCubic => easeInOutCubic,
        EaseType.EaseInQuart => easeInQuart,
        EaseType.EaseOutQuart => easeOutQuart,
        EaseType.Constant => constantCurve,
        EaseType.Custom => CustomCurve,
        _ => null
    };

    /// <summary>The progress of a clip, from 0 to 1. A clip of less weight is also slower.</summary>
    public float ShareOf(TrackClip clip) =>
        Math.Clamp(GetAnimationCurve()?.At(clip.Weight * (float)clip.Time / AdjustDurationForClip(clip.Duration)) ?? 1,
            0, 1);
}

public enum EaseType { Linear, EaseInOutCubic, EaseInQuart, EaseOutQuart, Constant, Custom }
