namespace Nerith.Makers.Sounds;

/// <summary>
/// Sources of short sounds other than instruments: gliding tones and noises, struck metal, and clouds of grains.
/// </summary>
static class Sources
{
    /// <summary>The number of samples over which pitch and volume are interpolated.</summary>
    const int Block = 32;

    static readonly float[] metalPartials = [1, 1.47f, 2.09f, 2.56f, 3.39f, 4.18f];

    /// <summary>Sources that sound from the middle, once for each repetition.</summary>
    public static readonly Dictionary<string, Func<Layer, Dice, float[]>> Single = new()
    {
        ["tone"] = static (layer, _) => Tone(layer, overtones: 1),
        ["reed"] = static (layer, _) => Tone(layer, overtones: 10),
        ["noise"] = Noise,
        ["metal"] = Metal
    };

    /// <summary>
    /// Sources of short grains. Many of them, each with its own pitch, are scattered over the layer's time and both
    /// channels.
    /// </summary>
    public static readonly Dictionary<string, Func<float, Dice, float[]>> Grains = new()
    {
        ["crackle"] = static (pitch, dice) => Noise(new Layer("", [pitch], 0.008f + 12 / pitch) { Rise = 0.0005f, Q = 2 }, dice),
        ["bubbles"] = static (pitch, _) => Tone(new Layer("", [pitch, pitch * 1.8f], 0.03f + 25 / pitch) { Rise = 0.004f }, 1),
        ["shards"] = static (pitch, dice) => Metal(new Layer("", [pitch], 0.18f), dice),
        ["sparks"] = static (pitch, _) => Tone(new Layer("", [InScale(pitch)], 0.35f), 1)
    };

    public static int NearestNote(float frequency) => (int)MathF.Round(69 + 12 * MathF.Log2(frequency / 440));

    static float[] Tone(Layer layer, int overtones)
    {
        var phase = 0f;
        return Shaped(layer, (samples, pitch) =>
        {
            foreach (ref var sample in samples)
            {
                phase = (phase + pitch / Stereo.Rate) % 1;
                // Each overtone's sine follows from the two before it.
                var (sin, cos) = MathF.SinCos(MathF.Tau * phase);
                var previous = 0f;
                var current = sin;
                sample = 0;
                for (var n = 1; n <= overtones
                    && n * pitch < 16000; n++, (previous, current) = (current, 2 * cos * current - previous))
                    sample += current / n;
            }
        });
    }

    static float[] Noise(Layer layer, Dice dice)
    {
        // A band pass that may be tuned while it sounds, and behind it a low pass that takes off the hiss.
        var band = 0f;
        var low = 0f;
        var smooth = 0f;
        return Shaped(layer, (samples, pitch) =>
        {
            var tune = MathF.Tan(MathF.PI * Math.Min(pitch, 16000) / Stereo.Rate);
            var share = 1 / (1 + tune * (tune + 1 / layer.Q));
            var pace = 1 - MathF.Exp(-MathF.Tau * pitch * 2.5f / Stereo.Rate);
            var gain = 1 / MathF.Sqrt(tune);
            foreach (ref var sample in samples)
            {
                var passed = share * (band + tune * (dice.Noise() - low));
                band = 2 * passed - band;
                low += 2 * tune * passed;
                smooth += (passed - smooth) * pace;
                sample = smooth * gain;
            }
        });
    }

    static float[] Metal(Layer layer, Dice dice)
    {
        var sound = new float[Stereo.At(layer.Seconds * 1.3f)];
        foreach (var partial in metalPartials.Where(partial => partial * layer.Pitches[0] < 15000))
            sound.Ring(layer.Pitches[0] * partial * (1 + 0.02f * dice.Noise()), 1 / partial, layer.Seconds / MathF.Sqrt(partial));
        return sound;
    }

    static float[] Shaped(Layer layer, Action<Span<float>, float> fill)
    {
        var sound = new float[(Stereo.At(layer.Seconds) / Block + 1) * Block];
        Span<float> block = stackalloc float[Block];
        for (var start = 0; start < sound.Length; start += Block)
        {
            var from = (float)start / Stereo.Rate;
            var to = (float)(start + Block) / Stereo.Rate;
            fill(block, layer.PitchAt(from / layer.Seconds));
            sound.AsSpan(start).Add(block, layer.StrengthAt(from), layer.StrengthAt(to));
        }
        return sound;
    }

    static float InScale(float frequency) => Note.Frequency(CommonScale.From(NearestNote(frequency)));
}
