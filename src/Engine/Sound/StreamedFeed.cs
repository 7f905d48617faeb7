namespace Nerith.Engine;

/// <summary>
/// Decodes a recording shortly before it is heard. One thread serves all such feeds; the mixer never waits for it,
/// except without speakers, where the mixer may run much faster than real time and decodes what it lacks itself.
/// </summary>
sealed class StreamedFeed : SoundFeed
{
    const int Ahead = Mixer.Rate / 2;
    const int Chunk = 1024;

    static readonly List<StreamedFeed> feeds = [];
    static readonly AutoResetEvent hungry = new(false);
    static Thread? decoder;

    readonly string name;
    readonly Func<IFrameReader> open;
    readonly int channels;
    readonly float[] ring;
    readonly float[] chunk;
    readonly Lock filling = new();
    IFrameReader? reader;
    long written;
    volatile bool isWritten;
    volatile bool isDisposed;

    public StreamedFeed(string name, Func<IFrameReader> open, int channels, PlaybackRange range) : base(range)
    {
        (this.name, this.open, this.channels) = (name, open, channels);
        ring = new float[2 * Math.Min(Ahead, range.Loops ? Ahead : Math.Max(1, range.End - range.Start))];
        chunk = new float[Chunk * channels];
        lock (feeds)
        {
            feeds.Add(this);
            if (decoder is null)
            {
                decoder = new Thread(Decode) { IsBackground = true, Name = "Sound decoder" };
                decoder.Start();
            }
        }
        hungry.Set();
    }

    public override bool IsReady => !Mixer.IsHeard
        || Catch(Math.Min(Chunk * 2, ring.Length / 2)) == Math.Min(Chunk * 2, ring.Length / 2) || isWritten;

    public override bool IsAtEnd => isWritten && Played == Volatile.Read(ref written);

    public override int Read(Span<float> stereo)
    {
        if (!Mixer.IsHeard)
            return Skip(stereo.Length / 2);
        var frames = Catch(stereo.Length / 2);
        for (var done = 0; done < frames;)
        {
            var at = (int)(Played * 2 % ring.Length);
            var run = Math.Min(frames - done, (ring.Length - at) / 2);
            ring.AsSpan(at, run * 2).CopyTo(stereo[(done * 2)..]);
            done += run;
            Played += run;
        }
        if (Volatile.Read(ref written) - Played < ring.Length / 4)
            hungry.Set();
        return frames;
    }

    public override void Dispose()
    {
        isDisposed = true;
        hungry.Set();
    }

    /// <summary>Passes over frames that nobody hears. They are not decoded.</summary>
    int Skip(int frames)
    {
        lock (filling)
        {
            var skipped = 0;
            while (PlaybackRange.Run(Played, frames - skipped) is > 0 and var run)
            {
                Played += run;
                skipped += run;
            }
            Volatile.Write(ref written, Math.Max(written, Played));
            isWritten |= skipped < frames;
            return skipped;
        }
    }

    /// <summary>The number of wanted frames that are decoded.</summary>
    int Catch(int wanted)
    {
        if (!isWritten && Volatile.Read(ref written) - Played < wanted)
        {
            if (Speakers.AreOpen)
                hungry.Set();
            else
                Fill();
        }
        return (int)Math.Min(wanted, Volatile.Read(ref written) - Played);
    }

    static void Decode()
    {
        while (true)
        {
            hungry.WaitOne();
            StreamedFeed[] all;
            lock (feeds)
                all = [.. feeds];
            foreach (var feed in all)
                feed.Fill();
            lock (feeds)
                feeds.RemoveAll(static feed => feed.isDisposed || feed.isWritten);
        }
    }

    void Fill()
    {
        lock (filling)
        {
            try
            {
                while (Mixer.IsHeard && !isDisposed && !isWritten && written - Played < ring.Length / 2)
                    isWritten = !Write();
            }
            catch (Exception error)
            {
                isWritten = true;
                MainThread.Post(() => Log.Error($"The sound \"{name}\" breaks off: {error.Message}"));
            }
            if (isDisposed || isWritten)
            {
                reader?.Dispose();
                reader = null;
            }
        }
    }

    /// <summary>Decodes the next piece; false at the end.</summary>
    bool Write()
    {
        var at = (int)(written * 2 % ring.Length);
        var room = (int)Math.Min(ring.Length / 2 - (written - Played), (ring.Length - at) / 2);
        var run = PlaybackRange.Run(written, Math.Min(room, Chunk));
        if (run == 0)
            return false;
        reader ??= open();
        var got = reader.Read(PlaybackRange.At(written), chunk.AsSpan(0, run * channels));
        ToStereo(chunk.AsSpan(0, got * channels), channels, ring.AsSpan(at));
        Volatile.Write(ref written, written + got);
        return got > 0;
    }
}
