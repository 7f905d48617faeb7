namespace Nerith.Scenario;

/// <summary>Scrolls a line endlessly if it is wider than its node. The node needs a mask.</summary>
public sealed class TextScroll : Component, IUpdate
{
    [Authored] readonly Text text = null!;

    Text? repeat;
    float offset;

    /// <summary>Gap between the end of the line and its repetition, in canvas units.</summary>
    [Authored] public float Space { get; set; } = 60;

    /// <summary>Speed in canvas units per second.</summary>
    [Authored] public float Speed { get; set; } = 40;

    public void Update()
    {
        var width = text.DesiredSizeFor(0)?.Preferred ?? 0;
        var isScrolling = width > ((Quadnode)Transform).Rect.Width;
        repeat ??= text.Node.Instantiate(Node).Get<Text>()!;
        repeat.Node.ActiveSelf = isScrolling;
        repeat.Value = text.Value;
        offset = isScrolling ? (offset + Time.Delta * Speed) % (width + Space) : 0;
        Put(text, -offset, width);
        Put(repeat, MathF.CopySign(width + Space, Speed) - offset, width);
    }

    protected override void OnCreate() => text.Wraps = false;

    static void Put(Text line, float x, float width)
    {
        var quad = (Quadnode)line.Transform;
        quad.AnchorMin = quad.AnchorMin with { X = 0 };
        quad.AnchorMax = quad.AnchorMax with { X = 0 };
        quad.Pivot = quad.Pivot with { X = 0 };
        quad.SizeDelta = quad.SizeDelta with { X = MathF.Ceiling(width) };
        quad.AnchoredPosition = quad.AnchoredPosition with { X = x };
    }
}
