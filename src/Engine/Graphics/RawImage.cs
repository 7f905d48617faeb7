using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Shows a texture, or a part of it. It follows a texture that somebody keeps drawing into.</summary>
public class RawImage : Graphic
{
    Texture? texture;
    Rect area = new(0, 0, 1, 1);

    [Authored]
    public Texture? Texture
    {
        get => texture;
        set
        {
            if (texture == value)
                return;
            if (IsActive)
                Follow(texture, value);
            texture = value;
            MarkChanged();
        }
    }

    /// <summary>
    /// The part that is shown, as shares of the texture from its lower left corner. Beyond 1 it repeats.
    /// </summary>
    [Authored]
    public Rect TextureArea
    {
        get => area;
        set => Change(ref area, value);
    }

    /// <summary>Whether every other repetition is mirrored, so that a picture that is not a tile shows no seam.</summary>
    [Authored]
    public bool IsMirrored
    {
        get;
        set => Change(ref field, value);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Follow(null, texture);
        texture?.DecodeAhead();
    }

    protected override void OnDisable()
    {
        Follow(texture, null);
        base.OnDisable();
    }

    protected internal override void Draw(SKCanvas canvas, SKRect bounds)
    {
        if (texture is null)
            return;
        using var paint = Brushes.Tint(Color);
        var pixels = SKRect.Create(area.X * texture.Width, (1 - area.Top) * texture.Height,
            area.Width * texture.Width, area.Height * texture.Height);
        if (area is { X: >= 0, Y: >= 0, Right: <= 1, Top: <= 1 })
        {
            canvas.DrawImage(texture.Image, pixels, bounds, Brushes.Smooth, paint);
            return;
        }
        var toArea = SKMatrix.CreateScaleTranslation(bounds.Width / pixels.Width, bounds.Height / pixels.Height,
            bounds.Left - pixels.Left * bounds.Width / pixels.Width, bounds.Top - pixels.Top * bounds.Height / pixels.Height);
        var tiling = IsMirrored ? SKShaderTileMode.Mirror : SKShaderTileMode.Repeat;
        paint.Shader = SKShader.CreateImage(texture.Image, tiling, tiling, Brushes.Smooth, toArea);
        canvas.DrawRect(bounds, paint);
    }

    void Follow(Texture? former, Texture? next)
    {
        if (former is not null)
            former.Changed -= MarkChanged;
        if (next is not null)
            next.Changed += MarkChanged;
    }
}
