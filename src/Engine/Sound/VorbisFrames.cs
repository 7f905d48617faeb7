using System.Globalization;
using NVorbis;

namespace Nerith.Engine;

/// <summary>Decodes an Ogg Vorbis file.</summary>
sealed class VorbisFrames(OggPackets file) : IFrameReader
{
    readonly float[] skipped = new float[4096];
    StreamDecoder? decoder;
    int position;

    public static SoundClip Open(byte[] file, string name)
    {
        var packets = new OggPackets(file);
        using var probe = packets.Open(0, out _);
        return new SoundClip(name, packets.Frames, probe.Channels, probe.SampleRate, () => new VorbisFrames(packets))
        {
            IsLooping = Tag(probe, "LOOPSTART") is not null,
            LoopStart = Tag(probe, "LOOPSTART") ?? 0,
            LoopEnd = Tag(probe, "LOOPEND") ?? packets.Frames
        };
    }

    /// <summary>Not a local function: the clip's closure would then keep the decoder, whose tables outweigh a short sound.</summary>
    static int? Tag(StreamDecoder decoder, string key) =>
        int.TryParse(decoder.Tags.GetTagSingle(key), NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value : null;

    public int Read(int frame, Span<float> samples)
    {
        if (decoder is null || frame != position)
            Find(frame);
        var got = decoder!.Read(samples, 0, samples.Length) / decoder.Channels;
        position += got;
        return got;
    }

    public void Dispose() => decoder?.Dispose();

    void Find(int frame)
    {
        decoder?.Dispose();
        decoder = file.Open(frame, out var early);
        position = frame;
        for (int rest = early * decoder.Channels, got; rest > 0; rest -= got)
            if ((got = decoder.Read(skipped, 0, Math.Min(rest, skipped.Length / decoder.Channels * decoder.Channels))) == 0)
                break;
    }
}
