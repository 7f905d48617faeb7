using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Shows which part of a long content is visible, and scrolls it.</summary>
public class ScrollBar : Control, IDrag
{
    float value, size = 1;
    float grip;

    /// <summary>Raised on every change, whoever made it.</summary>
    [Authored] public AuthoredEvent<float> Changed { get; private set; } = new();

    /// <summary>The part that can be dragged. It moves in its parent.</summary>
    [Authored] public Quadnode Handle { get; set; } = null!;

    [Authored, DefaultValue(true)] public bool IsVertical { get; set; } = true;

    /// <summary>The position: 0 at the left or at the bottom, 1 at the right or at the top.</summary>
    [Authored, DefaultValue(0f)]
    public float Value
    {
        get => value;
        set
        {
            var next = Math.Clamp(value, 0, 1);
            if (next == this.value)
                return;
            this.value = next;
            Arrange();
            if (Node is { IsAwake: true })
                Changed.Invoke(next);
        }
    }

    /// <summary>The visible share of the content, which is also the length of the handle.</summary>
    [Authored, DefaultValue(1f)]
    public float Size
    {
        get => size;
        set
        {
            var next = Math.Clamp(value, 0.05f, 1);
            if (next == size)
                return;
            size = next;
            Arrange();
        }
    }

    int Axis => IsVertical ? 1 : 0;

    public override void OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!TakesInput || ShareAt(pointer) is not { } share)
            return;
        var start = value * (1 - size);
        // If the player presses beside the handle, its middle moves to the pointer.
        grip = share >= start && share < start + size ? share - start : size / 2;
        Follow(pointer);
    }

    void IDrag.OnDrag(Pointer pointer) => Follow(pointer);

    /// <summary>Keys do not stop here, because they scroll the list itself.</summary>
    private protected override bool HasUse => false;

    private protected override void Switch(bool on)
    {
        base.Switch(on);
        if (on)
            Arrange();
    }

    void Follow(Pointer pointer)
    {
        if (TakesInput && size < 1 && ShareAt(pointer) is { } share)
            Value = (share - grip) / (1 - size);
    }

    /// <summary>The place of the pointer along the bar, from 0 to 1; null if the bar has no length.</summary>
    float? ShareAt(Pointer pointer)
    {
        if (Handle.Parent is not Quadnode track || track.FromScreen(pointer.Position) is not { } point
            || track.Rect.Size[Axis] <= 0)
            return null;
        var start = IsVertical ? track.Rect.Y : track.Rect.X;
        return (point[Axis] - start) / track.Rect.Size[Axis];
    }

    void Arrange()
    {
        if (Node is { IsAwake: true })
            Handle.Alive()?.Span(Axis, value * (1 - size), value * (1 - size) + size);
    }
}
