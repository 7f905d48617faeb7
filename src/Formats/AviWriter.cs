using System.Runtime.InteropServices;
using System.Text;

namespace Nerith.Formats;

/// <summary>
/// Writes movies as AVI files with one JPEG for each frame and plain sound, which every player understands.
/// </summary>
public static class AviWriter
{
    const int HasIndex = 0x10, IsInterleaved = 0x100, IsKeyFrame = 0x10;

    public static byte[] Write(
        int width, int height, int framesPerSecond, IReadOnlyList<byte[]> jpegs, MovieSound? sound = null)
    {
        var pieces = Interleave(jpegs, framesPerSecond, sound).ToList();
        var largest = pieces.Max(piece => piece.Data.Length);
        var flags = HasIndex | IsInterleaved;
        return Chunk("RIFF", Tag("AVI "),
            List("hdrl",
                Chunk("avih", Ints(1_000_000 / framesPerSecond, 0, 0, flags, jpegs.Count, 0, sound is null ? 1 : 2,
                    largest, width, height, 0, 0, 0, 0)),
                List("strl",
                    StreamHeader("vids", "MJPG", framesPerSecond, jpegs.Count, largest, sampleSize: 0),
                    Chunk("strf", Ints(40, width, height), Shorts(1, 24), Tag("MJPG"), Ints(width * height * 3, 0, 0, 0, 0))),
                sound is null ? [] : SoundList(sound, largest)),
            List("movi", [.. pieces.Select(piece => Chunk(piece.Id, piece.Data))]),
            Chunk("idx1", [.. Index(pieces)]));
    }

    static IEnumerable<(string Id, byte[] Data)> Interleave(IReadOnlyList<byte[]> jpegs, int framesPerSecond, MovieSound? sound)
    {
        for (var frame = 0; frame < jpegs.Count; frame++)
        {
            yield return ("00dc", jpegs[frame]);
            if (sound is not null)
                yield return ("01wb", Shorts(sound.Samples.AsSpan(SampleAt(frame)..SampleAt(frame + 1))));
        }

        int SampleAt(long frame) =>
            (int)Math.Min(frame * sound.Rate / framesPerSecond * sound.Channels, sound.Samples.Length);
    }

    static byte[] SoundList(MovieSound sound, int largest)
    {
        var block = sound.Channels * sizeof(short);
        return List("strl",
            StreamHeader("auds", "\0\0\0\0", sound.Rate, sound.Samples.Length / sound.Channels, largest, block),
            Chunk("strf", Shorts(1, (short)sound.Channels), Ints(sound.Rate, sound.Rate * block), Shorts((short)block, 16)));
    }

    static byte[] StreamHeader(string kind, string codec, int rate, int length, int largest, int sampleSize) =>
        Chunk("strh", Tag(kind), Tag(codec), Ints(0, 0, 0, 1, rate, 0, length, largest, -1, sampleSize, 0, 0));

    /// <summary>Places count from the word "movi".</summary>
    static IEnumerable<byte[]> Index(List<(string Id, byte[] Data)> pieces)
    {
        var offset = 4;
        foreach (var (id, data) in pieces)
        {
            yield return [.. Tag(id), .. Ints(IsKeyFrame, offset, data.Length)];
            offset += 8 + data.Length + data.Length % 2;
        }
    }

    static byte[] List(string kind, params byte[][] parts) => Chunk("LIST", [Tag(kind), .. parts]);

    static byte[] Chunk(string id, params byte[][] parts)
    {
        var size = parts.Sum(part => part.Length);
        using var chunk = new MemoryStream(size + 9);
        foreach (var part in parts.Prepend(Ints(size)).Prepend(Tag(id)).Append(new byte[size % 2]))
            chunk.Write(part);
        return chunk.ToArray();
    }

    static byte[] Tag(string letters) => Encoding.ASCII.GetBytes(letters);

    static byte[] Ints(params ReadOnlySpan<int> values) => MemoryMarshal.AsBytes(values).ToArray();

    static byte[] Shorts(params ReadOnlySpan<short> values) => MemoryMarshal.AsBytes(values).ToArray();
}

/// <summary>A movie's sound: 16 bits a sample, all channels in turn.</summary>
public sealed record MovieSound(short[] Samples, int Channels, int Rate);
