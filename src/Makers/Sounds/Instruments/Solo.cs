namespace Nerith.Makers.Sounds;

/// <summary>
/// One player who holds a melody: overtones that follow a living pitch, and breath or bow around them.
/// </summary>
sealed class Solo(Func<float, float, float, float> spectrum, float vibrato, float attack, float noise,
    float noisePitch) : Instrument
{
    const int Overtones = 24, WaveSize = 1024;

    /// <summary>For so many samples pitch and colour stay as they are.</summary>
    const int Block = 32;

    static readonly float[] sine = [.. Enumerable.Range(0, WaveSize).Select(static i => MathF.Sin(MathF.Tau * i / WaveSize))];
    readonly Dice dice = new(5);
    Note last;

    /// <summary>Few overtones, and much air at the edge of the mouthpiece.</summary>
    public static Instrument Flute() => new Solo((frequency, n, force) =>
        n switch { 1 => 1, 2 => 0.25f + 0.5f * force, 3 => 0.08f + 0.25f * force, _ => 0.12f * force / (n - 2) }
            * MathF.Exp(-frequency / 6000),
        vibrato: 9, attack: 0.055f, noise: 0.035f, noisePitch: 1);

    /// <summary>A double reed: nasal, with a strong middle.</summary>
    public static Instrument Oboe() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.7f) * (0.25f + Hill(frequency, 1100, 0.5f) + 0.6f * Hill(frequency, 2900, 0.4f))
            * MathF.Exp(-frequency / (2500 + 4000 * force)),
        vibrato: 7, attack: 0.04f, noise: 0.006f, noisePitch: 2);

    public static Instrument Violin() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.95f)
            * (0.3f + Hill(frequency, 480, 0.4f) + 0.9f * Hill(frequency, 1150, 0.4f) + 0.9f
            * Hill(frequency, 2700, 0.6f))
            * MathF.Exp(-frequency / (3500 + 5000 * force)),
        vibrato: 17, attack: 0.08f, noise: 0.012f, noisePitch: 3);

    public static Instrument Cello() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.9f)
            * (0.35f + Hill(frequency, 220, 0.5f) + 0.8f * Hill(frequency, 600, 0.5f) + 0.5f
            * Hill(frequency, 1900, 0.6f))
            * MathF.Exp(-frequency / (2200 + 3500 * force)),
        vibrato: 15, attack: 0.1f, noise: 0.01f, noisePitch: 3);

    public override void Play(Note note, Stereo into)
    {
        var frequency = Note.Frequency(note.Pitch);
        // A note that follows at once is slurred to from the one before.
        var isSlurred = note.Start - last.End is > -0.08 and < 0.04 && Math.Abs(note.Pitch - last.Pitch) is > 0 and <= 7;
        var from = isSlurred ? Note.Frequency(last.Pitch) / frequency : 0.985f;
        last = note;

        var held = Stereo.At(note.Length);
        var rise = attack * (1.4f - 0.8f * note.Force) * Stereo.Rate;
        var fall = 0.07f * Stereo.Rate;
        var sound = new float[(held + (int)(fall * 6)) / Block * Block];
        // The tone brightens as it swells.
        var dull = Wave(frequency, note.Force * 0.7f);
        var bright = Wave(frequency, note.Force);
        var air = Filter.BandPass(Math.Min(frequency * noisePitch, 9000), 1.5);
        var speed = 5.1f + 0.4f * dice.Noise();
        var swingPhase = dice.Value();
        var phase = 0f;
        var envelope = 0f;
        for (var block = 0; block < sound.Length; block += Block)
        {
            var age = (float)block / Stereo.Rate;
            var swell = MathF.Min(1, age * 2);
            var swing = MathF.Sin(MathF.Tau * (swingPhase + speed * age))
                * Math.Clamp((age - 0.18f) * 2.2f, 0, 1) * (0.6f + 0.4f * note.Force);
            var glide = 1 + (from - 1) * MathF.Exp(-age * 55);
            var step = WaveSize * frequency * glide * (1 + swing * vibrato * 0.00058f) / Stereo.Rate;
            var breath = noise * (1 + 6 * MathF.Exp(-age * 35)) * 8;
            var (target, pace) = block > held ? (0, 1 / fall) : (1, 1 / rise);
            foreach (ref var sample in sound.AsSpan(block, Block))
            {
                phase += step - (phase + step >= WaveSize ? WaveSize : 0);
                var at = (int)phase;
                var rest = phase - (int)phase;
                var tone = float.Lerp(float.Lerp(dull[at], dull[at + 1], rest),
                    float.Lerp(bright[at], bright[at + 1], rest), swell);
                envelope += (target - envelope) * pace;
                sample = (tone * (1 + 0.06f * swing) + air.Next(dice.Noise()) * breath) * envelope;
            }
        }
        into.Add(sound, note.Level * 0.42f, Stereo.At(note.Start), side: 0);
    }

    /// <summary>One swing of the tone, and the beginning of the next.</summary>
    float[] Wave(float frequency, float force)
    {
        var wave = new float[WaveSize + 2];
        for (var n = 1; n <= Math.Clamp((int)(15000 / frequency), 1, Overtones); n++)
        {
            var level = spectrum(frequency * n, n, force);
            for (var i = 0; i < wave.Length; i++)
                wave[i] += level * sine[i * n % WaveSize];
        }
        return wave;
    }
}
