using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A movie in memory: an AVI file, which may have sound, or a WebP file without. Files may come from outside, so
/// everything in them is checked: one that is cut off, too large or of another kind is an
/// <see cref="InvalidDataException"/>.
/// </summary>
public abstract class MovieClip(string name)
{
    private protected const int MostSide = 4096, MostFramesPerSecond = 240;

    public string Name => name;

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    public abstract int Frames { get; }

    public double FramesPerSecond { get; private protected set; }

    /// <summary>The length in seconds.</summary>
    public double Length => Frames / FramesPerSecond;

    public SoundClip? Sound { get; private protected set; }

    public static MovieClip Open(byte[] file, string name) =>
        WebpMovie.IsWebp(file) ? new WebpMovie(file, name) : new AviMovie(file, name);

    /// <summary>Decodes one frame. It may be called on any thread.</summary>
    internal SKImage Decode(int frame)
    {
        using var pixels = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Require(Decode(frame, pixels) == SKCodecResult.Success, $"frame {frame} is damaged");
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    private protected abstract SKCodecResult Decode(int frame, SKBitmap pixels);

    private protected void Require(bool holds, string fault)
    {
        if (!holds)
            throw new InvalidDataException($"The movie \"{name}\" cannot be read: {fault}.");
    }
}
