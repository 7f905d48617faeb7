using System.IO.Compression;

namespace Nerith.Engine.Tests;

public sealed class SoundTests : IDisposable
{
    readonly List<float> left = [];

    public SoundTests()
    {
        Loop.Start();
        Mixer.Tap = output =>
        {
            for (var i = 0; i < output.Length; i += 2)
                left.Add(output[i]);
        };
    }

    public void Dispose() => Loop.Stop();

    /// <summary>Runs the game for a while and gives what was heard meanwhile.</summary>
    float[] Listen(double seconds)
    {
        left.Clear();
        for (var frames = (int)Math.Round(seconds * 30); frames > 0; frames--)
            Loop.Step(1 / 30f);
        return [.. left];
    }

    /// <summary>A value of its own for every frame, low enough to pass unchanged.</summary>
    static float Mark(int frame) => frame / 65536f % 0.8f;

    static SoundClip Marked(int frames, int loopStart = 0, int? loopEnd = null, bool streamed = false)
    {
        if (streamed)
            return new SoundClip("marked", frames, 1, Mixer.Rate, () => new MarkReader(frames))
            {
                IsLooping = loopEnd is not null, LoopStart = loopStart, LoopEnd = loopEnd ?? frames
            };
        var clip = new SoundClip("marked", frames, 1, Mixer.Rate)
        {
            IsLooping = loopEnd is not null, LoopStart = loopStart, LoopEnd = loopEnd ?? frames
        };
        clip.Write([.. Enumerable.Range(0, frames).Select(Mark)]);
        return clip;
    }

    sealed class MarkReader(int frames) : IFrameReader
    {
        public int Read(int frame, Span<float> samples)
        {
            // As uneven as a decoder's packets.
            var count = Math.Min(Math.Min(samples.Length, 701), frames - frame);
            for (var i = 0; i < count; i++)
                samples[i] = Mark(frame + i);
            return count;
        }

        public void Dispose() { }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_loop_is_exact_to_the_sample(bool streamed)
    {
        Mixer.Play(Marked(600_000, 1_001, 43_007, streamed));
        var heard = Listen(3);
        for (var i = 0; i < heard.Length; i++)
            Assert.Equal(Mark(i < 43_007 ? i : 1_001 + (i - 1_001) % 42_006), heard[i]);
    }

    [Fact]
    public void What_nobody_hears_takes_its_time_and_is_in_its_place_when_somebody_does()
    {
        var (tap, sound) = (Mixer.Tap, Mixer.Play(Marked(Mixer.Rate, streamed: true)));
        Mixer.Tap = null;
        Listen(0.5);
        Mixer.Tap = tap;
        Assert.Equal(Mark(Mixer.Rate / 2), Listen(0.1)[0]);
        Mixer.Tap = null;
        Listen(0.3);
        Assert.True(sound.IsPlaying);
        Listen(0.2);
        Assert.False(sound.IsPlaying);
    }

    [Fact]
    public void Two_sounds_planned_on_the_clock_join_without_a_seam()
    {
        Listen(0.1);
        Mixer.Together(() =>
        {
            Mixer.Play(Marked(10_001), at: Mixer.Now);
            Mixer.Play(Marked(5_000), loop: true, at: Mixer.Now + 10_001.0 / Mixer.Rate);
        });
        var heard = Listen(1);
        for (var i = 0; i < heard.Length; i++)
            Assert.Equal(Mark(i < 10_001 ? i : (i - 10_001) % 5_000), heard[i]);
    }

    [Fact]
    public void Volumes_change_at_once_and_fades_take_their_time()
    {
        var sound = Mixer.Play(Constant(10), SoundBus.Music, 0.5f);
        Assert.All(Listen(0.1), value => Assert.Equal(0.25f, value, 1e-5f));
        Mixer.SetVolume(SoundBus.Music, 0.5f);
        Mixer.SetVolume(SoundBus.Voices, 0);
        Assert.All(Listen(0.1).Skip(2 * Mixer.Soft), value => Assert.Equal(0.125f, value, 1e-5f));
        sound.FadeTo(1, 0.5);
        var fade = Listen(0.6);
        Assert.Equal(0.1875f, fade[12_000], 1e-3f);
        Assert.Equal(0.25f, fade[24_000], 1e-4f);
        Assert.True(Steepest(fade) < 1e-4f);
    }

