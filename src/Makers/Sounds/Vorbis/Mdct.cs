namespace Nerith.Makers.Sounds;

/// <summary>
/// Turns overlapping pieces of sound into spectra half as long, from which they can be put together again.
/// </summary>
sealed class Mdct
{
    readonly int half;
    readonly Fourier fourier;
    readonly (float Sin, float Cos)[] turns;
    readonly float[] real;
    readonly float[] imaginary;

    public Mdct(int size)
    {
        half = size / 2;
        fourier = new Fourier(half / 2);
        turns = [.. Enumerable.Range(0, half / 2).Select(i => MathF.SinCos(-MathF.PI * (4 * i + 1) / (4 * half)))];
        real = new float[half / 2];
        imaginary = new float[half / 2];
    }

    public void Transform(ReadOnlySpan<float> piece, Span<float> spectrum)
    {
        var quarter = half / 2;
        // The piece folds onto half its length, which is then a cosine transform of the fourth kind.
        Span<float> folded = stackalloc float[half];
        for (var i = 0; i < quarter; i++)
        {
            folded[i] = -piece[3 * quarter - 1 - i] - piece[3 * quarter + i];
            folded[quarter + i] = piece[i] - piece[half - 1 - i];
        }
        for (var i = 0; i < quarter; i++)
            (real[i], imaginary[i]) = Turn(folded[2 * i], folded[half - 1 - 2 * i], i);
        fourier.Transform(real, imaginary);
        var scale = 2f / half;
        for (var i = 0; i < quarter; i++)
        {
            var (re, im) = Turn(real[i], imaginary[i], i);
            spectrum[2 * i] = re * scale;
            spectrum[half - 1 - 2 * i] = -im * scale;
        }
    }

    (float, float) Turn(float re, float im, int i) =>
        (re * turns[i].Cos - im * turns[i].Sin, re * turns[i].Sin + im * turns[i].Cos);
}
