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

    static readonly PerGame<Mesh> pane = new(static () => new("writing",
        [new(new(-0.5f, -0.125f, 0), -Vector3.UnitZ, default), new(new(0.5f, -0.125f, 0), -Vector3.UnitZ, default),
            new(new(0.5f, 0.125f, 0), -Vector3.UnitZ, default), new(new(-0.5f, 0.125f, 0), -Vector3.UnitZ, default)],
        [new(new(0, 1), uint.MaxValue), new(new(1, 1), uint.MaxValue), new(new(1, 0), uint.MaxValue), new(default, uint.MaxValue)],
        [0, 1, 2, 0, 2, 3]));

    Texture? picture;

    /// <summary>Replaces the words, which stand in one line, in ink unless a color is given. Many are written smaller.</summary>
    public void Write(string words, Color? color = null)
    {
        picture?.Dispose();
        picture = new Texture(Draw(words, color ?? Ink));
        var surface = Node.GetOrAdd<MeshRenderer>();
        surface.Mesh = pane.Value;
        surface.Materials = [Surface(picture)];
        surface.Shadows = ShadowCasting.Off;
    }

    protected override void OnDestroy() => picture?.Dispose();

    static Material Surface(Texture picture)
    {
        var material = new Material("Toon") { Blend = Blend.Alpha, MainTexture = picture };
        foreach (var keyword in new[] { "UNLIT", "TEXTURED", "MIXED" })
            material.SetKeyword(keyword, true);
        material.Set("_Outline", 0f);
        return material;
    }

    static SKImage Draw(string words, Color color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var layout = TextLayout.Make(new ShapedText(TaggedText.Plain(words), hand), hand.Size, new Vector2(Width, Height),
            wraps: false, Overflow.Shrink, leastSize: 20);
        new TextPainter(layout, new SKRect(0, 0, Width, Height), Alignment.MiddleCenter).Draw(surface.Canvas, new Brush(color));
        return surface.Snapshot();
    }
}
