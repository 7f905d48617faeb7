namespace Nerith.Timeline;

/// <summary>Base class of clips that animate something from a start to an end, with a choice of easings.</summary>
public abstract class TweenClip : TrackClip
{
    static readonly Curve deceleration = Curve.Bezier(1 / 3f, MathF.PI / 6, 2 / 3f, 1);

    [Authored] public TweenType TweenType { get; set; }

    /// <summary>The curve for <see cref="TweenType.Custom"/>, from (0, 0) to (1, 1).</summary>
    [Authored] public Curve CustomCurve { get; set; } = Curve.Straight;

    bool IsCustomCurveNormalised => CustomCurve.Keys is [var first, .., var last]
        && Vector4.Distance(new(first.Time, first.Value, last.Time, last.Value), new(0, 0, 1, 1)) < 1e-5f;

    protected float EvaluateCurrentCurve(float share)
    {
        if (TweenType == TweenType.Custom && !IsCustomCurveNormalised)
        {
            Log.Error("Custom Curve is not normalised.  Curve must start at 0,0 and end at 1,1.");
            return 0;
        }
        return TweenType switch
        {
            TweenType.Linear => share,
            TweenType.Deceleration => deceleration.At(share),
            TweenType.Harmonic => Curve.Smooth.At(share),
            _ => CustomCurve.At(share)
        };
    }
}

public enum TweenType { Linear, Deceleration, Harmonic, Custom }
