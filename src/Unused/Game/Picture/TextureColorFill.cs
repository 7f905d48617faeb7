/*
 * Replaces the sprite of an Image with a copy whose visible pixels all have one colour.
 * ChangeColorFill keeps the original sprite, and ClearFill puts it back and frees the copy's
 * texture, also on destruction.
 */
using SkiaSharp;

namespace Nerith.General;

/// <summary>Shows an image as its silhouette.</summary>
public sealed class TextureColorFill : Component
{
    [Authored] readonly bool playOnAwake = true;
    [Authored] Image? graphic;
    [Authored] Color color = new(0.5f, 0.5f, 0.5f);
    Sprite? originSprite, fillSprite;

    Image? Graphic => graphic ??= Node.Get<Image>();

    public void ChangeColorFill() => ChangeColorFill(color);

    public void ChangeColorFill(Color fill)
    {
        color = fill;
        // Must come before the sprite is read: otherwise a second fill would take the first
        // silhouette for the original. If a check below fails, the image is left unfilled.
        ClearFill();
        if (Graphic?.Sprite is not { } sprite)
            Log.Error($"対象[{(Graphic?.Node ?? Node).Name}]のOvraEngine.UI.Graphicがテクスチャー2Dではありません。");
        else if (Filled(sprite.Texture) is not { } texture)
            Log.Error($"対象[{Graphic.Node.Name}]のテクスチャーは書き換え可能ではありません。");
        else
            (originSprite, Graphic.Sprite) = (sprite, fillSprite = sprite with { Texture = texture });
    }

    public void ClearFill()
    {
        // An image that has been given another picture since keeps that one.
        if (fillSprite is not null && Graphic.Alive() is { } image && image.Sprite == fillSprite)
            image.Sprite = originSprite;
        // Freed only after the image has let go of the sprite that uses it.
        fillSprite?.Texture.Dispose();
        originSprite = fillSprite = null;
    }

    protected override void OnCreate()
    {
        if (playOnAwake)
            ChangeColorFill();
    }

    protected override void OnDestroy() => ClearFill();

    Texture? Filled(Texture origin)
    {
        using var bitmap = new SKBitmap(origin.Width, origin.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        if (!origin.Image.ReadPixels(bitmap.Info, bitmap.GetPixels()))
            return null;
        var fill = (SKColor)new SKColorF(color.R, color.G, color.B, color.A);
        // Fully clear pixels stay as they are. All others take the fill with its alpha, so a faint
        // edge of alpha 1 becomes as opaque as the middle.
        bitmap.Pixels = Array.ConvertAll(bitmap.Pixels, pixel => pixel.Alpha == 0 ? pixel : fill);
        return new Texture(SKImage.FromBitmap(bitmap));
    }
}
