namespace Nerith.Makers.Sounds;

/// <summary>Instruments whose sound is a string that was plucked or struck.</summary>
static class Strings
{
    const int Release = Stereo.Rate / 1000;

    public static Instrument Guitar() => new Ringing((pitch, force, dice) =>
        Body(Pluck(pitch, force, dice, position: 0.18f, ring: 5, bright: 1.1f), (98, 5, 6), (204, 6, 5), (410, 4, 3),
            (2400, 1.2f, 3)));

    public static Instrument Harp() => new Ringing((pitch, force, dice) =>
        Body(Pluck(pitch, force * 0.6f, dice, position: 0.4f, ring: 7, bright: 0.9f), (180, 2, 3), (700, 1, 1.5f)), damping: 0.9f);

    /// <summary>A long zither: hard, near the bridge, and bright.</summary>
    public static Instrument Koto() => new Ringing((pitch, force, dice) =>
        Body(Pluck(pitch, 0.3f + force * 0.7f, dice, position: 0.09f, ring: 4, bright: 1.6f), (320, 3, 5), (900, 2, 4),
            (3000, 1, 3)),
            damping: 0.5f);

    public static Instrument Bass() => new Ringing((pitch, force, dice) =>
    {
        var plucked = Pluck(pitch, 0.2f + force * 0.6f, dice, position: 0.25f, ring: 5, bright: 0.5f);
        Filter.LowPass(1400 + 2500 * force).Apply(plucked);
        return Body(plucked, (90, 1, 4), (800, 1, 2));
    }, damping: 0.08f, width: 0);

    public static Instrument Piano() => new Ringing(Hammer, damping: 0.18f, width: 0.5f);

    /// <summary>
    /// Plucks a string by Karplus–Strong synthesis: a short buffer holds the shape to which the string is pulled. It is
    /// played round and round, and a filter dampens it a little at each turn.
    /// </summary>
    /// <param name="position">Where it is pulled, as a share of its length.</param>
    /// <param name="ring">Seconds until a middle note has faded.</param>
    static float[] Pluck(int pitch, float force, Dice dice, float position, float ring, float bright)
    {
        var frequency = Note.Frequency(pitch);
        ring *= MathF.Pow(2, (60 - pitch) / 24f);
        // The high overtones fade within a second, whatever the pitch.
        var turns = frequency * Math.Min(ring, 1.1f * bright);
        var loss = (1 - MathF.Pow(10, -6 / turns)) / (1 - MathF.Cos(MathF.Tau * 4000 / Stereo.Rate));
        var smooth = 2 * loss < 1 ? (1 - MathF.Sqrt(1 - 2 * loss)) / 2 : 0.5f;
        var keep = MathF.Pow(10, -3 / (frequency * ring));

        var period = Stereo.Rate / frequency - smooth;
        var size = (int)(period - 0.3f);
        // An all-pass filter makes up for the part of a sample that the string is longer.
        var rest = period - size;
        var tune = (1 - rest) / (1 + rest);

        var wave = new float[size];
        var soft = MathF.Exp(-MathF.Tau * (700 + 7000 * force * bright) / Stereo.Rate);
        var last = 0f;
        // The first pass only brings the filter into its state at the buffer's end, so that no click is heard at the seam.
        for (var pass = 0; pass < 2; pass++)
            for (var i = 0; i < size; i++)
            {
                var pull = i < position * size ? 1 / position : -1 / (1 - position);
                last = pull * 0.2f + dice.Noise() * 0.25f + (last - pull * 0.2f) * soft;
                wave[i] = last;
            }
        var mean = wave.Average();
        for (var i = 0; i < size; i++)
            wave[i] -= mean;

        var sound = new float[Stereo.At(ring * 1.2f)];
        var before = 0f;
        var tuned = 0f;
        var input = 0f;
        for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == size ? 0 : at + 1)
        {
            var value = wave[at];
            // The finger takes a moment to leave the string.
            sound[i] = i < Release ? value * i / Release : value;
            var damped = keep * ((1 - smooth) * value + smooth * before);
            before = value;
            tuned = tune * damped + input - tune * tuned;
            input = damped;
            wave[at] = tuned;
        }
        return sound;
    }

    /// <summary>Lets the wood around the string resound at its own pitches.</summary>
    static float[] Body(float[] sound, params (float Frequency, float Q, float Decibels)[] wood)
    {
        foreach (var (frequency, q, decibels) in wood)
            Filter.Peak(frequency, q, decibels).Apply(sound);
        return sound;
    }

    /// <summary>
    /// A piano's strings by their overtones: stiff strings stretch them, a soft hammer dulls them, and each fades fast
    /// at first and slowly after, because its strings do not quite agree.
    /// </summary>
    static float[] Hammer(int pitch, float force, Dice dice)
    {
        var frequency = Note.Frequency(pitch);
        var ring = Math.Clamp(10 * MathF.Pow(2, (60 - pitch) / 16f), 0.8f, 18);
        var sound = new float[Stereo.At(Math.Min(ring * 0.9f, 7))];
        var stiffness = 0.0004 * Math.Pow(2, Math.Abs(pitch - 55) / (pitch > 55 ? 9.0 : 30));
        var dull = (800 + 5200 * force * force) * MathF.Pow(frequency / 262, 0.45f);
        for (var n = 1; n <= 48; n++)
        {
            var overtone = (float)(n * frequency * Math.Sqrt(1 + stiffness * n * n));
            if (overtone > 16000)
                break;
            var level = MathF.Abs(MathF.Sin(n * MathF.PI / 7.6f)) / MathF.Pow(n, 0.7f)
                * MathF.Exp(-MathF.Pow(overtone / dull, 0.9f)) * (1 + 0.15f * dice.Noise());
            if (level < 1e-4f)
                continue;
            var fade = ring / (1 + 0.3f * (n - 1) + overtone * overtone / 2e7f);
            sound.Ring(overtone, level * 0.6f, fade * 0.5f, dice.Noise());
            sound.Ring(overtone + 0.25f + 0.3f * dice.Value(), level * 0.4f, fade, dice.Noise());
        }
        // The keys and the hammer knock on the wood.
        var knock = Filter.BandPass(280, 0.8);
        var thud = 0.5f * (0.3f + force);
        for (var i = 0; i < Math.Min(sound.Length, Stereo.At(0.12)); i++)
            sound[i] = (sound[i] + knock.Next(dice.Noise()) * thud * MathF.Exp(-i / 900f)) * MathF.Min(1, i / 60f);
        return sound;
    }
}
