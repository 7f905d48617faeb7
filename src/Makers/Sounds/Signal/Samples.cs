using System.Numerics;

namespace Nerith.Makers.Sounds;

/// <summary>Work on many samples at once.</summary>
static class Samples
{
    static int Lanes => Vector<float>.Count;

    /// <summary>
    /// Adds the source, times a gain that goes straight from one value to another, for as long as both last.
    /// </summary>
    public static void Add(this Span<float> into, ReadOnlySpan<float> source, float from, float to)
    {
        var count = Math.Min(into.Length, source.Length);
        var slope = (to - from) / Math.Max(1, count);
        var i = 0;
        for (; i <= count - Lanes; i += Lanes)
        {
            var gains = new Vector<float>(from + slope * i) + Vector<float>.Indices * slope;
            (new Vector<float>(into[i..]) + new Vector<float>(source[i..]) * gains).CopyTo(into[i..]);
        }
        for (; i < count; i++)
            into[i] += source[i] * (from + slope * i);
    }

    public static void Add(this Span<float> into, ReadOnlySpan<float> source, float gain = 1) => into.Add(source, gain, gain);

    public static float Dot(this ReadOnlySpan<float> a, ReadOnlySpan<float> b)
    {
        var sums = Vector<float>.Zero;
        var i = 0;
        for (; i <= a.Length - Lanes; i += Lanes)
            sums += new Vector<float>(a[i..]) * new Vector<float>(b[i..]);
        var sum = Vector.Sum(sums);
        for (; i < a.Length; i++)
            sum += a[i] * b[i];
        return sum;
    }

    /// <summary>Adds a fading sine wave.</summary>
    /// <param name="fade">Seconds until it is 60 decibels weaker.</param>
    /// <param name="phase">In half turns.</param>
    public static void Ring(this Span<float> sound, float frequency, float level, float fade, float phase = 0)
    {
        // Each lane holds a point that turns and shrinks by the same share with every step; the lanes lie one sample
        // apart.
        var shrink = -6.9f / (fade * Stereo.Rate);
        var turn = MathF.Tau * frequency / Stereo.Rate;
        var (y, x) = Vector.SinCos(Vector<float>.Indices * turn + new Vector<float>(phase * MathF.PI));
        var levels = Vector.Exp(Vector<float>.Indices * shrink) * level;
        x *= levels;
        y *= levels;
        var (sin, cos) = MathF.SinCos(turn * Lanes);
        sin *= MathF.Exp(shrink * Lanes);
        cos *= MathF.Exp(shrink * Lanes);
        var count = Math.Min(sound.Length, Stereo.At(fade * 1.3f));
        for (var i = 0; i <= count - Lanes; i += Lanes)
        {
            (new Vector<float>(sound[i..]) + y).CopyTo(sound[i..]);
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
        }
    }
}
