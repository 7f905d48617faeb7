using System.Buffers.Binary;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// An animated picture. Frames that hold only the changes take longer to decode, because those before them are decoded
/// as well.
/// </summary>
sealed class WebpMovie : MovieClip
{
    readonly byte[] file;

    public WebpMovie(byte[] file, string name) : base(name)
    {
        this.file = file;
        // The decoder would accept a file that is cut off, and play what is there.
        Require(BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(4)) <= file.Length - 8L, "it is cut off");
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        Require(codec is not null, "it has no pictures");
        Width = codec!.Info.Width;
        Height = codec.Info.Height;
        Require(Width <= MostSide && Height <= MostSide, "its size makes no sense");
        var frames = codec.FrameInfo;
        Require(frames.Length > 0, "it does not move");
        Frames = frames.Length;
        FramesPerSecond = 1000.0 * Frames / frames.Sum(static frame => (long)frame.Duration);
        Require(FramesPerSecond is > 0 and <= MostFramesPerSecond, "its pace makes no sense");
    }

    public override int Frames { get; }

    public static bool IsWebp(ReadOnlySpan<byte> file) =>
        file.Length >= 12 && file[..4].SequenceEqual("RIFF"u8) && file[8..12].SequenceEqual("WEBP"u8);

    private protected override unsafe SKCodecResult Decode(int frame, SKBitmap pixels)
    {
        fixed (byte* bytes = file)
        {
            using var data = SKData.Create((nint)bytes, file.Length);
            using var codec = SKCodec.Create(data);
            return codec.GetPixels(pixels.Info.WithAlphaType(SKAlphaType.Premul), pixels.GetPixels(),
                new SKCodecOptions(frame));
        }
    }
}
