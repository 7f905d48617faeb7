using System.Text;

namespace Nerith.Engine;

/// <summary>
/// A recorded sound. Clips from files are decoded while they play, or as a whole by <see cref="Load"/>; clips made in
/// code are written by the code.
/// </summary>
public sealed class SoundClip
{
    public enum LoadState { Packed, Loading, Loaded, Failed }

    /// <summary>Clips shorter than this stay decoded after they were first heard.</summary>
    const float ShortSeconds = 8;

    readonly Func<IFrameReader>? open;
    float[]? samples;

    /// <summary>A silent clip that is ready to be written.</summary>
    public SoundClip(string name, int frames, int channels, int frequency)
        : this(name, frames, channels, frequency, null)
    {
        if (frames < 0 || channels < 1 || frequency < 1)
            throw new ArgumentException($"The clip \"{name}\" cannot have {frames} frames of {channels} channels at {frequency} Hz.");
        samples = new float[frames * channels];
        State = LoadState.Loaded;
    }

    internal SoundClip(string name, int frames, int channels, int frequency, Func<IFrameReader>? open)
    {
        (Name, Frames, Channels, Frequency, this.open) = (name, frames, channels, frequency, open);
        LoopEnd = frames;
    }

    public string Name { get; set; }

    public int Frames { get; }

    public int Channels { get; }

    /// <summary>Frames a second.</summary>
    public int Frequency { get; }

    /// <summary>The length in seconds.</summary>
    public float Length => (float)Frames / Frequency;

    public LoadState State { get; private set; }

    /// <summary>Whether the clip continues from the start of its loop each time it reaches the loop's end.</summary>
    public bool IsLooping { get; init; }

    /// <summary>The first frame of the loop.</summary>
    public int LoopStart { get; init; }

    /// <summary>The frame after the loop's last.</summary>
    public int LoopEnd { get; init; }

    /// <summary>Reads an Ogg Vorbis or WAV file; the comments LOOPSTART and LOOPEND of the former make it loop.</summary>
    public static SoundClip Open(byte[] file, string name)
    {
        try
        {
            return Encoding.ASCII.GetString(file, 0, Math.Min(4, file.Length)) switch
            {
                "OggS" => VorbisFrames.Open(file, name),
                "RIFF" => WaveFile.Open(file, name),
                _ => throw new InvalidDataException("it begins like neither an Ogg nor a WAV file")
            };
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            throw new InvalidDataException($"The sound \"{name}\" cannot be read: {error.Message}", error);
        }
    }

    /// <summary>The same recording with a loop between two of its frames.</summary>
    public SoundClip Looped(int start, int end) => new(Name, Frames, Channels, Frequency, open)
    {
        State = State is LoadState.Loaded ? LoadState.Loaded : LoadState.Packed,
        samples = samples,
        IsLooping = true,
        LoopStart = start,
        LoopEnd = end
    };

    /// <summary>Decodes the whole clip in the background, so that it starts without delay and can be read.</summary>
    public void Load()
    {
        if (State is not LoadState.Packed)
            return;
        State = LoadState.Loading;
        var work = PendingWork.BeginInBackground();
        Task.Run(() =>
        {
            using var _ = work;
            try
            {
                var all = new float[Frames * Channels];
                using var reader = open!();
                var done = 0;
                while (done < Frames)
                {
                    var read = reader.Read(done, all.AsSpan(done * Channels));
                    if (read == 0)
                        break;
                    done += read;
                }
                samples = all;
                State = LoadState.Loaded;
            }
            catch (Exception error)
            {
                State = LoadState.Failed;
                MainThread.Post(() => Log.Error($"The sound \"{Name}\" cannot be decoded: {error.Message}"));
            }
        });
    }

    /// <summary>
    /// Copies samples, all channels in turn, from the given frame on. False unless they are loaded and lie in the clip.
    /// </summary>
    public bool Read(Span<float> into, int frame = 0)
    {
        if (!Holds(into.Length, frame))
            return false;
        samples.AsSpan(frame * Channels, into.Length).CopyTo(into);
        return true;
    }

    /// <summary>Replaces samples from the given frame on. False unless the clip is loaded and holds that many.</summary>
    public bool Write(ReadOnlySpan<float> from, int frame = 0)
    {
        if (!Holds(from.Length, frame))
            return false;
        from.CopyTo(samples.AsSpan(frame * Channels));
        return true;
    }

    internal SoundFeed Feed(int frame, bool loops)
    {
        var end = loops ? Math.Clamp(LoopEnd, 0, Frames) : Frames;
        var range = new PlaybackRange(Math.Min(frame, end), Math.Max(0, LoopStart), end, loops && end > LoopStart);
        if (State is LoadState.Loaded)
            return new LoadedFeed(samples!, Channels, range);
        if (Length < ShortSeconds && Mixer.IsHeard)
            Load();
        return new StreamedFeed(Name, open!, Channels, range);
    }

    bool Holds(int values, int frame) =>
        State is LoadState.Loaded && frame >= 0 && (long)frame * Channels + values <= samples!.Length;
}
