using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Sprites by name. The entries of an authored atlas are pieces of pictures, or drawings of the theme: a style, an
/// icon, or an icon on a style.
/// </summary>
[AuthoredAsset]
public sealed class SpriteAtlas
{
    readonly Dictionary<string, Sprite?> made = [];

    [Authored] public List<AtlasEntry> Sprites { get; set; } = [];

    /// <summary>The sprite with this name, or null. Each is made when it is first asked for.</summary>
    public Sprite? this[string name]
    {
        get
        {
            if (!made.TryGetValue(name, out var sprite))
            {
                sprite = Make(name);
                made[name] = sprite;
            }
            return sprite;
        }
    }

    public void Add(Sprite sprite) => made[sprite.Name] = sprite;

    Sprite? Make(string name) => Sprites.Find(entry => entry.Name == name)?.Make();
}

/// <summary>An entry of an atlas, from which a sprite is made.</summary>
[AuthoredRecord]
public sealed class AtlasEntry
{
    // Drawn sprites stay sharp in windows of twice the reference size.
    const float Density = 2;

    [Authored] public string Name { get; set; } = "";

    /// <summary>The picture of which the sprite is a piece; null has the theme draw it.</summary>
    [Authored] public Texture? Texture { get; set; }

    /// <summary>The sprite's place in the picture, in pixels from the lower left corner; empty takes all of it.</summary>
    [Authored] public Rect Area { get; set; }

    [Authored] public Vector2 Pivot { get; set; }

    /// <summary>The edges that keep their size when the sprite is stretched.</summary>
    [Authored] public Insets Border { get; set; }

    [Authored] public string Style { get; set; } = "";

    [Authored] public ShapeState State { get; set; }

    [Authored] public Color? Tint { get; set; }

    [Authored] public string Sign { get; set; } = "";

    /// <summary>The icon's colour; null takes that of the style.</summary>
    [Authored] public Color? Color { get; set; }

    [Authored] public Vector2 Size { get; set; } = new(48, 48);

    /// <summary>Room inside the size for what a style draws around itself, such as a shadow.</summary>
    [Authored] public float Margin { get; set; }

    internal Sprite Make()
    {
        if (Texture is not { } texture)
            return Draw();
        var area = Area == default ? new Rect(0, 0, texture.Width, texture.Height) : Area;
        return new Sprite(texture, area, Pivot, Border, Name);
    }

    Sprite Draw()
    {
        var info = new SKImageInfo((int)MathF.Ceiling(Size.X * Density), (int)MathF.Ceiling(Size.Y * Density));
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        canvas.Scale(Density);
        var area = SKRect.Create(Margin, Margin, Size.X - Margin * 2, Size.Y - Margin * 2);
        var look = Style.Length > 0 ? Theme.Current.Look(Style, State).WithTint(Tint) : null;
        if (look is not null)
            LookPainter.Draw(canvas, area, look, Theme.Current);
        if (Sign.Length > 0)
        {
            // On a style, the icon leaves a third of the height free.
            var rest = look is null ? 0 : area.Height / 6;
            Theme.Current.Icon(Sign).Draw(canvas, SKRect.Inflate(area, -rest, -rest),
                Color ?? look?.Ink ?? Theme.Current.Color("text"), look?.Contour);
        }
        var picture = new Texture(surface.Snapshot()) { Name = Name };
        var border = new Insets(Border.Left * Density, Border.Top * Density, Border.Right * Density,
            Border.Bottom * Density);
        return new Sprite(picture, new Rect(0, 0, info.Width, info.Height), Pivot, border, Name, Density);
    }
}
