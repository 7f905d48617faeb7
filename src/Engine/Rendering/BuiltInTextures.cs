using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Pictures that shaders use by default. They are painted when first asked for.</summary>
public static class BuiltInTextures
{
    static readonly Dictionary<string, Texture> made = [];
    static Display? display;

    /// <summary>The picture that is used where none is set.</summary>
    public static Texture White => Get("white", static () => Paint(1, static paint => paint.Color = SKColors.White));

    /// <summary>Soft, cloudy greys in red, and the marks of grass and leaves in the other colours; it tiles without a seam.</summary>
    public static Texture Noise => Get("noise", static () => new Texture(BrushMarks.Paint()));

    public static Texture Clouds => Get("clouds", CloudBank.Picture);

    static Texture Get(string name, Func<Texture> make)
    {
        if (display != Display.Current)
            made.Clear();
        display = Display.Current;
        return made.TryGetValue(name, out var texture) ? texture : made[name] = make();
    }

    static Texture Paint(int size, Action<SKPaint> prepare)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint();
        prepare(paint);
        surface.Canvas.DrawPaint(paint);
        return new Texture(surface.Snapshot());
    }
}
