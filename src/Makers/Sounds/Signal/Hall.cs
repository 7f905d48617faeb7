using System.Numerics;

namespace Nerith.Makers.Sounds;

/// <summary>
/// The reverberation of a hall. Its impulse response is noise that fades, high frequencies first. Both ears
/// have their own response; one complex transform computes both.
/// </summary>
sealed class Hall
{
    readonly Fourier fourier;
    readonly float[] real;
    readonly float[] imaginary;
    readonly int length;

    /// <param name="seconds">Until a note has faded by 60 decibels.</param>
    public Hall(float seconds = 2.1f)
    {
        length = Stereo.At(seconds * 1.15);
        fourier = new Fourier((int)BitOperations.RoundUpToPowerOf2((uint)length * 2));
        real = new float[fourier.Size];
        imaginary = new float[fourier.Size];
        var dice = new Dice(7);
        Fill(real, dice, seconds);
        Fill(imaginary, dice, seconds);
        fourier.Transform(real, imaginary);
    }

    public Stereo Answer(Stereo dry)
    {
        var answer = new Stereo(dry.Length + length);
        var size = fourier.Size;
        var step = size - length;
        var re = new float[size];
        var im = new float[size];
        for (var start = 0; start < dry.Length; start += step)
        {
            var count = Math.Min(step, dry.Length - start);
            Array.Clear(re);
            Array.Clear(im);
            dry.Left.AsSpan(start, count).CopyTo(re);
            dry.Right.AsSpan(start, count).CopyTo(im);
            fourier.Transform(re, im);
            for (var i = 0; i < size; i++)
                (re[i], im[i]) = ((re[i] * real[i] - im[i] * imaginary[i]) / size,
                    (re[i] * imaginary[i] + im[i] * real[i]) / size);
            fourier.Transform(im, re);
            for (var i = 0; i < Math.Min(count + length, answer.Length - start); i++)
            {
                answer.Left[start + i] += re[i];
                answer.Right[start + i] += im[i];
            }
        }
        return answer;
    }

    void Fill(float[] answer, Dice dice, float seconds)
    {
        // Walls answer singly first, then all together.
        for (var i = 0; i < 14; i++)
        {
            var time = 0.011f + 0.075f * MathF.Pow(dice.Value(), 1.3f);
            answer[Stereo.At(time)] += (dice.Noise() > 0 ? 1 : -1) * 0.35f * MathF.Exp(-time * 18);
        }
        // Three ranges of pitch, each with its own time to fade: low notes linger, high ones are swallowed by the air.
        (Filter Filter, float Time, float Level)[] ranges =
        [
            (Filter.LowPass(350, 0.5), seconds * 1.15f, 1.1f),
            (Filter.BandPass(1300, 0.4), seconds, 1f),
            (Filter.HighPass(4500, 0.5), seconds * 0.5f, 0.45f)
        ];
        var start = Stereo.At(0.018);
        foreach (var (filter, time, level) in ranges)
            for (var i = start; i < length; i++)
            {
                var age = (float)(i - start) / Stereo.Rate;
                var swell = 1 - MathF.Exp(-age * 60);
                answer[i] += filter.Next(dice.Noise()) * level * swell * MathF.Exp(-6.9f * age / time) * 0.035f;
            }
    }
}