    [Fact]
    public void A_sound_stops_softly_and_tells_so_once()
    {
        var ends = 0;
        var sound = Mixer.Play(Constant(1), loop: true);
        sound.Stopped += () => ends++;
        Listen(0.1);
        sound.Stop(0.2);
        Assert.True(Steepest(Listen(0.1)) < 1e-3f);
        Assert.True(sound.IsPlaying);
        Assert.Equal(0, ends);
        Listen(0.2);
        sound.Stop();
        Assert.All(Listen(0.2), value => Assert.Equal(0, value));
        Assert.False(sound.IsPlaying);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_paused_sound_goes_on_where_it_was()
    {
        var sound = Mixer.Play(Marked(48_000));
        Listen(0.2);
        sound.IsPaused = true;
        Listen(0.1);
        var position = sound.Position;
        Assert.All(Listen(3), value => Assert.Equal(0, value));
        Assert.True(sound.IsPlaying);
        sound.IsPaused = false;
        var next = (int)Math.Round(position * Mixer.Rate);
        Assert.Equal(Mark(next + 1_000), Listen(0.1)[1_000]);
    }

    [Theory]
    [InlineData(44_100)]
    [InlineData(22_050)]
    [InlineData(96_000)]
    public void Other_frequencies_keep_their_pitch_and_length(int frequency)
    {
        static float Wave(double seconds) => 0.5f * (float)Math.Sin(Math.Tau * 440 * seconds);
        var clip = new SoundClip("wave", frequency / 2, 1, frequency);
        clip.Write([.. Enumerable.Range(0, clip.Frames).Select(i => Wave((double)i / frequency))]);
        Mixer.Play(clip);
        var heard = Listen(1);
        for (var i = 100; i < 23_900; i++)
            Assert.Equal(Wave((double)i / Mixer.Rate), heard[i], 2e-3f);
        Assert.All(heard.Skip(24_010), value => Assert.Equal(0, value));
    }

    [Fact]
    public void Banks_come_and_go_by_name_and_a_damaged_one_fails()
    {
        var errors = new List<Exception?>();
        SoundBank.Load("good", Zip("hit.wav", Wav([0, 16384, -16384]))).Finished += done => errors.Add(done.Error);
        SoundBank.Load("bad", Zip("hit.wav", [1, 2, 3])).Finished += done => errors.Add(done.Error);
        Assert.True(SoundBank.IsAnyLoading);
        World.RunUntil(static () => !SoundBank.IsAnyLoading);
        Assert.Single(errors, error => error is null);
        Assert.Single(errors, error => error is InvalidDataException);
        Assert.Null(SoundBank.Find("bad", "hit"));

        Mixer.Play(SoundBank.Find("good", "hit")!);
        SoundBank.Unload("good");
        Assert.Null(SoundBank.Find("good", "hit"));
        Assert.Equal([0, 0.5f, -0.5f, 0], Listen(0.1)[..4]);
    }

    [Fact]
    public void A_sound_of_the_scene_comes_from_its_side_and_ends_with_its_object()
    {
        new Scenode("ears").Add<SoundListener>();
        var source = new Scenode("bell").Add<SoundSource>();
        source.Clip = Constant(1);
        source.Reach = 10;
        source.IsLooping = true;
        source.Transform.LocalPosition = new(5, 0, 0);
        source.Play();
        var beside = Listen(0.1)[^1];
        source.Transform.LocalPosition = new(-5, 0, 0);
        Assert.True(Listen(0.1)[^1] > beside * 2);
        source.Node.Destroy();
        Listen(0.1);
        Assert.All(Listen(0.1), value => Assert.Equal(0, value));
    }

    static SoundClip Constant(double seconds)
    {
        var clip = new SoundClip("constant", (int)(seconds * Mixer.Rate), 1, Mixer.Rate);
        clip.Write([.. Enumerable.Repeat(0.5f, clip.Frames)]);
        return clip;
    }

    static float Steepest(float[] heard) => heard.Zip(heard.Skip(1), (a, b) => Math.Abs(a - b)).Max();

    static byte[] Zip(string name, byte[] content)
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry(name).Open())
            entry.Write(content);
        return stream.ToArray();
    }

    static byte[] Wav(short[] samples)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(36 + samples.Length * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(Mixer.Rate);
        writer.Write(Mixer.Rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples)
            writer.Write(sample);
        return stream.ToArray();
    }
}
