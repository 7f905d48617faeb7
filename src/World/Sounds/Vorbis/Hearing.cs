namespace Nerith.World.Sounds;

/// <summary>How much noise a sound hides from the ear, line by line of its spectrum.</summary>
sealed class Hearing
{
    /// <summary>The loudest sound that a file can hold is taken to be played this loud.</summary>
    const float FullScale = 100;

    readonly int[] edges;
    readonly float[] barks;
    readonly float[] quiet;
    readonly float[,] spread;

    public Hearing(int size, float lineWidth)
    {
        // Bands of a third of a bark, but never less than a line.
        var lines = new List<int> { 0 };
        for (var line = 1; line < size; line++)
            if (Bark(line * lineWidth) - Bark(lines[^1] * lineWidth) >= 1 / 3f)
                lines.Add(line);
        edges = [.. lines, size];
        barks = [.. lines.Select((line, i) => Bark((line + edges[i + 1]) * lineWidth / 2))];
        quiet = [.. lines.Select((line, i) => MathF.Pow(10, (Threshold((line + edges[i + 1]) * lineWidth / 2) - FullScale) / 10))];
        spread = new float[barks.Length, barks.Length];
        for (var to = 0; to < barks.Length; to++)
        {
            // A loud tone hides more above itself than below.
            for (var from = 0; from < barks.Length; from++)
                spread[to, from] = MathF.Pow(10, (barks[to] - barks[from]) * (to > from ? -12 : 27) / 10);
        }
    }

    /// <summary>The ear's own scale of pitch, from 0 to about 25.</summary>
    public static float Bark(float frequency) =>
        13 * MathF.Atan(0.00076f * frequency) + 3.5f * MathF.Atan(frequency / 7500 * (frequency / 7500));

    /// <summary>Gives, in decibels, how far apart neighbouring numbers may lie on each line so that their error stays hidden.</summary>
    /// <param name="ease">Decibels of error to allow beyond that.</param>
    public void Allow(ReadOnlySpan<float> spectrum, float ease, Span<float> steps)
    {
        var bands = barks.Length;
        Span<float> power = stackalloc float[spectrum.Length];
        Span<float> energy = stackalloc float[bands];
        Span<float> hidden = stackalloc float[bands];
        for (var i = 0; i < spectrum.Length; i++)
        {
            // A tone's line rises and falls with its phase; its neighbours' difference fills the gaps.
            var slope = spectrum[Math.Min(i + 1, spectrum.Length - 1)] - spectrum[Math.Max(i - 1, 0)];
            power[i] = spectrum[i] * spectrum[i] + slope * slope;
        }
        for (var band = 0; band < bands; band++)
        {
            foreach (var value in power[edges[band]..edges[band + 1]])
                energy[band] += value;
            hidden[band] = energy[band] * MathF.Pow(10, -Offset(power, band) / 10);
        }
        for (var to = 0; to < bands; to++)
        {
            var (sum, norm) = (0f, 0f);
            for (var from = 0; from < bands; from++)
            {
                sum += hidden[from] * spread[to, from];
                norm += spread[to, from];
            }
            var width = edges[to + 1] - edges[to];
            // What is hidden altogether is still felt to be missing, most of all among the low notes.
            var own = energy[to] * MathF.Pow(10, -MathF.Max(6, 24 - 1.3f * MathF.Max(0, barks[to] - 6)) / 10);
            var allowed = MathF.Max(MathF.Min(sum / norm, own) / width, quiet[to]);
            // Rounding to steps makes an error of a twelfth of their square.
            steps[edges[to]..edges[to + 1]].Fill(10 * MathF.Log10(allowed * 12) + ease);
        }
    }

    /// <summary>Noise hides noise well, a clear tone much less: decibels that the error must stay below a band.</summary>
    float Offset(ReadOnlySpan<float> power, int band)
    {
        var around = power[edges[Math.Max(0, band - 2)]..edges[Math.Min(edges.Length - 1, band + 3)]];
        var (sum, logs) = (1e-20f, 0f);
        foreach (var value in around)
        {
            sum += value;
            logs += MathF.Log10(value + 1e-20f);
        }
        var peaked = 10 * (MathF.Log10(sum / around.Length) - logs / around.Length);
        return 14 + 8 * Math.Clamp((peaked - 3) / 12, 0, 1) + MathF.Max(0, 12 - barks[band]) - 1.2f * MathF.Max(0, barks[band] - 19);
    }

    /// <summary>The quietest sound that can be heard at a frequency, in decibels of sound pressure.</summary>
    static float Threshold(float frequency)
    {
        var kilo = MathF.Max(frequency, 20) / 1000;
        return MathF.Min(20, 3.64f * MathF.Pow(kilo, -0.8f) - 6.5f * MathF.Exp(-0.6f * (kilo - 3.3f) * (kilo - 3.3f)) + 0.001f * MathF.Pow(kilo, 4));
    }
}
