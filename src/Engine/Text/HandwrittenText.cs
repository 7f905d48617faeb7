using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Words that somebody has written by hand on a thing of the stage. They fill a pane, a metre wide and a quarter of that
/// high before its node's scale, whose front is that of the node.
/// </summary>
public sealed class HandwrittenText : Component
{
    const int Width = 1024, Height = 256;

    static readonly TypeStyle hand = new("hand", Weight: 400, Size: 210, Line: 1.2f);
    public static readonly Color Ink = new(0.13f, 0.15f, 0.34f);

    /// <summary>In how many steps words appear while they are written.</summary>
    const int Steps = 96;

    /// <summary>The pane from its left edge as far as each step.</summary>
    static readonly PerGame<Mesh[]> panes = new(static () =>
        [.. Enumerable.Range(0, Steps + 1).Select(static step => Pane((float)step / Steps))]);

    Texture? picture;

    /// <summary>The share of the pane's width that the words take.</summary>
    float width;

    /// <summary>The number of letters, by which one knows how long it takes to write them.</summary>
    public int Length { get; private set; }

    /// <summary>How much of the words is there already, from 0 to 1.</summary>
    public float Share
    {
        set => Node.Get<MeshRenderer>()!.Mesh = panes.Value[value >= 1 ? Steps : (int)((0.5f + width * (value - 0.5f)) * Steps)];
    }

    /// <summary>Where a pen is that has written this share of the words.</summary>
    public Vector3 PenAt(float share) => Transform.ToWorld(new(width * (share - 0.5f), -0.04f, 0));

    /// <summary>Replaces the words, which stand in one line, in ink unless a color is given. Many are written smaller.</summary>
    public void Write(string words, Color? color = null)
    {
        picture?.Dispose();
        picture = new Texture(Draw(words, color ?? Ink));
        Length = words.Length;
        var surface = Node.GetOrAdd<MeshRenderer>();
        surface.Mesh = panes.Value[Steps];
        surface.Materials = [Surface(picture)];
        surface.Shadows = ShadowCasting.Off;
    }

    protected override void OnDestroy() => picture?.Dispose();

    static Mesh Pane(float share)
    {
        var right = share - 0.5f;
        return new("writing",
            [new(new(-0.5f, -0.125f, 0), -Vector3.UnitZ, default), new(new(right, -0.125f, 0), -Vector3.UnitZ, default),
                new(new(right, 0.125f, 0), -Vector3.UnitZ, default), new(new(-0.5f, 0.125f, 0), -Vector3.UnitZ, default)],
            [new(new(0, 1), uint.MaxValue), new(new(share, 1), uint.MaxValue),
                new(new(share, 0), uint.MaxValue), new(default, uint.MaxValue)],
            [0, 1, 2, 0, 2, 3]);
    }

    static Material Surface(Texture picture)
    {
        var material = new Material("Toon") { Blend = Blend.Alpha, MainTexture = picture };
        foreach (var keyword in new[] { "UNLIT", "TEXTURED", "MIXED" })
            material.SetKeyword(keyword, true);
        material.Set("_Outline", 0f);
        return material;
    }

    SKImage Draw(string words, Color color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var layout = TextLayout.Make(new ShapedText(TaggedText.Plain(words), hand), hand.Size, new Vector2(Width, Height),
            wraps: false, Overflow.Shrink, leastSize: 20);
        width = MathF.Min(1, layout.Width / Width);
        new TextPainter(layout, new SKRect(0, 0, Width, Height), Alignment.MiddleCenter).Draw(surface.Canvas, new Brush(color));
        return surface.Snapshot();
    }
}
