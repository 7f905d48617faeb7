/*
 * Builds each note from sine overtones and filtered noise, sample by sample, and mixes it into the
 * buffer it is given. The factories supply a function for the strength of each overtone, with the
 * vibrato, attack and noise that suit it; Play does the rest. It remembers the last note to find
 * slurs, so notes must come in order of time.
 */
namespace Nerith.World.Sounds;

/// <summary>One player who holds a melody: overtones that follow a living pitch, and breath or bow around them.</summary>
sealed class Solo(Func<float, float, float, float> spectrum, float vibrato, float attack, float noise, float noisePitch) : Instrument
{
    const int Overtones = 24;
    readonly Dice dice = new(5);
    Note last;

    /// <summary>Few overtones, and much air at the edge of the mouthpiece.</summary>
    public static Instrument Flute() => new Solo((frequency, n, force) =>
        n switch { 1 => 1, 2 => 0.25f + 0.5f * force, 3 => 0.08f + 0.25f * force, _ => 0.12f * force / (n - 2) } * MathF.Exp(-frequency / 6000),
        vibrato: 9, attack: 0.055f, noise: 0.035f, noisePitch: 1);

    /// <summary>A double reed: nasal, with a strong middle.</summary>
    public static Instrument Oboe() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.7f) * (0.25f + Bulge(frequency, 1100, 0.5f) + 0.6f * Bulge(frequency, 2900, 0.4f)) * MathF.Exp(-frequency / (2500 + 4000 * force)),
        vibrato: 7, attack: 0.04f, noise: 0.006f, noisePitch: 2);

    /// <summary>
    /// The peaks stay at fixed frequencies whatever the note, so the colour changes with pitch.
    /// Force 1 stretches the fall-off from 3500 to 8500 Hz, which makes loud notes brighter.
    /// </summary>
    public static Instrument Violin() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.95f) * (0.3f + Bulge(frequency, 480, 0.4f) + 0.9f * Bulge(frequency, 1150, 0.4f) + 0.9f * Bulge(frequency, 2700, 0.6f)) * MathF.Exp(-frequency / (3500 + 5000 * force)),
        vibrato: 17, attack: 0.08f, noise: 0.012f, noisePitch: 3);

    public static Instrument Cello() => new Solo((frequency, n, force) =>
        MathF.Pow(n, -0.9f) * (0.35f + Bulge(frequency, 220, 0.5f) + 0.8f * Bulge(frequency, 600, 0.5f) + 0.5f * Bulge(frequency, 1900, 0.6f)) * MathF.Exp(-frequency / (2200 + 3500 * force)),
        vibrato: 15, attack: 0.1f, noise: 0.01f, noisePitch: 3);

    public override void Play(Note note, Stereo into)
    {
        var frequency = Note.Frequency(note.Pitch);
        // A note that follows at once is slurred to from the one before.
        var isSlurred = note.Start - last.End is > -0.08 and < 0.04 && Math.Abs(note.Pitch - last.Pitch) is > 0 and <= 7;
        // The pitch starts at this share of its goal, and the gap shrinks to about 37 % every 18
        // ms. An unslurred note starts 1.5 % flat.
        var from = isSlurred ? Note.Frequency(last.Pitch) / frequency : 0.985f;
        last = note;

        var start = Stereo.At(note.Start);
        var held = Stereo.At(note.Length);
        var rise = attack * (1.4f - 0.8f * note.Force) * Stereo.Rate;
        var fall = 0.07f * Stereo.Rate;
        // Three time constants of release leave about 5 % of the tone. The second limit keeps
        // writes inside the buffer, and a note that starts beyond it plays nothing.
        var count = Math.Min(held + (int)(fall * 3), into.Length - start);
        var levels = new float[Overtones];
        // Keeps overtones below about 15 kHz: a note of 1000 Hz gets 15, one of 440 Hz all 24.
        var used = Math.Clamp((int)(15000 / frequency), 1, Overtones);
        var air = Filter.BandPass(Math.Min(frequency * noisePitch, 9000), 1.5);
        var speed = 5.1f + 0.4f * dice.Noise();
        var (phase, wave) = (0.0, dice.Value() * MathF.Tau);
        var envelope = 0f;
        for (var i = 0; i < count; i++)
        {
            var age = (float)i / Stereo.Rate;
            if (i % 64 == 0)
            {
                // The tone brightens as it swells.
                var force = note.Force * (0.7f + 0.3f * MathF.Min(1, age * 2));
                for (var n = 0; n < used; n++)
                    levels[n] = spectrum(frequency * (n + 1), n + 1, force);
            }
            envelope = i > held ? envelope * MathF.Exp(-1 / fall) : envelope + (1 - envelope) / rise;
            // Vibrato waits 0.18 s and is fully grown after about 0.63 s, so short notes stay
            // straight.
            var depth = Math.Clamp((age - 0.18f) * 2.2f, 0, 1) * (0.6f + 0.4f * note.Force);
            var swing = MathF.Sin(wave += MathF.Tau * speed / Stereo.Rate);
            var glide = 1 + (from - 1) * MathF.Exp(-age * 55);
            phase += Math.Tau * frequency * glide * (1 + swing * depth * vibrato * 0.00058f) / Stereo.Rate;
            // Each overtone's sine follows from the two before it.
            var (sin, cos) = Math.SinCos(phase);
            // Zero is the sine of no phase at all, so the first step yields 2·cos·sin, the second
            // overtone. One SinCos thus serves them all.
            var (previous, current, sum) = (0.0, sin, 0.0);
            for (var n = 0; n < used; n++)
            {
                sum += levels[n] * current;
                (previous, current) = (current, 2 * cos * current - previous);
            }
            var breath = air.Next(dice.Noise()) * noise * (1 + 6 * MathF.Exp(-age * 35)) * 8;
            var value = ((float)sum * (1 + 0.06f * swing * depth) + breath) * envelope * (0.3f + 0.7f * note.Force * note.Force) * 0.3f;
            // A note may begin before the buffer does. Its phase, envelope and filter must still
            // advance, so that it enters as if already sounding.
            if (start + i < 0)
                continue;
            into.Left[start + i] += value;
            into.Right[start + i] += value;
        }
    }

    /// <summary>
    /// A bell curve over octaves: 1 at the middle, and about 0.37 when width octaves away on either
    /// side.
    /// </summary>
    static float Bulge(float frequency, float middle, float width)
    {
        var away = MathF.Log2(frequency / middle) / width;
        return MathF.Exp(-away * away);
    }
}
