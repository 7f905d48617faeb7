using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Nerith.Makers.Movies;

/// <summary>Joins WebP pictures of one size to one that moves without end, which every browser can show.</summary>
public static class WebpWriter
{
    const int IsAnimated = 0x02, ReplacesFormer = 0x02, ChunkHead = 8, FileHead = 12;

    public static byte[] Write(int width, int height, int framesPerSecond, IReadOnlyList<byte[]> pictures)
    {
        byte[] size = [.. Number(width - 1, 3), .. Number(height - 1, 3)];
        return Chunk("RIFF",
        [
            "WEBP"u8.ToArray(),
            Chunk("VP8X", [Number(IsAnimated, 4), size]),
            Chunk("ANIM", [Number(0, 6)]),
            .. pictures.Select((picture, number) =>
                Chunk("ANMF", [Number(0, 6), size, Number(TimeOf(number + 1) - TimeOf(number), 3),
                    Number(ReplacesFormer, 1), Pixels(picture)]))
        ]);

        // Milliseconds, without what would add up if each frame were rounded.
        int TimeOf(int frame) => 1000 * frame / framesPerSecond;
    }

    /// <summary>The image data of a WebP file, without the file's headers.</summary>
    static byte[] Pixels(byte[] file)
    {
        var start = FileHead;
        while (Encoding.ASCII.GetString(file, start, 4) != "VP8 ")
            start += ChunkHead + ReadInt32LittleEndian(file.AsSpan(start + 4)) + 1 & ~1;
        return file[start..];
    }

    static byte[] Chunk(string id, IReadOnlyList<byte[]> parts)
    {
        var length = parts.Sum(static part => part.Length);
        using var chunk = new MemoryStream(ChunkHead + length + 1);
        foreach (var part in (byte[][])[Encoding.ASCII.GetBytes(id), Number(length, 4), .. parts, new byte[length % 2]])
            chunk.Write(part);
        return chunk.ToArray();
    }

    static byte[] Number(long value, int bytes) => BitConverter.GetBytes(value)[..bytes];
}
