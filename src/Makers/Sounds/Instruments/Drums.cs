namespace Nerith.Makers.Sounds;

/// <summary>The drum kit and the large drums: skins that bend down in pitch, and noise for wires and metal.</summary>
sealed class Drums : Instrument
{
    readonly Dictionary<(Drum, int), float[]> strokes = [];
    int turn;

    public override void Play(Note note, Stereo into)
    {
        var drum = (Drum)note.Pitch;
        var key = (drum, turn++ % 3);
        if (!strokes.TryGetValue(key, out var stroke))
            strokes[key] = stroke = Strike(drum, new Dice(note.Pitch * 8 + key.Item2));
        var side = drum switch
        {
            Drum.ClosedHat or Drum.OpenHat => 0.25f, Drum.Ride or Drum.LowTom => -0.35f, Drum.HighTom => 0.3f,
            Drum.Shaker or Drum.Wood => -0.4f, Drum.Tambourine or Drum.Triangle => 0.45f, _ => 0
        };
        into.Add(stroke, 0.2f + 0.8f * note.Force * note.Force, Stereo.At(note.Start), side);
    }

    static float[] Strike(Drum drum, Dice dice) => drum switch
    {
        Drum.Kick => Mix(0.4f, Skin(0.4f, 52, 2.6f, 0.28f, 1), Noise(dice, 0.02f, 3500, 0.7f, 0.006f, 0.35f)),
        Drum.Snare => Mix(0.35f, Skin(0.3f, 185, 1.35f, 0.12f, 0.5f), Skin(0.2f, 330, 1.2f, 0.08f, 0.25f),
            Noise(dice, 0.35f, 4200, 0.35f, 0.16f, 0.9f)),
        Drum.Rim => Mix(0.1f, Skin(0.1f, 820, 1.1f, 0.03f, 0.5f), Noise(dice, 0.05f, 2600, 2, 0.015f, 0.6f)),
        Drum.Brush => Noise(dice, 0.3f, 5200, 0.4f, 0.14f, 0.45f, rise: 0.02f),
        Drum.ClosedHat => Metal(dice, 0.09f, 0.045f, 0.45f),
        Drum.OpenHat => Metal(dice, 0.6f, 0.35f, 0.45f),
        Drum.Ride => Mix(1.6f, Metal(dice, 1.6f, 1.1f, 0.2f), Skin(0.3f, 3150, 1, 0.25f, 0.06f)),
        Drum.Crash => Mix(2.6f, Metal(dice, 2.6f, 1.7f, 0.4f), Noise(dice, 2f, 5500, 0.3f, 0.9f, 0.5f)),
        Drum.LowTom => Mix(0.7f, Skin(0.7f, 88, 1.5f, 0.45f, 0.9f), Noise(dice, 0.05f, 1500, 0.6f, 0.02f, 0.3f)),
        Drum.MidTom => Mix(0.6f, Skin(0.6f, 125, 1.5f, 0.38f, 0.85f), Noise(dice, 0.05f, 1700, 0.6f, 0.02f, 0.3f)),
        Drum.HighTom => Mix(0.5f, Skin(0.5f, 172, 1.5f, 0.3f, 0.8f), Noise(dice, 0.05f, 1900, 0.6f, 0.02f, 0.3f)),
        Drum.Shaker => Noise(dice, 0.1f, 7200, 0.8f, 0.045f, 0.35f, rise: 0.012f),
        Drum.Tambourine => Mix(0.3f, Metal(dice, 0.3f, 0.14f, 0.35f), Noise(dice, 0.1f, 8500, 1.5f, 0.05f, 0.4f)),
        Drum.Clap => Mix(0.3f, Noise(dice, 0.3f, 1500, 1, 0.12f, 0.7f), Noise(dice, 0.03f, 1800, 1, 0.008f, 0.7f)),
        Drum.BigDrum => Mix(1.8f, Skin(1.8f, 58, 1.35f, 1.1f, 1), Skin(0.9f, 92, 1.2f, 0.5f, 0.5f),
            Skin(0.6f, 134, 1.15f, 0.3f, 0.25f), Noise(dice, 0.08f, 900, 0.5f, 0.025f, 0.7f)),
        Drum.SmallDrum => Mix(0.5f, Skin(0.5f, 210, 1.25f, 0.22f, 0.8f), Skin(0.3f, 335, 1.1f, 0.12f, 0.4f),
            Noise(dice, 0.05f, 2400, 0.8f, 0.015f, 0.6f)),
        Drum.Wood => Mix(0.15f, Skin(0.15f, 1150, 1.02f, 0.05f, 0.7f), Skin(0.1f, 2480, 1, 0.02f, 0.3f)),
        Drum.Triangle => Mix(2, Skin(2, 4150, 1, 1.5f, 0.2f), Skin(1.5f, 6870, 1, 1, 0.15f), Skin(1, 9400, 1, 0.6f, 0.1f)),
        // A cymbal that is rolled on with soft mallets for two seconds and swells into the next bar.
        _ => Noise(dice, 2.6f, 5000, 0.3f, 0.35f, 0.6f, rise: 2)
    };

