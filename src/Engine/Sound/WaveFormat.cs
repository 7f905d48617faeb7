/*
 * Parses the header that describes a sound's samples, and turns raw sample bytes into floats. Read
 * refuses whatever Decode has no case for, and also zero channels, by which ToClip would divide.
 * ToClip sizes the clip and its buffer, then lets Decode fill the buffer.
 */
using System.Buffers.Binary;

namespace Nerith.Engine;

/// <summary>The format of the samples in a WAV or AVI file.</summary>
readonly record struct WaveFormat(int Channels, int Frequency, int Bits, bool IsFloat)
{
    const int pcm = 1, floats = 3, extensible = 0xFFFE;

    /// <summary>
    /// Bytes that one sample for each channel takes: 2 channels of 16 bits give 4.
    /// </summary>
    public int FrameSize => Channels * Bits / 8;

    public static WaveFormat Read(ReadOnlySpan<byte> header)
    {
        int Short(ReadOnlySpan<byte> from, int at) => BinaryPrimitives.ReadUInt16LittleEndian(from[at..]);
        var kind = Short(header, 0);
        // An extensible header keeps the actual kind further back, at the start of its sub-format
        // field.
        if (kind == extensible)
            kind = Short(header, 24);
        var frequency = BinaryPrimitives.ReadInt32LittleEndian(header[4..]);
        var format = new WaveFormat(Short(header, 2), frequency, Short(header, 14), kind == floats);
        if (kind is not (pcm or floats)
            || format.Channels == 0 || format.Frequency <= 0
            || format.IsFloat && format.Bits != 32 || format.Bits is not (8 or 16 or 24 or 32))
            throw new InvalidDataException($"its samples (kind {kind}, {format.Bits} bits) are not plain PCM");
        return format;
    }

    public SoundClip ToClip(ReadOnlySpan<byte> data, string name)
    {
        // The whole-number division drops an incomplete last frame: 10 bytes with frames of 4 give
        // 2 frames.
        var clip = new SoundClip(name, data.Length / FrameSize, Channels, Frequency);
        var samples = new float[clip.Frames * Channels];
        Decode(data, samples);
        clip.Write(samples);
        return clip;
    }

    public void Decode(ReadOnlySpan<byte> data, Span<float> samples)
    {
        // The length of samples sets how much is read, so data must hold at least that many
        // samples.
        for (var i = 0; i < samples.Length; i++)
        {
            var value = data.Slice(i * Bits / 8, Bits / 8);
            // 8-bit samples are unsigned around 128, so 0 becomes -1 and 128 becomes 0. The three
            // bytes of a 24-bit sample go to the top of an int, so that its highest bit becomes
            // the sign: FF FF FF gives -256 / 2147483648, one step below zero.
            samples[i] = Bits switch
            {
                8 => (value[0] - 128) / 128f,
                16 => BinaryPrimitives.ReadInt16LittleEndian(value) / 32768f,
                24 => (value[0] << 8 | value[1] << 16 | value[2] << 24) / 2147483648f,
                _ when IsFloat => BinaryPrimitives.ReadSingleLittleEndian(value),
                _ => BinaryPrimitives.ReadInt32LittleEndian(value) / 2147483648f
            };
        }
    }
}
