using Nerith.Makers.Sounds;

namespace Nerith.Game.Tests;

/// <summary>What the builder writes and the engine reads.</summary>
public sealed class SoundFileTests : IDisposable
{
    const int Strike = 30_000;

    public SoundFileTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    /// <summary>A held chord, and in its middle a hard stroke.</summary>
    static float[] Music(int length, float side) =>
        [.. Enumerable.Range(0, length).Select(i =>
            0.2f * MathF.Sin(i * 0.0576f) + 0.1f * MathF.Sin(i * 0.0863f + side) + 0.05f * side * MathF.Sin(i * 0.31f)
            + (i < Strike ? 0 : 0.5f * MathF.Exp((Strike - i) / 800f) * MathF.Sin(i * i * 0.37f)))];

    [Theory]
    [InlineData(1, 70_001)]
    [InlineData(2, 70_001)]
    [InlineData(2, 100)]       // shorter than one block
    public void What_is_written_sounds_the_same_and_has_its_length(int channels, int length)
    {
        float[][] music = [.. Enumerable.Range(0, channels).Select(i => Music(length, i))];
        var file = VorbisEncoder.Encode(music, Mixer.Rate, 0, ("LOOPSTART", "12"));
        Assert.True(file.Length < length * channels * 0.35 + 5000, $"{file.Length} bytes");
        var clip = SoundClip.Open(file, "music");
        Assert.Equal((length, channels, Mixer.Rate, true, 12),
            (clip.Frames, clip.Channels, clip.Frequency, clip.IsLooping, clip.LoopStart));

        var heard = Listening.Decode(clip);
        double signal = 0, error = 0, early = 0, usual = 0;
        for (var i = 0; i < heard.Length; i++)
        {
            var (wanted, off) = (music[i % channels][i / channels], Math.Abs(heard[i] - music[i % channels][i / channels]));
            signal += wanted * wanted;
            error += off * off;
            if (i / channels is > Strike - 900 and < Strike - 200)
                early = Math.Max(early, off);
            else if (i / channels < Strike - 5000)
                usual = Math.Max(usual, off);
        }
        Assert.True(signal > 30 * error, $"{10 * Math.Log10(signal / error):0.0} dB");
        // The stroke's noise must not run ahead of it.
        Assert.True(early <= usual * 2, $"{early} against {usual}");
    }

    [Fact]
    public void While_it_is_decoded_every_place_is_found_exactly()
    {
        // Long enough not to stay decoded.
        const int length = 9 * Mixer.Rate;
        var file = VorbisEncoder.Encode([Music(length, 0), Music(length, 1)], Mixer.Rate);
        var all = Listening.Decode(SoundClip.Open(file, "music"));
        var clip = SoundClip.Open(file, "music");
        foreach (var frame in (int[])[0, 1, 700, 28_500, 29_900, 30_100, 31_000, 200_001, length - 3000])
        {
            var heard = new List<float>();
            var sound = Mixer.Play(clip, volume: 0.5f);
            sound.Position = (double)frame / Mixer.Rate;
            Mixer.Tap = output => heard.AddRange(output);
            Loop.Step(0.05f);
            Mixer.Tap = null;
            Assert.Equal(all[(frame * 2)..(frame * 2 + 4800)].Select(value => value / 2), heard);
            sound.Stop();
            Loop.Step(0.1f);
        }
    }
}
