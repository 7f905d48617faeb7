namespace Nerith.Makers.Sounds;

/// <summary>Bars, plates and tubes: each rings at a few pitches that belong to no scale.</summary>
static class Bells
{
    /// <summary>Steel bars over wooden boxes, struck softly.</summary>
    public static Instrument Celesta() =>
        Struck(2.6f, 0.25f, (1, 1, 1), (2.0f, 0.12f, 0.6f), (4.02f, 0.35f, 0.35f), (9.2f, 0.08f, 0.12f));

    public static Instrument MusicBox() =>
        Struck(1.8f, 0.5f, (1, 1, 1), (2.01f, 0.3f, 0.7f), (5.8f, 0.25f, 0.3f), (10.8f, 0.1f, 0.12f));

    public static Instrument Glockenspiel() =>
        Struck(3.2f, 0.6f, (1, 1, 1), (2.76f, 0.35f, 0.5f), (5.4f, 0.25f, 0.25f), (8.9f, 0.1f, 0.1f));

    public static Instrument TubularBells() =>
        Struck(6, 0.4f, (0.5f, 0.35f, 1), (1, 1, 0.9f), (1.5f, 0.4f, 0.7f), (2.01f, 0.6f, 0.6f),
            (2.66f, 0.35f, 0.4f), (3.4f, 0.2f, 0.3f), (4.2f, 0.15f, 0.2f));

    public static Instrument Marimba() => Struck(0.9f, 0.3f, (1, 1, 1), (3.93f, 0.25f, 0.25f), (9.5f, 0.06f, 0.1f));

    /// <param name="ring">Seconds until the lowest partial of a middle note has faded.</param>
    /// <param name="tick">How loud the mallet itself is.</param>
    /// <param name="partials">Their pitch and level against the note's own, and how much of its time they last.</param>
    static Instrument Struck(float ring, float tick, params (float Pitch, float Level, float Time)[] partials) =>
        new Ringing((pitch, force, dice) =>
        {
            var frequency = Note.Frequency(pitch);
            var time = ring * MathF.Pow(2, (72 - pitch) / 24f);
            var sound = new float[Stereo.At(time)];
            foreach (var partial in partials)
                if (frequency * partial.Pitch < 18000)
                {
                    var bright = partial.Pitch <= 1 ? 1 : MathF.Pow(0.35f + force, 1.2f);
                    sound.Ring(frequency * partial.Pitch, partial.Level * bright, time * partial.Time);
                }
            var mallet = Filter.BandPass(Math.Min(3000 + frequency, 8000), 1);
            for (var i = 0; i < Math.Min(sound.Length, 1500); i++)
                sound[i] = (sound[i] + mallet.Next(dice.Noise()) * tick * force * MathF.Exp(-i / 150f)) * MathF.Min(1, i / 25f);
            return sound;
        }, damping: 0.7f);
}
