namespace Nerith.Makers.Sounds;

/// <summary>A psychoacoustic model: how much noise each line of a spectrum masks.</summary>
sealed class MaskingModel
{
    /// <summary>The volume in decibels at which the loudest sound of a file is assumed to be played.</summary>
    const float FullScale = 100;

    readonly int[] edges;
    readonly float[] barks;
    readonly float[] quiet;
    readonly float[][] spread;
    readonly float[] missed;

    public MaskingModel(int size, float lineWidth)
    {
        // Bands of a third of a bark, but never less than a line.
        var lines = new List<int> { 0 };
        for (var line = 1; line < size; line++)
            if (Bark(line * lineWidth) - Bark(lines[^1] * lineWidth) >= 1 / 3f)
                lines.Add(line);
        edges = [.. lines, size];
        barks = [.. lines.Select((line, i) => Bark((line + edges[i + 1]) * lineWidth / 2))];
        quiet = [.. lines.Select((line, i) => MathF.Pow(10,
            (Threshold((line + edges[i + 1]) * lineWidth / 2) - FullScale) / 10))];
        spread = [.. barks.Select(to =>
        {
            // A loud tone hides more above itself than below, and nothing that is far away.
            var shares = barks.Select(from => (to - from) * (to > from ? -12 : 27))
                .Select(level => level < -120 ? 0 : MathF.Pow(10, level / 10));
            var whole = shares.Sum();
            return shares.Select(share => share / whole).ToArray();
        })];
        // Masked parts must not vanish completely: the ear would notice, most of all at low frequencies.
        missed = [.. barks.Select(bark => MathF.Pow(10, -MathF.Max(6, 24 - 1.3f * MathF.Max(0, bark - 6)) / 10))];
    }

    /// <summary>The ear's own scale of pitch, from 0 to about 25.</summary>
    public static float Bark(float frequency) =>
        13 * MathF.Atan(0.00076f * frequency) + 3.5f * MathF.Atan(frequency / 7500 * (frequency / 7500));

    /// <summary>
    /// Gives, in decibels, how far apart neighbouring numbers may lie on each line so that their error stays hidden.
    /// </summary>
    /// <param name="ease">Decibels of error to allow beyond that.</param>
    public void Allow(ReadOnlySpan<float> spectrum, float ease, Span<float> steps)
    {
        var bands = barks.Length;
        Span<float> energy = stackalloc float[bands];
        Span<float> logs = stackalloc float[bands];
        Span<float> hidden = stackalloc float[bands];
        for (var band = 0; band < bands; band++)
            for (var i = edges[band]; i < edges[band + 1]; i++)
            {
                // A tone's line rises and falls with its phase; its neighbours' difference fills the gaps.
                var slope = spectrum[Math.Min(i + 1, spectrum.Length - 1)] - spectrum[Math.Max(i - 1, 0)];
                var power = spectrum[i] * spectrum[i] + slope * slope + 1e-20f;
                energy[band] += power;
                logs[band] += RoughLog10(power);
            }
        for (var band = 0; band < bands; band++)
            hidden[band] = energy[band] * float.Exp10(-Offset(energy, logs, band) / 10);
        for (var to = 0; to < bands; to++)
        {
            var width = edges[to + 1] - edges[to];
            var allowed = MathF.Max(MathF.Min(spread[to].Dot(hidden), energy[to] * missed[to]) / width, quiet[to]);
            // Rounding to steps makes an error of a twelfth of their square.
            steps[edges[to]..edges[to + 1]].Fill(10 * RoughLog10(allowed * 12) + ease);
        }
    }

    /// <summary>
    /// Noise hides noise well, a clear tone much less: decibels that the error must stay below a band.
    /// </summary>
    float Offset(ReadOnlySpan<float> energy, ReadOnlySpan<float> logs, int band)
    {
        var first = Math.Max(0, band - 2);
        var end = Math.Min(barks.Length, band + 3);
        var sum = 0f;
        var logSum = 0f;
        var lines = edges[end] - edges[first];
        for (var i = first; i < end; i++)
        {
            sum += energy[i];
            logSum += logs[i];
        }
        var peaked = 10 * (RoughLog10(sum / lines) - logSum / lines);
        return 14 + 8 * Math.Clamp((peaked - 3) / 12, 0, 1) + MathF.Max(0, 12 - barks[band]) - 1.2f
            * MathF.Max(0, barks[band] - 19);
    }

    /// <summary>
    /// Read as a whole number, a float's bits rise with its logarithm: right to a sixth of a decibel.
    /// </summary>
    static float RoughLog10(float value) => (BitConverter.SingleToInt32Bits(value) / (float)(1 << 23) - 126.95f) * 0.30103f;

    /// <summary>The quietest sound that can be heard at a frequency, in decibels of sound pressure.</summary>
    static float Threshold(float frequency)
    {
        var kilo = MathF.Max(frequency, 20) / 1000;
        return MathF.Min(20,
            3.64f * MathF.Pow(kilo, -0.8f) - 6.5f * MathF.Exp(-0.6f * (kilo - 3.3f) * (kilo - 3.3f)) + 0.001f
                * MathF.Pow(kilo, 4));
    }
}
