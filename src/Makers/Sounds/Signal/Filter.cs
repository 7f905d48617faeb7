/*
 * Second-order recursive filters for sound at Stereo.Rate. The factories turn a frequency and a
 * width or gain into coefficients by way of Shape, and Next runs them one sample at a time.
 * Because s1 and s2 carry over between calls, samples must arrive in order, and each channel needs
 * its own instance.
 */
namespace Nerith.Makers.Sounds;

/// <summary>Weakens or lifts a part of the spectrum; remembers the last samples of one channel.</summary>
sealed class Filter
{
    readonly double b0, b1, b2, a1, a2;
    double s1, s2;

    /// <summary>
    /// Dividing by a0 here spares Next a division for each sample.
    /// </summary>
    Filter(double b0, double b1, double b2, double a0, double a1, double a2) =>
        (this.b0, this.b1, this.b2, this.a1, this.a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    public static Filter LowPass(double frequency, double q = 0.707)
    {
        var (cos, alpha) = Shape(frequency, q);
        return new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter HighPass(double frequency, double q = 0.707)
    {
        var (cos, alpha) = Shape(frequency, q);
        return new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Lets only the surroundings of a frequency through, and that one unchanged.</summary>
    public static Filter BandPass(double frequency, double q)
    {
        var (cos, alpha) = Shape(frequency, q);
        return new(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter Peak(double frequency, double q, double decibels)
    {
        var (cos, alpha) = Shape(frequency, q);
        // Half the decibels, since gain enters above and below the fraction and so counts twice at
        // the centre: 6 decibels give 1.41, and 1.41 squared is about 2.
        var gain = Math.Pow(10, decibels / 40);
        return new(1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, -2 * cos, 1 - alpha / gain);
    }

    public static Filter HighShelf(double frequency, double decibels)
    {
        var (cos, alpha) = Shape(frequency, 0.707);
        var gain = Math.Pow(10, decibels / 40);
        var slope = 2 * Math.Sqrt(gain) * alpha;
        return new(gain * (gain + 1 + (gain - 1) * cos + slope), -2 * gain * (gain - 1 + (gain + 1) * cos),
            gain * (gain + 1 + (gain - 1) * cos - slope),
            gain + 1 - (gain - 1) * cos + slope, 2 * (gain - 1 - (gain + 1) * cos), gain + 1 - (gain - 1) * cos - slope);
    }

    public float Next(float value)
    {
        // A trace of input keeps the memory from fading into numbers so small that the processor crawls.
        value += 1e-18f;
        var result = b0 * value + s1;
        // Must come before s2 is renewed, as it needs the value left by the previous sample.
        s1 = b1 * value - a1 * result + s2;
        s2 = b2 * value - a2 * result;
        return (float)result;
    }

    /// <summary>
    /// Works in place; consecutive blocks join without a seam because the memory is kept.
    /// </summary>
    public void Apply(Span<float> samples)
    {
        foreach (ref var sample in samples)
            sample = Next(sample);
    }

    static (double Cos, double Alpha) Shape(double frequency, double q)
    {
        // Capped at 23520 Hz, as from half the rate upwards alpha would no longer be positive and
        // the feedback would not die away.
        var (sin, cos) = Math.SinCos(Math.Tau * Math.Min(frequency, Stereo.Rate * 0.49) / Stereo.Rate);
        return (cos, sin / (2 * q));
    }
}
