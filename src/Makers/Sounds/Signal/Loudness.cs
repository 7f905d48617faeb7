namespace Nerith.Makers.Sounds;

/// <summary>The perceived loudness of sounds after ITU-R BS.1770, in LUFS.</summary>
static class Loudness
{
    const int Step = Stereo.Rate / 10;

    /// <summary>The factor that makes a sound so many decibels louder.</summary>
    public static float Gain(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>The whole sound's loudness; its pauses do not count.</summary>
    public static float Of(Stereo sound)
    {
        var powers = Powers(sound);
        var loud = powers.Where(power => Level(power) > -70).ToList();
        if (loud.Count == 0)
            return -100;
        var gate = Level(loud.Average()) - 10;
        return Level(loud.Where(power => Level(power) > gate).Average());
    }

    /// <summary>The loudness of its loudest 0.4 seconds, by which short sounds are judged.</summary>
    public static float Greatest(Stereo sound) => Level(Powers(sound).Max());

    /// <summary>The highest point between and on the samples, in decibels of full scale.</summary>
    public static float Peak(Stereo sound)
    {
        var highest = 1e-5f;
        foreach (var channel in sound.Channels)
            for (var i = 1; i < channel.Length - 2; i++)
            {
                // The curve through four samples bulges most in the middle of the inner two.
                var between = (9 * (channel[i] + channel[i + 1]) - channel[i - 1] - channel[i + 2]) / 16;
                highest = MathF.Max(highest, MathF.Max(MathF.Abs(channel[i]), MathF.Abs(between)));
            }
        return 20 * MathF.Log10(highest);
    }

    /// <summary>The mean power of every 0.4 seconds as the ear weighs it.</summary>
    static List<double> Powers(Stereo sound)
    {
        var steps = new double[(sound.Length + Step - 1) / Step];
        foreach (var channel in sound.Channels)
        {
            var head = Filter.HighShelf(1682, 4);
            var low = Filter.HighPass(38, 0.5);
            for (var step = 0; step < steps.Length; step++)
            {
                var samples = channel.AsSpan(step * Step, Math.Min(Step, channel.Length - step * Step));
                if (!samples.ContainsAnyExcept(0f))
                    continue;
                var sum = 0f;
                foreach (var sample in samples)
                {
                    var value = low.Next(head.Next(sample));
                    sum += value * value;
                }
                steps[step] += sum / Step;
            }
        }
        return [.. Enumerable.Range(0, Math.Max(1, steps.Length - 3)).Select(i => steps.Skip(i).Take(4).Sum() / 4)];
    }

    static float Level(double power) => (float)(10 * Math.Log10(power + 1e-12) - 0.691);
}
