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

    /// <summary>The width divided by the height.</summary>
    [Authored, DefaultValue(1f)]
    public float Ratio
    {
        get => ratio;
        set => Change(ref ratio, Math.Clamp(value, 0.001f, 1000));
    }

    internal override int Rank => 0;

    /// <summary>Sets both sides in the vertical pass, because they may follow from a height.</summary>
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
                // Anchored to all sides of its parent, the element is laid out again when that changes size.
                Quad.AnchorMin = Vector2.Zero;
                Quad.AnchorMax = Vector2.One;
                Quad.AnchoredPosition = Vector2.Zero;
                var room = Quad.Parent is Quadnode parent ? parent.Rect.Size : default;
                var isWider = room.X > room.Y * ratio;
                var size = isWider == (mode == AspectMode.Fit)
                    ? new Vector2(room.Y * ratio, room.Y)
                    : new Vector2(room.X, room.X / ratio);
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
