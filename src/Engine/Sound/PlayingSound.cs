namespace Nerith.Engine;

/// <summary>
/// A clip that is playing, from <see cref="Mixer.Play"/> to its end. Whoever has started it may change or stop it.
/// </summary>
public sealed class PlayingSound
{
    readonly long startAt;
    readonly bool loops;
    SoundFeed feed;
    Resampler? resampler;
    Ramp level;
    Ramp open = new(1);
    Ramp left = new(1);
    Ramp right = new(1);
    bool hasBegun;
    bool isPaused;
    bool isStopping;
    bool isOver;
    Action? stopped;

    internal PlayingSound(SoundClip clip, SoundBus bus, float volume, bool loops, long startAt)
    {
        (Clip, Bus, this.loops, this.startAt) = (clip, bus, loops, startAt);
        level = new Ramp(volume);
        feed = clip.Feed(0, loops);
    }

    public SoundClip Clip { get; }

    public SoundBus Bus { get; }

    /// <summary>Whether the sound has neither ended nor been stopped. A paused sound is still playing.</summary>
    public bool IsPlaying { get; private set; } = true;

    /// <summary>The sound's own volume; during a fade, the one at its end.</summary>
    public float Volume
    {
        get => level.End;
        set => FadeTo(value, 0);
    }

    /// <summary>The factor of the speed; 2 is an octave higher and twice as fast.</summary>
    public float Pitch { get; set; } = 1;

    public bool IsPaused
    {
        get => isPaused;
        set
        {
            lock (Mixer.Gate)
            {
                if (isPaused == value || isStopping)
                    return;
                isPaused = value;
                open.To(value ? 0 : 1, Mixer.Clock, Softly(0));
            }
        }
    }

    /// <summary>The position in the clip in seconds, also after it has looped.</summary>
    public double Position
    {
        get
        {
            lock (Mixer.Gate)
                return (double)feed.Position / Clip.Frequency;
        }
        set
        {
            lock (Mixer.Gate)
            {
                if (!IsPlaying)
                    return;
                feed.Dispose();
                feed = Clip.Feed((int)Math.Clamp(value * Clip.Frequency, 0, Clip.Frames), loops);
                resampler = null;
            }
        }
    }

    /// <summary>Raised once, in the frame after the sound has ended or faded out; at once if that is past.</summary>
    public event Action Stopped
    {
        add
        {
            if (isOver)
                value();
            else
                stopped += value;
        }
        remove => stopped -= value;
    }

    public void FadeTo(float volume, double seconds)
    {
        lock (Mixer.Gate)
            if (level.End != volume || seconds > 0)
                level.To(volume, Mixer.Clock, Softly(seconds));
    }

    public void Stop(double fadeSeconds = 0)
    {
        lock (Mixer.Gate)
        {
            if (fadeSeconds <= 0)
                IsPlaying = false;
            isStopping = true;
            open.To(0, Mixer.Clock, isPaused ? 0 : Softly(fadeSeconds));
        }
    }

    /// <summary>
    /// Places the sound between the left (-1) and the right (1), and sets the share of it that arrives from its
    /// distance.
    /// </summary>
    public void Place(float side, float share)
    {
        lock (Mixer.Gate)
        {
            left.To(share * MathF.Min(1, 1 - side), Mixer.Clock, Softly(0));
            right.To(share * MathF.Min(1, 1 + side), Mixer.Clock, Softly(0));
        }
    }

    /// <summary>Adds the next frames to a block that begins at the given time; false once there are no more.</summary>
    internal bool Mix(Span<float> block, long clock, Ramp bus)
    {
        if (isStopping && open.At(clock) == 0)
            return false;
        var first = (int)Math.Clamp(startAt - clock, 0, block.Length / 2);
        if (first == block.Length / 2 || isPaused && open.At(clock) == 0 || !hasBegun && !feed.IsReady)
            return true;
        hasBegun = true;

        var part = block[(first * 2)..];
        Span<float> frames = stackalloc float[part.Length];
        var read = Clip.Frequency == Mixer.Rate && Pitch == 1
            ? feed.Read(frames)
            : (resampler ??= new(Clip.Frequency)).Read(feed, frames, Pitch);
        if (Mixer.IsHeard)
            Add(frames[..(read * 2)], part, Gains(clock + first, bus), Gains(clock + block.Length / 2, bus));
        return read == part.Length / 2 || !feed.IsAtEnd;
    }

    internal void Release()
    {
        IsPlaying = false;
        feed.Dispose();
    }

    internal void TellEnd()
    {
        isOver = true;
        var calls = stopped;
        stopped = null;
        Guard.Raise(calls, Clip.Name);
    }

    Vector2 Gains(long clock, Ramp bus) =>
        new Vector2(left.At(clock), right.At(clock)) * (level.At(clock) * open.At(clock) * bus.At(clock));

    static void Add(ReadOnlySpan<float> frames, Span<float> output, Vector2 from, Vector2 to)
    {
        var step = (to - from) / (output.Length / 2);
        var gain = from;
        for (var i = 0; i < frames.Length; i += 2)
        {
            output[i] += frames[i] * gain.X;
            output[i + 1] += frames[i + 1] * gain.Y;
            gain += step;
        }
    }

    /// <summary>The length of a change in frames. A sound that is already heard never jumps.</summary>
    long Softly(double seconds) => Math.Max((long)Math.Round(seconds * Mixer.Rate), hasBegun ? Mixer.Soft : 0);
}
