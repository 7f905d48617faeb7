namespace Nerith.Engine;

/// <summary>
/// How a change is spread over its time: "in" starts gently, "out" ends gently. Content stores the numbers, so their
/// order must stay.
/// </summary>
public enum Ease
{
    Linear,
    SineIn, SineOut, SineInOut,
    QuadIn, QuadOut, QuadInOut,
    CubicIn, CubicOut, CubicInOut,
    QuartIn, QuartOut, QuartInOut,
    QuintIn, QuintOut, QuintInOut,
    ExpoIn, ExpoOut, ExpoInOut,
    CircIn, CircOut, CircInOut,
    BackIn, BackOut, BackInOut,
    ElasticIn, ElasticOut, ElasticInOut,
    BounceIn, BounceOut, BounceInOut
}

/// <summary>The eases as functions. Each leads from 0 to 1; some leave that range on the way.</summary>
public static class Eases
{
    /// <summary>The ease of tweens that name no other.</summary>
    public const Ease Default = Ease.QuadOut;

    static readonly Func<float, float>[] table =
    [
        static t => t,
        static t => 1 - (float)Math.Cos(t * Math.PI / 2),
        static t => (float)Math.Sin(t * Math.PI / 2),
        static t => (1 - (float)Math.Cos(t * Math.PI)) / 2,
        .. Power(2), .. Power(3), .. Power(4), .. Power(5),
        .. Family(static t => t is 0 or 1 ? t : (float)Math.Pow(2, 10 * (t - 1))),
        .. Family(static t => 1 - MathF.Sqrt(1 - t * t)),
        .. Family(static t => Back(t, 1.70158f), static t => Back(t, 1.70158f * 1.525f)),
        .. Family(static t => Elastic(t, 0.3), static t => Elastic(t, 0.45)),
        .. Family(static t => 1 - Bounce(1 - t))
    ];

    /// <summary>The share of the change that is done at a share of the time.</summary>
    public static float At(this Ease ease, float share) => table[(int)ease](share);

    /// <summary>
    /// The value at a step of a run that adds a change to a start. A run whose total is 0 gives no number.
    /// </summary>
    public static float At(this Ease ease, float step, float total, float start, float change) =>
        start + change * ease.At(step / total);

    static Func<float, float>[] Power(int power) => Family(t =>
    {
        var result = t;
        for (var i = 1; i < power; i++)
            result *= t;
        return result;
    });

    /// <summary>
    /// The three eases of a family. "Out" is "in" reversed; "in-out" is one after the other at half the size, for some
    /// families with an "in" of its own.
    /// </summary>
    static Func<float, float>[] Family(Func<float, float> start, Func<float, float>? half = null)
    {
        half ??= start;
        return [start, t => 1 - start(1 - t), t => t < 0.5f ? half(2 * t) / 2 : 1 - half(2 - 2 * t) / 2];
    }

    static float Back(float t, float overshoot) => t * t * (t + overshoot * (t - 1));

    static float Elastic(float t, double period)
    {
        if (t is 0 or 1)
            return t;
        return -(float)(Math.Pow(2, 10 * (t - 1)) * Math.Sin((t - 1 - period / 4) * 2 * Math.PI / period));
    }

    /// <summary>Four arcs of a falling ball, each lower and shorter than the one before.</summary>
    static float Bounce(float t)
    {
        const float strength = 7.5625f, span = 2.75f;
        var (middle, floor) = t switch
        {
            < 1 / span => (0f, 0f),
            < 2 / span => (1.5f / span, 0.75f),
            < 2.5f / span => (2.25f / span, 0.9375f),
            _ => (2.625f / span, 0.984375f)
        };
        return strength * (t - middle) * (t - middle) + floor;
    }
}
