using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Nerith.Sound;

/// <summary>
/// What a streamed sound is, in four records. Each is "[", the length of its value, "]" and the value; numbers are
/// little- endian.
/// </summary>
public sealed class StreamingHeaderDeserializer(byte[] bytes)
{
    const int Head = 6;

    int offset;

    public string Name { get; private set; } = "";

    /// <summary>The sound's length in frames.</summary>
    public int Samples { get; private set; }

    public int Channels { get; private set; }

    public int Frequency { get; private set; }

    /// <summary>Reads all records; false when one of them cannot be read.</summary>
    public bool Deserialize()
    {
        if (GetString() is not { } name || Get<int>() is not { } samples || Get<int>() is not { } channels
            || Get<int>() is not { } frequency)
            return false;
        Name = name;
        Samples = samples;
        Channels = channels;
        Frequency = frequency;
        return true;
    }

    /// <summary>The next record as a text, or none when it cannot be read.</summary>
    public string? GetString() => Get() is { } value ? Encoding.UTF8.GetString(value) : null;

    /// <summary>
    /// The next record as a number of any kind, a truth or a character, or none when it cannot be read.
    /// </summary>
    public T? Get<T>() where T : unmanaged =>
        Get() is { } value && value.Length >= Unsafe.SizeOf<T>() ? MemoryMarshal.Read<T>(value) : null;

    byte[]? Get()
    {
        var record = bytes.AsSpan(offset);
        var length = record.Length < Head ? 0 : Math.Max(0, BinaryPrimitives.ReadInt32LittleEndian(record[1..]));
        var fault = record.Length - Head < length ? $"{offset} > {bytes.Length} = true"
            : record[0] != '[' ? "GetCharFromBytes() != '[' = true"
            : record[Head - 1] != ']' ? "GetCharFromBytes() != ']' = true"
            : null;
        if (fault is not null)
        {
            Log.Info(fault);
            return null;
        }
        offset += Head + length;
        return record.Slice(Head, length).ToArray();
    }
}

/// <summary>A piece of a streamed sound: nothing but floats, all channels in turn.</summary>
public static class StreamingBodyDeserializer
{
    public static float[] Deserialize(byte[] bytes) => MemoryMarshal.Cast<byte, float>(bytes).ToArray();
}
