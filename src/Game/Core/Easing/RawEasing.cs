namespace Ebbet;

/// <summary>The curves by the names that scripts use. Names and numbers are stored; the numbers are those of <see cref="Ease"/>.</summary>
public enum EasingPattern
{
    Linear,
    SineIn, SineOut, SineInOut,
    QuadraticIn, QuadraticOut, QuadraticInOut,
    CubicIn, CubicOut, CubicInOut,
    QuarticIn, QuarticOut, QuarticInOut,
    QuinticIn, QuinticOut, QuinticInOut,
    ExponentialIn, ExponentialOut, ExponentialInOut,
    CircularIn, CircularOut, CircularInOut,
    BackIn, BackOut, BackInOut,
    ElasticIn, ElasticOut, ElasticInOut,
    BounceIn, BounceOut, BounceInOut,
    Bezier
}

public delegate float EasingFunc(float currentStep, float totalSteps, float startValue, float changeValue);

/// <summary>The curve of each pattern.</summary>
public static class RawEasing
{
    static readonly Dictionary<EasingPattern, EasingFunc> table = Enum.GetValues<Ease>()
        .ToDictionary(ease => (EasingPattern)ease,
            EasingFunc (ease) => (step, total, start, change) => ease.At(step, total, start, change));

    /// <summary>A Bézier curve needs its control points, and is not found here.</summary>
    public static EasingFunc GetEasingFunc(EasingPattern pattern) => table[pattern];
}
