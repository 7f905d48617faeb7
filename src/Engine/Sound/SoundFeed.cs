namespace Nerith.Engine;

/// <summary>Gives a clip's frames to the mixer in stereo, in the order in which they are heard.</summary>
abstract class SoundFeed(PlaybackRange range) : IDisposable
{
    long played;

    /// <summary>The number of frames that have been read so far.</summary>
    protected long Played
    {
        get => Volatile.Read(ref played);
        set => Volatile.Write(ref played, value);
    }

    /// <summary>The clip's frame that is read next.</summary>
    public int Position => range.At(Played);

    /// <summary>Whether enough is decoded to begin.</summary>
    public abstract bool IsReady { get; }

    public abstract bool IsAtEnd { get; }

    protected PlaybackRange PlaybackRange => range;

    /// <summary>Reads whole frames: fewer than asked at the end, or when decoding is late.</summary>
    public abstract int Read(Span<float> stereo);

    public virtual void Dispose() { }

    protected static void ToStereo(ReadOnlySpan<float> samples, int channels, Span<float> stereo)
    {
        if (channels == 2)
        {
            samples.CopyTo(stereo);
            return;
        }
        var right = Math.Min(1, channels - 1);
        for (int from = 0, to = 0; from < samples.Length; from += channels, to += 2)
        {
            stereo[to] = samples[from];
            stereo[to + 1] = samples[from + right];
        }
    }
}

/// <summary>Decodes frames from any place of a recording. Continuing from the last place is cheap.</summary>
interface IFrameReader : IDisposable
{
    /// <summary>
    /// Decodes interleaved samples (left, right, left, …) from a frame on. Returns the number of frames; 0 at the end.
    /// </summary>
    int Read(int frame, Span<float> samples);
}

/// <summary>The order in which a clip's frames are heard: to the end, or round and round its loop.</summary>
readonly record struct PlaybackRange(int Start, int LoopStart, int End, bool Loops)
{
    /// <summary>The frame that is heard after so many others.</summary>
    public int At(long played)
    {
        var frame = Start + played;
        if (frame < End)
            return (int)frame;
        return Loops ? LoopStart + (int)((frame - LoopStart) % (End - LoopStart)) : End;
    }

    /// <summary>How many of the wanted frames follow each other without a jump; 0 at the end.</summary>
    public int Run(long played, int wanted) => Math.Min(wanted, End - At(played));
}

/// <summary>Reads a decoded clip straight from memory.</summary>
sealed class LoadedFeed(float[] samples, int channels, PlaybackRange range) : SoundFeed(range)
{
    public override bool IsReady => true;

    public override bool IsAtEnd => PlaybackRange.Run(Played, 1) == 0;

    public override int Read(Span<float> stereo)
    {
        var done = 0;
        while (true)
        {
            var run = PlaybackRange.Run(Played, stereo.Length / 2 - done);
            if (run <= 0)
                return done;
            ToStereo(samples.AsSpan(Position * channels, run * channels), channels, stereo[(done * 2)..]);
            Played += run;
            done += run;
        }
    }
}
