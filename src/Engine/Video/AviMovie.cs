using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Nerith.Engine;

/// <summary>A movie with a JPEG for each frame and, if it has sound, 16-bit samples.</summary>
sealed class AviMovie : MovieClip
{
    const int MostDepth = 4;

    readonly List<ReadOnlyMemory<byte>> frames = [], soundPieces = [];
    string stream = "";
    int streams, pictureStream = -1, soundStream = -1, promisedFrames, channels, frequency;

    public AviMovie(byte[] file, string name) : base(name)
    {
        Require(file.Length >= 12 && Tag(file) == "RIFF" && Tag(file.AsSpan(8)) == "AVI ", "it is not an AVI file");
        ReadChunks(Body(file)[4..], 0);
        Require(Width > 0 && Frames > 0, "it has no pictures");
        Require(Frames >= promisedFrames, "frames are missing");
        Sound = ReadSound();
    }

    public override int Frames => frames.Count;

    private protected override SKCodecResult Decode(int frame, SKBitmap pixels)
    {
        using var data = SKData.CreateCopy(frames[frame].Span);
        using var codec = SKCodec.Create(data);
        // The size is checked before anything is decoded: a few bytes can claim gigabytes.
        Require(codec is { EncodedFormat: SKEncodedImageFormat.Jpeg } && codec.Info.Size == new SKSizeI(Width, Height),
            $"frame {frame} is not a JPEG of its size");
        return codec!.GetPixels(pixels.Info, pixels.GetPixels());
    }

    static string Tag(ReadOnlySpan<byte> bytes) => Encoding.ASCII.GetString(bytes[..4]);

    /// <summary>The content of a chunk after its name and length.</summary>
    ReadOnlyMemory<byte> Body(ReadOnlyMemory<byte> chunk)
    {
        var size = chunk.Length >= 8 ? ReadUInt32LittleEndian(chunk.Span[4..]) : uint.MaxValue;
        Require(size <= chunk.Length - 8L, "it is cut off");
        Require(size >= 4 || Tag(chunk.Span) is not ("RIFF" or "LIST"), "a list has no kind");
        return chunk.Slice(8, (int)size);
    }

    void ReadChunks(ReadOnlyMemory<byte> rest, int depth)
    {
        Require(depth < MostDepth, "its lists lie too deep");
        while (rest.Length > 0)
        {
            var body = Body(rest);
            var id = Tag(rest.Span);
            rest = rest[Math.Min(rest.Length, 8 + body.Length + body.Length % 2)..];
            if (id == "LIST")
                ReadChunks(body[4..], depth + 1);
            else if (id == "strh")
                ReadStreamHeader(body.Span);
            else if (id == "strf")
                ReadFormat(body.Span);
            else if (int.TryParse(id.AsSpan(0, 2), out var number) && number >= 0)
                Take(number, id[2..], body);
        }
    }

    void Take(int number, string kind, ReadOnlyMemory<byte> body)
    {
        // A frame without bytes repeats the one before it.
        if (number == pictureStream && kind is "dc" or "db")
            frames.Add(body.IsEmpty && frames.Count > 0 ? frames[^1] : body);
        else if (number == soundStream && kind == "wb")
            soundPieces.Add(body);
    }

    void ReadStreamHeader(ReadOnlySpan<byte> header)
    {
        Require(header.Length >= 36, "a stream's header is too short");
        stream = Tag(header);
        var number = streams++;
        if (stream == "vids" && pictureStream < 0)
        {
            pictureStream = number;
            promisedFrames = ReadInt32LittleEndian(header[32..]);
            FramesPerSecond = (double)ReadUInt32LittleEndian(header[24..]) / ReadUInt32LittleEndian(header[20..]);
            Require(FramesPerSecond is >= 1 and <= MostFramesPerSecond, "its pace makes no sense");
        }
        else if (stream == "auds" && soundStream < 0)
            soundStream = number;
        else
            stream = "";
    }

    void ReadFormat(ReadOnlySpan<byte> format)
    {
        if (stream == "vids")
        {
            Require(format.Length >= 20 && Tag(format[16..]) == "MJPG", "its pictures are not Motion JPEG");
            Width = ReadInt32LittleEndian(format[4..]);
            Height = ReadInt32LittleEndian(format[8..]);
            Require(Width is > 0 and <= MostSide && Height is > 0 and <= MostSide, "its size makes no sense");
        }
        else if (stream == "auds")
        {
            Require(format.Length >= 16 && ReadInt16LittleEndian(format) == 1 && ReadInt16LittleEndian(format[14..]) == 16,
                "its sound is not 16-bit PCM");
            channels = ReadInt16LittleEndian(format[2..]);
            frequency = ReadInt32LittleEndian(format[4..]);
            Require(channels is 1 or 2 && frequency is >= 8000 and <= 192_000, "its sound's format makes no sense");
        }
    }

    SoundClip? ReadSound()
    {
        if (channels == 0 || soundPieces.Count == 0)
            return null;
        var samples = new float[soundPieces.Sum(piece => piece.Length / sizeof(short))];
        var next = 0;
        foreach (var piece in soundPieces)
            foreach (var sample in MemoryMarshal.Cast<byte, short>(piece.Span))
                samples[next++] = sample / 32768f;
        var sound = new SoundClip(Name, samples.Length / channels, channels, frequency);
        sound.Write(samples.AsSpan(0, sound.Frames * channels));
        return sound;
    }
}
