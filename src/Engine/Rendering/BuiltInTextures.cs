using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Pictures that stand in where none is given.</summary>
static class BuiltInTextures
{
    static (Display?, Texture?) white;

    public static Texture White
    {
        get
        {
            if (white.Item1 != Display.Current)
                white = (Display.Current, Paint(SKColors.White));
            return white.Item2!;
        }
    }

    static Texture Paint(SKColor color)
    {
        using var bitmap = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        bitmap.SetPixel(0, 0, color);
        return new Texture(SKImage.FromBitmap(bitmap));
    }
}
