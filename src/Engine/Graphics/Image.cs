using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Shows a sprite; without one, a plain rectangle in its colour.</summary>
public class Image : Graphic, ILayoutElement
{
    static readonly GraphicMesh mesh = new();
    Sprite? sprite;
    ImageType type;
    FillFrom fillFrom;
    float fill = 1;
    bool keepsAspect;

    [Authored]
    public Sprite? Sprite
    {
        get => sprite;
        set => Change(ref sprite, value);
    }

    [Authored, DefaultValue(ImageType.Simple)]
    public ImageType Type
    {
        get => type;
        set => Change(ref type, value);
    }

    [Authored, DefaultValue(FillFrom.Left)]
    public FillFrom FillFrom
    {
        get => fillFrom;
        set => Change(ref fillFrom, value);
    }

    /// <summary>The share of the sprite that a filled image shows.</summary>
    [Authored, DefaultValue(1f)]
    public float Fill
    {
        get => fill;
        set => Change(ref fill, Math.Clamp(value, 0, 1));
    }

    /// <summary>Whether the sprite stays in proportion and is centred, leaving room on two sides.</summary>
    [Authored, DefaultValue(false)]
    public bool KeepsAspect
    {
        get => keepsAspect;
        set => Change(ref keepsAspect, value);
    }

    /// <summary>Gives the element the size of its sprite.</summary>
    public void SetNativeSize()
    {
        if (sprite is not null)
        {
            Quad.Width = sprite.Size.X;
            Quad.Height = sprite.Size.Y;
        }
    }

    public virtual DesiredSize? DesiredSizeFor(int axis) =>
        sprite is null || type == ImageType.Sliced ? null : new DesiredSize(0, sprite.Size[axis]);

    protected override void OnEnable()
    {
        base.OnEnable();
        sprite?.Texture.DecodeAhead();
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        var bounds = FittedArea();
        var change = Node.Get<IMeshChange>();
        if (change is null && type == ImageType.Simple)
        {
            DrawPlain(canvas, bounds.ToSkia());
            return;
        }
        mesh.Clear();
        if (type == ImageType.Sliced && sprite is { HasBorder: true })
            AddSlices(bounds, sprite);
        else if (type == ImageType.Filled && fillFrom >= FillFrom.Clockwise)
            AddSector(bounds);
        else
            AddPart(bounds);
        change?.ChangeMesh(mesh);
        mesh.Draw(canvas, sprite?.Texture);
    }

    void DrawPlain(SKCanvas canvas, SKRect area)
    {
        using var paint = sprite is null
            ? new SKPaint { IsAntialias = true, ColorF = Color.ToSkiaF() }
            : Brushes.Tint(Color);
        if (sprite is null)
        {
            canvas.DrawRect(area, paint);
            return;
        }
        var pixels = sprite.Area;
        var height = sprite.Texture.Height;
        canvas.DrawImage(sprite.Texture.Image, new SKRect(pixels.X, height - pixels.Top, pixels.Right, height - pixels.Y),
            area, Brushes.Smooth, paint);
    }

    Rect FittedArea()
    {
        var rect = Quad.Rect;
        if (!keepsAspect || sprite is null || rect.Width <= 0 || rect.Height <= 0)
            return rect;
        var scale = MathF.Min(rect.Width / sprite.Area.Width, rect.Height / sprite.Area.Height);
        var size = sprite.Area.Size * scale;
        return new Rect(rect.Center.X - size.X / 2, rect.Center.Y - size.Y / 2, size.X, size.Y);
    }

    void AddPart(Rect area)
    {
        var texture = sprite?.TextureArea ?? default;
        if (type == ImageType.Filled)
        {
            area = Part(area);
            texture = Part(texture);
        }
        if (area.Width > 0 && area.Height > 0)
            mesh.AddQuad(area, texture, Color);
    }

    Rect Part(Rect whole) => fillFrom switch
    {
        FillFrom.Left => whole with { Width = whole.Width * fill },
        FillFrom.Right => whole with { X = whole.Right - whole.Width * fill, Width = whole.Width * fill },
        FillFrom.Bottom => whole with { Height = whole.Height * fill },
        _ => whole with { Y = whole.Top - whole.Height * fill, Height = whole.Height * fill }
    };

    /// <summary>Nine rectangles, column by column from the left, each from the bottom.</summary>
    void AddSlices(Rect area, Sprite sprite)
    {
        var border = sprite.Border;
        var unit = 1 / sprite.Density;
        // An element that is smaller than both borders together squeezes them.
        var x = unit * MathF.Min(1, area.Width / MathF.Max(border[0] * unit, 1e-3f));
        var y = unit * MathF.Min(1, area.Height / MathF.Max(border[1] * unit, 1e-3f));
        var texture = sprite.TextureArea;
        float u = 1f / sprite.Texture.Width, v = 1f / sprite.Texture.Height;
        ReadOnlySpan<float> columns = [area.X, area.X + border.Left * x, area.Right - border.Right * x, area.Right];
        ReadOnlySpan<float> rows = [area.Y, area.Y + border.Bottom * y, area.Top - border.Top * y, area.Top];
        ReadOnlySpan<float> us = [texture.X, texture.X + border.Left * u, texture.Right - border.Right * u, texture.Right];
        ReadOnlySpan<float> vs = [texture.Y, texture.Y + border.Bottom * v, texture.Top - border.Top * v, texture.Top];
        for (var i = 0; i < 3; i++)
            for (var j = 0; j < 3; j++)
                mesh.AddQuad(Between(columns[i], rows[j], columns[i + 1], rows[j + 1]),
                    Between(us[i], vs[j], us[i + 1], vs[j + 1]), Color);

        static Rect Between(float left, float bottom, float right, float top) =>
            new(left, bottom, right - left, top - bottom);
    }

    /// <summary>A fan around the centre whose edge meets the corners of the rectangle.</summary>
    void AddSector(Rect area)
    {
        if (fill <= 0)
            return;
        var texture = sprite?.TextureArea ?? default;
        var direction = fillFrom == FillFrom.Clockwise ? 1 : -1;
        AddShare(new(0.5f, 0.5f));
        AddShare(AtTurn(0));
        // Corners lie at an eighth of a turn and every quarter after it.
        for (var turn = 0.125f; turn < fill; turn += 0.25f)
            AddShare(AtTurn(turn));
        AddShare(AtTurn(fill));
        for (var i = 2; i < mesh.Vertices.Count; i++)
            mesh.AddTriangle(0, i - 1, i);

        void AddShare(Vector2 share) => mesh.Add(new Vertex(area.At(share), Color, texture.At(share)));

        Vector2 AtTurn(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
            return new Vector2(0.5f + direction * sin * reach, 0.5f + cos * reach);
        }
    }
}

/// <summary>How an image fills its element.</summary>
public enum ImageType
{
    /// <summary>Stretched to the element.</summary>
    Simple,
    /// <summary>Stretched in the middle only; the sprite's border keeps its size.</summary>
    Sliced,
    /// <summary>Stretched to the element, of which only a part is shown.</summary>
    Filled
}

/// <summary>From where the shown part of a filled image grows.</summary>
public enum FillFrom
{
    Left, Right, Bottom, Top,
    /// <summary>Around the centre, clockwise from the top.</summary>
    Clockwise,
    Counterclockwise
}
