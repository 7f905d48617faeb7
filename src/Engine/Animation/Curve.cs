using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Nerith.Engine;

/// <summary>A value that changes with time, drawn through keys.</summary>
public sealed class Curve : IParsable<Curve>
{
    readonly CurveKey[] keys;

    public Curve(params CurveKey[] keys) => this.keys = [.. keys.OrderBy(key => key.Time)];

    /// <summary>A curve from 0 to 1 that is level at both ends.</summary>
    public static Curve Smooth { get; } = new(new CurveKey(0, 0), new CurveKey(1, 1));

    /// <summary>A straight line from 0 to 1.</summary>
    public static Curve Straight { get; } = Line(new(0, 0), new(1, 1));

    public IReadOnlyList<CurveKey> Keys => keys;

    public CurveWrap Wrap { get; init; }

    /// <summary>The time of the last key.</summary>
    public float End => keys.Length == 0 ? 0 : keys[^1].Time;

    /// <summary>A curve of straight lines between points.</summary>
    public static Curve Line(params ReadOnlySpan<Vector2> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
            keys[i] = new CurveKey(points[i].X, points[i].Y,
                i > 0 ? Slope(points[i - 1], points[i]) : 0,
                i < keys.Length - 1 ? Slope(points[i], points[i + 1]) : 0);
        return new Curve(keys);
    }

