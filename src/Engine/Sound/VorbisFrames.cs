using System.Globalization;
using NVorbis;

namespace Nerith.Engine;

/// <summary>Decodes an Ogg Vorbis file.</summary>
sealed class VorbisFrames(byte[] file) : IFrameReader
{
    readonly VorbisReader reader = new(new MemoryStream(file), closeOnDispose: true) { ClipSamples = false };

    public static SoundClip Open(byte[] file, string name)
    {
        using var probe = new VorbisFrames(file);
        var reader = probe.reader;
        var frames = (int)reader.TotalSamples;
        return new SoundClip(name, frames, reader.Channels, reader.SampleRate, () => new VorbisFrames(file))
        {
            IsLooping = Tag("LOOPSTART") is not null,
            LoopStart = Tag("LOOPSTART") ?? 0,
            LoopEnd = Tag("LOOPEND") ?? frames
        };

        int? Tag(string key) =>
            int.TryParse(reader.Tags.GetTagSingle(key), NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value : null;
    }

    public int Read(int frame, Span<float> samples)
    {
        if (frame != reader.SamplePosition)
            reader.SeekTo(frame);
        return reader.ReadSamples(samples) / reader.Channels;
    }

    public void Dispose() => reader.Dispose();
}
