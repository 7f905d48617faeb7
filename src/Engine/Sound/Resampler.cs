namespace Nerith.Engine;

/// <summary>Converts a clip of another frequency to the mixer's, along smooth curves through its frames.</summary>
sealed class Resampler(int frequency)
{
    Vector2 a, b, c, d;
    // Three frames have to be read before the first lies between two others.
    double position = 3;

    public int Read(SoundFeed feed, Span<float> stereo, float pitch = 1)
    {
        var step = (double)frequency * pitch / Mixer.Rate;
        var frames = stereo.Length / 2;
        var needed = (int)(position + step * (frames - 1));
        Span<float> input = needed <= 2048 ? stackalloc float[needed * 2] : new float[needed * 2];
        var got = feed.Read(input);
        var next = 0;
        for (var i = 0; i < frames; i++, position += step)
        {
            for (; position >= 1; position--, next++)
            {
                a = b;
                b = c;
                c = d;
                d = next < got ? new Vector2(input[next * 2], input[next * 2 + 1]) : Vector2.Zero;
            }
            if (next > got + 2)
                return i;
            var between = Between((float)position);
            stereo[i * 2] = between.X;
            stereo[i * 2 + 1] = between.Y;
        }
        return frames;
    }

    Vector2 Between(float t)
    {
        var in1 = (c - a) / 2;
        var out1 = (d - b) / 2;
        var rise = c - b;
        return b + t * (in1 + t * (3 * rise - 2 * in1 - out1 + t * (in1 + out1 - 2 * rise)));
    }
}
