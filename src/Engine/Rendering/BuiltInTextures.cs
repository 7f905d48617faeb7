using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Pictures that shaders use by default. They are painted when first asked for.</summary>
public static class BuiltInTextures
{
    static readonly Dictionary<string, Texture> made = [];
    static Display? display;

    /// <summary>The picture that is used where none is set.</summary>
    public static Texture White => Get("white", static () => Paint(1, static paint => paint.Color = SKColors.White));

    /// <summary>Soft, cloudy greys that tile without a seam.</summary>
    public static Texture Noise => Get("noise", static () =>
    {
        var texture = Paint(256, static paint =>
        {
            using var noise = SKShader.CreatePerlinNoiseFractalNoise(1 / 64f, 1 / 64f, 5, 7, new SKSizeI(256, 256));
            // Red becomes grey, stretched so that it reaches from dark to light.
            paint.Shader = noise;
            paint.ColorFilter = SKColorFilter.CreateColorMatrix([2.2f, 0, 0, 0, -0.6f, 2.2f, 0, 0, 0, -0.6f, 2.2f, 0, 0, 0, -0.6f, 0, 0, 0, 0, 1]);
        });
        return texture;
    });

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