    /// <summary>A cubic Bézier curve from 0 to 1 with two control points.</summary>
    public static Curve Bezier(float x1, float y1, float x2, float y2)
    {
        // A control point exactly above or below its key would need an infinite slope, which stands for a step.
        const float least = 1e-4f;
        float reachOut = MathF.Max(x1, least), reachIn = MathF.Max(1 - x2, least);
        return new(new CurveKey(0, 0, 0, y1 / reachOut, 0, reachOut),
            new CurveKey(1, 1, (1 - y2) / reachIn, 0, reachIn, 0));
    }

    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        time = Inside(time);
        if (time <= keys[0].Time)
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;
        int low = 0, high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time)
                low = middle;
            else
                high = middle;
        }
        return Between(keys[low], keys[high], time);
    }

    /// <summary>
    /// Reads "0 0, 0.5 1, 1 0" (time and value of each key, joined by straight lines), "smooth 0 0, 1 1" (joined by
    /// smooth ones), "step 0 0, 1 1", "bezier 0.6 0.05 0.3 1", or the name of an <see cref="Ease"/>. A key may also
    /// give its slopes and weights: "0 0 in out inWeight outWeight". A final "loop" or "pingpong" repeats the curve.
    /// </summary>
    public static Curve Parse(string text, IFormatProvider? provider = null)
    {
        var words = text.Split((char[])[' ', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries).ToList();
        if (words is [var name] && char.IsLetter(name[0]) && Enum.TryParse<Ease>(name, out var ease))
            return Of(ease);
        var wrap = Enum.TryParse<CurveWrap>(words.LastOrDefault(), ignoreCase: true, out var named)
            && char.IsLetter(words[^1][0])
            ? named
            : (CurveWrap?)null;
        if (wrap is not null)
            words.RemoveAt(words.Count - 1);
        var style = words.FirstOrDefault() is "smooth" or "step" or "bezier" ? words[0] : "";
        var rest = string.Join(' ', words.Skip(style.Length > 0 ? 1 : 0));
        try
        {
            var keys = rest.Split(',').Select(key => key.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray()).ToArray();
            var curve = style == "bezier" ? Bezier(keys[0][0], keys[0][1], keys[0][2], keys[0][3]) : Through(keys, style);
            return wrap is { } beyond ? new Curve(curve.keys) { Wrap = beyond } : curve;
        }
        catch (Exception error) when (error is FormatException or IndexOutOfRangeException)
        {
            throw AuthoredText.Wrong(
                text, "a curve such as \"0 0, 0.5 1, 1 0\", \"smooth 0 0, 1 1\", \"bezier 0.6 0.05 0.3 1\" or \"SineOut\"");
        }
    }

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
        [MaybeNullWhen(false)] out Curve curve)
    {
        try
        {
            curve = Parse(text ?? "");
            return true;
        }
        catch (FormatException)
        {
            curve = null;
            return false;
        }
    }

    /// <summary>A curve that is so close to an ease that nobody sees a difference.</summary>
    static Curve Of(Ease ease)
    {
        const int steps = 64;
        var points = new Vector2[steps + 1];
        for (var i = 0; i <= steps; i++)
            points[i] = new Vector2((float)i / steps, ease.At((float)i / steps));
        return ease == Ease.Linear ? Straight : Line(points);
    }

    static Curve Through(float[][] keys, string style)
    {
        var points = keys.Select(key => new Vector2(key[0], key[1])).ToArray();
        var curve = style switch
        {
            "smooth" => Soft(points),
            "step" => new Curve([.. points.Select(Stair)]),
            _ => Line(points)
        };
        for (var i = 0; i < keys.Length; i++)
            if (keys[i] is [var time, var value, var into, var outOf, .. var weights])
                curve.keys[i] = new CurveKey(time, value, into, outOf,
                    weights.Length > 0 ? weights[0] : CurveKey.Even, weights.Length > 1 ? weights[1] : CurveKey.Even);
        return curve;

        static CurveKey Stair(Vector2 point) => new(point.X, point.Y, float.PositiveInfinity, float.PositiveInfinity);
    }

    /// <summary>A smooth curve through the points, level at both ends.</summary>
    static Curve Soft(ReadOnlySpan<Vector2> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var slope = i > 0 && i < keys.Length - 1 ? Slope(points[i - 1], points[i + 1]) : 0;
            keys[i] = new CurveKey(points[i].X, points[i].Y, slope, slope);
        }
        return new Curve(keys);
    }

    static float Slope(Vector2 from, Vector2 to) => (to.Y - from.Y) / (to.X - from.X);

    float Inside(float time)
    {
        var start = keys[0].Time;
        var length = keys[^1].Time - start;
        if (Wrap == CurveWrap.Hold || length <= 0 || time >= start && time <= keys[^1].Time)
            return time;
        var passes = (time - start) / length;
        var pass = MathF.Floor(passes);
        var share = passes - pass;
        return start + length * (Wrap == CurveWrap.PingPong && (int)pass % 2 != 0 ? 1 - share : share);
    }

    static float Between(in CurveKey from, in CurveKey to, float time)
    {
        if (float.IsInfinity(from.Out) || float.IsInfinity(to.In))
            return from.Value;
        var length = to.Time - from.Time;
        var share = (time - from.Time) / length;
        float x1 = from.OutWeight, x2 = 1 - to.InWeight;
        var s = x1 == CurveKey.Even && to.InWeight == CurveKey.Even ? share : Solve(share, x1, x2);
        return Cubic(s, from.Value, from.Value + from.Out * length * x1, to.Value - to.In * length * to.InWeight, to.Value);
    }

    /// <summary>Finds the parameter of the Bézier curve at a share of the time.</summary>
    static float Solve(float share, float x1, float x2)
    {
        float low = 0, high = 1, s = share;
        for (var i = 0; i < 24; i++)
        {
            var off = Cubic(s, 0, x1, x2, 1) - share;
            if (MathF.Abs(off) < 1e-6f)
                break;
            if (off < 0)
                low = s;
            else
                high = s;
            s = (low + high) / 2;
        }
        return s;
    }

    static float Cubic(float s, float a, float b, float c, float d)
    {
        // Differences from the start keep a constant value exactly the same.
        var r = 1 - s;
        return a + 3 * r * r * s * (b - a) + 3 * r * s * s * (c - a) + s * s * s * (d - a);
    }
}

/// <summary>The value of a curve before its first and after its last key.</summary>
public enum CurveWrap { Hold, Loop, PingPong }

/// <summary>
/// A point of a curve. The slopes are those of the curve just before and after it; an infinite one makes a step. The
/// weights say how far each slope reaches towards the neighbouring key, as a share of the time between them.
/// </summary>
public readonly record struct CurveKey(
    float Time, float Value, float In = 0, float Out = 0, float InWeight = CurveKey.Even, float OutWeight = CurveKey.Even)
{
    /// <summary>The weight with which time passes evenly between two keys.</summary>
    public const float Even = 1 / 3f;
}
