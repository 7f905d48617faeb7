using System.Diagnostics.CodeAnalysis;

namespace Nerith.OvraEx;

// Pictures, their sizes and their colours.
public static partial class Expand
{
    [return: NotNullIfNotNull(nameof(texture))]
    public static Sprite? ToSprite(this Texture? texture) => texture is null ? null : new Sprite(texture);

    public static void SetSprite(this Image? image, Sprite? sprite)
    {
        if (image.Alive() is { } target)
            target.Sprite = sprite;
    }

    public static void SetTexture(this Image? image, Texture? texture) => image.SetSprite(texture.ToSprite());

    public static void SetWidth(this Quadnode? quad, float width)
    {
        if (quad.Alive() is { } target)
            target.SizeDelta = target.SizeDelta with { X = width };
    }

    public static void SetHeight(this Quadnode? quad, float height)
    {
        if (quad.Alive() is { } target)
            target.SizeDelta = target.SizeDelta with { Y = height };
    }

    public static float GetWidth(this Quadnode? quad) => quad.Alive()?.SizeDelta.X ?? 0;

    public static float GetHeight(this Quadnode? quad) => quad.Alive()?.SizeDelta.Y ?? 0;

    /// <summary>Nothing calls this.</summary>
    public static void SetRect(this Quadnode? quad, Rect rect)
    {
        quad.SetHeight(rect.Height);
        quad.SetWidth(rect.Width);
    }

    /// <summary>A copy whose pixels the program can read.</summary>
    public static Texture? ToTexture2D(this Texture? texture) =>
        texture is null ? null : new Texture(texture.ToImage());

    public static void SetColor(this Graphic? graphic, float? r = null, float? g = null, float? b = null, float? a = null)
    {
        if (graphic.Alive() is not { } target)
            return;
        var old = target.Color;
        target.Color = new Color(Clamp(r, old.R), Clamp(g, old.G), Clamp(b, old.B), Clamp(a, old.A));

        static float Clamp(float? given, float old) => Math.Clamp(given ?? old, 0, 1);
    }
}
