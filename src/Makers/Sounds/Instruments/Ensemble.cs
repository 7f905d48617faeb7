namespace Nerith.Makers.Sounds;

/// <summary>
/// Many players at once. Each overtone is not one pitch but a small cloud of them, which makes the slow shimmer of a
/// section. The sound is drawn as a spectrum and played round and round, for each ear from another place.
/// </summary>
sealed class Ensemble : Instrument
{
    const int Size = 1 << 17;

    /// <summary>For so many samples the loudness goes in a straight line.</summary>
    const int Block = 128;

    static readonly Fourier fourier = new(Size);
    readonly Dictionary<int, (float[] Soft, float[] Full)> tables = [];
    readonly Func<float, float, float> spectrum;
    readonly float spread;
    readonly float attack;
    readonly float release;
    readonly Dice dice = new(3);

    /// <param name="spectrum">The level of an overtone, from its frequency and its number; softer players leave out the
    /// high ones.</param>
    /// <param name="spread">How far the players are apart, in hundredths of a semitone.</param>
    Ensemble(Func<float, float, float> spectrum, float spread, float attack, float release) =>
        (this.spectrum, this.spread, this.attack, this.release) = (spectrum, spread, attack, release);

    public static Instrument Strings() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.05f) * (0.35f + Hill(frequency, 290, 0.5f) + Hill(frequency, 520, 0.5f)
            + 0.8f * Hill(frequency, 1100, 0.6f) + 0.7f * Hill(frequency, 2700, 0.7f))
        * MathF.Exp(-frequency / 7000), spread: 19, attack: 0.11f, release: 0.28f);

    public static Instrument Choir() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.2f) * (0.2f + Hill(frequency, 600, 0.6f) + 0.7f * Hill(frequency, 1150, 0.35f)
            + 0.25f * Hill(frequency, 2800, 0.3f) + 0.12f * Hill(frequency, 3700, 0.3f)),
        spread: 26, attack: 0.22f, release: 0.45f);

    public static Instrument Horns() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -0.5f) * MathF.Exp(-MathF.Pow(frequency / 1100, 1.3f)) * (0.6f + Hill(frequency, 450, 0.8f)),
        spread: 9, attack: 0.06f, release: 0.16f);

    public static Instrument Trumpets() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -0.35f) * MathF.Exp(-MathF.Pow(frequency / 3000, 1.4f)) * (0.4f + Hill(frequency, 1300, 0.9f)),
        spread: 7, attack: 0.035f, release: 0.1f);

    /// <summary>Soft and without edges: a ground to lay everything else on.</summary>
    public static Instrument Pad() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.6f) * MathF.Exp(-frequency / 2600), spread: 22, attack: 0.6f, release: 0.9f);

    public override void Play(Note note, Stereo into)
    {
        var (soft, full) = Tables(note.Pitch);
        var start = Stereo.At(note.Start);
        var held = Stereo.At(note.Length);
        // Short notes are attacked faster than long ones.
        var rise = attack * MathF.Min(1, 0.35f + (float)note.Length) * (1.3f - 0.6f * note.Force) * Stereo.Rate;
        var fall = release * Stereo.Rate;
        var level = note.Level;
        var offset = (int)(dice.Value() * Size) / Block * Block;
        var count = Math.Min(held + (int)(fall * 2), into.Length - start);
        for (var (i, from) = (0, Gains(0)); i < count; i += Block)
        {
            var to = Gains(i + Block);
            Add(into.Left, offset + i);
            Add(into.Right, offset + i + Size / 3 / Block * Block);
            from = to;

            void Add(float[] channel, int at)
            {
                channel.AsSpan(start + i).Add(soft.AsSpan(at % Size, Block), from.Soft, to.Soft);
                channel.AsSpan(start + i).Add(full.AsSpan(at % Size, Block), from.Full, to.Full);
            }
        }

        (float Soft, float Full) Gains(int i)
        {
            var envelope = 1 - MathF.Exp(-3 * i / rise);
            // Players lean into a long note.
            var bright = note.Force * envelope * (0.8f + 0.2f * MathF.Min(1, i / (1.5f * Stereo.Rate)));
            var gain = level * envelope * MathF.Exp(-4 * Math.Max(0, i - held) / fall);
            return (gain * (1 - bright), gain * bright);
        }
    }

    /// <summary>
    /// A note played softly and fully. One transform makes both: the first as its real part, the second as the
    /// imaginary.
    /// </summary>
    (float[] Soft, float[] Full) Tables(int pitch)
    {
        if (tables.TryGetValue(pitch, out var known))
            return known;
        var frequency = Note.Frequency(pitch);
        var real = new float[Size];
        var imaginary = new float[Size];
        var chance = new Dice(pitch);
        for (var n = 1; n * frequency < 14000; n++)
        {
            var level = spectrum(n * frequency, n);
            var softness = MathF.Pow(n, -0.9f);
            var middle = n * frequency * Size / Stereo.Rate;
            var width = MathF.Max(1.2f, middle * (MathF.Pow(2, spread / 1200) - 1));
            for (var line = Math.Max(1, (int)(middle - 2.5f * width)); line <= middle + 2.5f * width; line++)
            {
                var off = (line - middle) / width;
                // Both loudnesses turn their waves alike, so that one can grow into the other.
                var (sin, cos) = MathF.SinCos(MathF.Tau * chance.Value());
                var full = level * MathF.Exp(-off * off) / MathF.Sqrt(width);
                var soft = full * softness;
                real[line] += soft * cos - full * sin;
                imaginary[line] += soft * sin + full * cos;
                real[Size - line] += soft * cos + full * sin;
                imaginary[Size - line] += full * cos - soft * sin;
            }
        }
        fourier.Transform(real, imaginary);
        foreach (var table in (float[][])[real, imaginary])
        {
            var gain = 0.2f / (MathF.Sqrt(table.Dot(table) / Size) + 1e-9f);
            foreach (ref var sample in table.AsSpan())
                sample *= gain;
        }
        return tables[pitch] = (real, imaginary);
    }
}
