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
        var headers = packets.ReadHeaders();
        return new SoundClip(name, packets.Frames, headers.Channels, headers.Rate, () => new VorbisFrames(packets))
        {
            IsLooping = headers.Number("LOOPSTART") is not null,
            LoopStart = headers.Number("LOOPSTART") ?? 0,
            LoopEnd = headers.Number("LOOPEND") ?? packets.Frames
        };
    }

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
        var wholeFrames = skipped.Length / decoder.Channels * decoder.Channels;
        var rest = early * decoder.Channels;
        while (rest > 0)
        {
            var read = decoder.Read(skipped, 0, Math.Min(rest, wholeFrames));
            if (read == 0)
                break;
            rest -= read;
        }
    }
}
