namespace Nerith.World.Sounds;

/// <summary>
/// Many players at once. Each overtone is not one pitch but a small cloud of them, which makes the slow shimmer of a
/// section. The sound is drawn as a spectrum and played round and round, for each ear from another place.
/// </summary>
sealed class Ensemble : Instrument
{
    const int Size = 1 << 17;
    static readonly Fourier fourier = new(Size);
    readonly Dictionary<(int, bool), float[]> tables = [];
    readonly Func<float, float, float> spectrum;
    readonly float spread;
    readonly float attack;
    readonly float release;
    readonly Dice dice = new(3);

    /// <param name="spectrum">The level of an overtone, from its frequency and its number; softer players leave out the high ones.</param>
    /// <param name="spread">How far the players are apart, in hundredths of a semitone.</param>
    Ensemble(Func<float, float, float> spectrum, float spread, float attack, float release) =>
        (this.spectrum, this.spread, this.attack, this.release) = (spectrum, spread, attack, release);

    public static Instrument Strings() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.05f) * (0.35f + Hill(frequency, 290, 0.5f) + Hill(frequency, 520, 0.5f) + 0.8f * Hill(frequency, 1100, 0.6f) + 0.7f * Hill(frequency, 2700, 0.7f))
        * MathF.Exp(-frequency / 7000), spread: 19, attack: 0.11f, release: 0.28f);

    public static Instrument Choir() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.2f) * (0.2f + Hill(frequency, 600, 0.6f) + 0.7f * Hill(frequency, 1150, 0.35f) + 0.25f * Hill(frequency, 2800, 0.3f) + 0.12f * Hill(frequency, 3700, 0.3f)),
        spread: 26, attack: 0.22f, release: 0.45f);

    public static Instrument Horns() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -0.5f) * MathF.Exp(-MathF.Pow(frequency / 1100, 1.3f)) * (0.6f + Hill(frequency, 450, 0.8f)), spread: 9, attack: 0.06f, release: 0.16f);

    public static Instrument Trumpets() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -0.35f) * MathF.Exp(-MathF.Pow(frequency / 3000, 1.4f)) * (0.4f + Hill(frequency, 1300, 0.9f)), spread: 7, attack: 0.035f, release: 0.1f);

    /// <summary>Soft and without edges: a ground to lay everything else on.</summary>
    public static Instrument Pad() => new Ensemble((frequency, n) =>
        MathF.Pow(n, -1.6f) * MathF.Exp(-frequency / 2600), spread: 22, attack: 0.6f, release: 0.9f);

    public override void Play(Note note, Stereo into)
    {
        var (soft, full) = (Table(note.Pitch, false), Table(note.Pitch, true));
        var start = Stereo.At(note.Start);
        var held = Stereo.At(note.Length);
        // Short notes are attacked faster than long ones.
        var rise = attack * MathF.Min(1, 0.35f + (float)note.Length) * (1.3f - 0.6f * note.Force) * Stereo.Rate;
        var fall = release * Stereo.Rate;
        var level = 0.3f + 0.7f * note.Force * note.Force;
        var (left, right) = ((int)(dice.Value() * Size), 0);
        right = left + Size / 3;
        var count = Math.Min(held + (int)(fall * 1.5f), into.Length - start);
        for (var i = Math.Max(0, -start); i < count; i++)
        {
            var envelope = 1 - MathF.Exp(-3 * i / rise);
            // Players lean into a long note.
            var bright = note.Force * envelope * (0.8f + 0.2f * MathF.Min(1, i / (1.5f * Stereo.Rate)));
            if (i > held)
                envelope *= MathF.Exp(-4 * (i - held) / fall);
            var gain = level * envelope;
            var (a, b) = ((left + i) & (Size - 1), (right + i) & (Size - 1));
            into.Left[start + i] += gain * (soft[a] + (full[a] - soft[a]) * bright);
            into.Right[start + i] += gain * (soft[b] + (full[b] - soft[b]) * bright);
        }
    }

    float[] Table(int pitch, bool isFull)
    {
        if (tables.TryGetValue((pitch, isFull), out var table))
            return table;
        var frequency = Note.Frequency(pitch);
        var (real, imaginary) = (new float[Size], new float[Size]);
        var chance = new Dice(pitch);
        for (var n = 1; n * frequency < 17000; n++)
        {
            var level = spectrum(n * frequency, n) * (isFull ? 1 : MathF.Pow(n, -0.9f));
            var middle = n * frequency * Size / Stereo.Rate;
            var width = MathF.Max(1.2f, middle * (MathF.Pow(2, spread / 1200) - 1));
            for (var line = (int)(middle - 3 * width); line <= middle + 3 * width; line++)
            {
                if (line is < 1 or >= Size / 2)
                    continue;
                var off = (line - middle) / width;
                // Both loudnesses turn their waves alike, so that one can grow into the other.
                var (sin, cos) = MathF.SinCos(MathF.Tau * chance.Value());
                var strength = level * MathF.Exp(-off * off) / MathF.Sqrt(width);
                real[line] += strength * cos;
                imaginary[line] += strength * sin;
            }
        }
        fourier.Transform(real, imaginary);
        var power = MathF.Sqrt(real.Sum(value => value * value) / Size) + 1e-9f;
        for (var i = 0; i < Size; i++)
            real[i] *= 0.2f / power;
        return tables[(pitch, isFull)] = real;
    }

    /// <summary>A resonance: 1 at its frequency, less the more octaves away.</summary>
    static float Hill(float frequency, float middle, float width)
    {
        var away = MathF.Log2(frequency / middle) / width;
        return MathF.Exp(-away * away);
    }
}
