namespace Nerith.Ebbet;

/// <summary>The curve of each pattern.</summary>
public static class RawEasing
{
    // Further halving would not change a float.
    const int MostBisections = 24;

    static readonly Dictionary<EasingPattern, EasingFunc> table = Enum.GetValues<Ease>()
        .ToDictionary(ease => (EasingPattern)ease,
            EasingFunc (ease) => (step, total, start, change) => ease.At(step, total, start, change));

    /// <summary>Throws for <see cref="EasingPattern.Bezier"/>, which needs control points.</summary>
    public static EasingFunc GetEasingFunc(EasingPattern pattern) => table[pattern];

    /// <summary>The progress, from 0 to 1, after a share of the time.</summary>
    public static float At(this EasingPattern pattern, float share) => table[pattern](share, 1, 0, 1);

    public static float Bezier(
        float currentStep, float totalSteps, float startValue, float changeValue,
        float x1, float y1, float x2, float y2) =>
        BezierFunc(currentStep / totalSteps, x1, y1, x2, y2) * changeValue + startValue;

    /// <summary>
    /// The height at x of the cubic curve from (0, 0) to (1, 1) with two control points, found by bisection.
    /// </summary>
    public static float BezierFunc(float x, float x1, float y1, float x2, float y2, float epsilon = 0.01f)
    {
        if (x < epsilon)
            return 0;
        if (x > 1 - epsilon)
            return 1;
        var low = 0f;
        var high = 1f;
        var s = 0.5f;
        for (var i = 0; i < MostBisections; i++)
        {
            s = (low + high) / 2;
            var miss = Cubic(s, x1, x2) - x;
            if (MathF.Abs(miss) <= epsilon)
                break;
            if (miss < 0)
                low = s;
            else
                high = s;
        }
        return Cubic(s, y1, y2);
    }

    static float Cubic(float s, float first, float second) =>
        s * s * s + 3 * s * (1 - s) * (1 - s) * first + 3 * s * s * (1 - s) * second;
}

/// <summary>
/// The curves by the names that scripts use. Names and numbers are stored; the numbers are those of <see cref="Ease"/>.
/// </summary>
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
