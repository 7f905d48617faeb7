using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Keeps an element in proportion.</summary>
public class AspectFitter : Layout
{
    AspectMode mode;
    float ratio = 1;

    [Authored, DefaultValue(AspectMode.None)]
    public AspectMode Mode
    {
        get => mode;
        set => Change(ref mode, value);
    }

    /// <summary>Width through height.</summary>
    [Authored, DefaultValue(1f)]
    public float Ratio
    {
        get => ratio;
        set => Change(ref ratio, Math.Clamp(value, 0.001f, 1000));
    }

    internal override int Rank => 0;

    /// <summary>Both sides wait for the vertical pass: what they follow from may be a height.</summary>
    protected override void SetLayoutVertical()
    {
        switch (mode)
        {
            case AspectMode.WidthDecides:
                SetSize(1, Quad.Rect.Width / ratio);
                break;
            case AspectMode.HeightDecides:
                SetSize(0, Quad.Rect.Height * ratio);
                break;
            case AspectMode.Fit or AspectMode.Envelope:
                // Hanging on all sides of the parent, the element hears of its changes.
                (Quad.AnchorMin, Quad.AnchorMax, Quad.AnchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero);
                var room = Quad.Parent is Quadnode parent ? parent.Rect.Size : default;
                var isWider = room.X > room.Y * ratio;
                var size = isWider == (mode == AspectMode.Fit) ? new Vector2(room.Y * ratio, room.Y) : new Vector2(room.X, room.X / ratio);
                SetSize(0, size.X);
                SetSize(1, size.Y);
                break;
        }
    }
}

public enum AspectMode
{
    None,
    /// <summary>The height follows from the width.</summary>
    WidthDecides,
    HeightDecides,
    /// <summary>As large as possible within the parent.</summary>
    Fit,
    /// <summary>As small as possible while it covers the parent.</summary>
    Envelope
}