    /// <summary>A sine wave that starts higher by the given factor and falls to its pitch.</summary>
    static float[] Skin(float seconds, float frequency, float bend, float fade, float level)
    {
        var sound = new float[Stereo.At(seconds)];
        var phase = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            var age = (float)i / Stereo.Rate;
            phase += frequency * (1 + (bend - 1) * MathF.Exp(-age * 38)) / Stereo.Rate;
            sound[i] = MathF.Sin(MathF.Tau * phase) * level * MathF.Exp(-4.5f * age / fade) * MathF.Min(1, i / 30f);
        }
        return sound;
    }

    static float[] Noise(Dice dice, float seconds, float frequency, float q, float fade, float level, float rise = 0.0005f)
    {
        var sound = new float[Stereo.At(seconds)];
        var filter = Filter.BandPass(frequency, q);
        for (var i = 0; i < sound.Length; i++)
        {
            var age = (float)i / Stereo.Rate;
            var swell = age < rise ? age / rise : MathF.Exp(-4.5f * (age - rise) / fade);
            sound[i] = filter.Next(dice.Noise()) * level * swell * (rise > 1 ? swell : 1);
        }
        return sound;
    }

    /// <summary>Six square waves that do not agree, with their low part taken away, sound like a cymbal.</summary>
    static float[] Metal(Dice dice, float seconds, float fade, float level)
    {
        var sound = new float[Stereo.At(seconds)];
        var high = Filter.HighPass(6500);
        var band = Filter.Peak(9500, 0.8, 4);
        var soft = Filter.LowPass(13000);
        float[] pitches = [317, 465, 588, 821, 1130, 1447];
        var shift = 1 + 0.01f * dice.Noise();
        for (var i = 0; i < sound.Length; i++)
        {
            var sum = dice.Noise() * 1.4f;
            foreach (var pitch in pitches)
                sum += (i * pitch * shift * 1.6f / Stereo.Rate % 1) < 0.5f ? 0.5f : -0.5f;
            sound[i] = soft.Next(band.Next(high.Next(sum))) * level * MathF.Exp(-4.5f * i / (fade * Stereo.Rate)) * MathF.Min(1, i / 20f);
        }
        return sound;
    }

    static float[] Mix(float seconds, params float[][] layers)
    {
        var sound = new float[Stereo.At(seconds)];
        foreach (var layer in layers)
            for (var i = 0; i < Math.Min(layer.Length, sound.Length); i++)
                sound[i] += layer[i];
        return sound;
    }
}

/// <summary>The sounds of the drum kit. Notes of drum parts have these as pitches.</summary>
enum Drum
{
    Kick, Snare, Rim, Brush, ClosedHat, OpenHat, Ride, Crash, LowTom, MidTom, HighTom,
    Shaker, Tambourine, Clap, BigDrum, SmallDrum, Wood, Triangle, Swell
}
