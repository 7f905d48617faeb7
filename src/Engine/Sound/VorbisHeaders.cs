using System.Buffers.Binary;
using System.Globalization;
using System.Text;

namespace Nerith.Engine;

/// <summary>
/// The first two packets of an Ogg Vorbis file. The third holds a decoder's tables: building those leaves half a
/// megabyte of garbage, and a clip needs them only once it is heard.
/// </summary>
sealed class VorbisHeaders
{
    readonly Dictionary<string, string> comments = new(StringComparer.OrdinalIgnoreCase);

    public VorbisHeaders(ReadOnlySpan<byte> form, ReadOnlySpan<byte> notes)
    {
        if (!form.StartsWith("\u0001vorbis"u8) || !notes.StartsWith("\u0003vorbis"u8))
            throw new InvalidDataException("it is not coded as Vorbis");
        Channels = form[11];
        Rate = BinaryPrimitives.ReadInt32LittleEndian(form[12..]);
        var rest = notes[7..];
        // The name of the program that made the file comes before the comments.
        _ = NextText(ref rest);
        for (var left = NextNumber(ref rest); left > 0; left--)
            if (NextText(ref rest).Split('=', 2) is [var key, var value])
                comments[key] = value;
    }

    public int Channels { get; }

    /// <summary>Frames a second.</summary>
    public int Rate { get; }

    /// <summary>A comment that is a whole number; null where there is none.</summary>
    public int? Number(string comment) =>
        int.TryParse(comments.GetValueOrDefault(comment), NumberStyles.None, CultureInfo.InvariantCulture, out var value)
            ? value
            : null;

    static int NextNumber(ref ReadOnlySpan<byte> rest)
    {
        var number = BinaryPrimitives.ReadInt32LittleEndian(rest);
        rest = rest[sizeof(int)..];
        return number;
    }

    static string NextText(ref ReadOnlySpan<byte> rest)
    {
        var length = NextNumber(ref rest);
        var text = Encoding.UTF8.GetString(rest[..length]);
        rest = rest[length..];
        return text;
    }
}
