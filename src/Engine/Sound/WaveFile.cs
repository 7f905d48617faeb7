/*
 * Walks the chunks of a WAV file held in memory, remembers the format from "fmt ", and has that
 * format turn the first "data" chunk after it into a clip.
 */
using System.Buffers.Binary;
using System.Text;

namespace Nerith.Engine;

/// <summary>Reads uncompressed WAV files of 8 to 32 bits.</summary>
static class WaveFile
{
    public static SoundClip Open(ReadOnlySpan<byte> file, string name)
    {
        WaveFormat? format = null;
        for (var at = 12; at + 8 <= file.Length;)
        {
            var id = Encoding.ASCII.GetString(file.Slice(at, 4));
            var size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            at += 8;
            // Writers that stream leave the size of the data open.
            var body = file.Slice(at, size < 0 ? file.Length - at : Math.Min(size, file.Length - at));
            if (id == "fmt ")
                format = WaveFormat.Read(body);
            else if (id == "data" && format is { } known)
                return known.ToClip(body, name);
            // A chunk of odd length is followed by a padding byte: after a body of 5 bytes the
            // next chunk starts 6 further on.
            at += body.Length + (body.Length & 1);
        }
        throw new InvalidDataException("it holds no sound data");
    }
}
