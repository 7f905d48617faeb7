using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Shows a value in a range and lets the player choose it.</summary>
public class Slider : Control, IDrag
{
    float least, most = 1, value;
    bool isWhole;
    SliderDirection direction;
    Vector2? grip;

    /// <summary>Raised on every change, whoever made it.</summary>
    [Authored] public AuthoredEvent<float> Changed { get; private set; } = new();

    /// <summary>The part that reaches from the least value to the present one.</summary>
    [Authored] public Quadnode? Fill { get; set; }

    /// <summary>The part that stands at the value and can be dragged. It moves in its parent.</summary>
    [Authored] public Quadnode? Handle { get; set; }

    [Authored, DefaultValue(0f)]
    public float Least
    {
        get => least;
        set
        {
            least = value;
            Value = this.value;
        }
    }

    [Authored, DefaultValue(1f)]
    public float Most
    {
        get => most;
        set
        {
            most = value;
            Value = this.value;
        }
    }

    [Authored, DefaultValue(false)]
    public bool IsWhole
    {
        get => isWhole;
        set
        {
            isWhole = value;
            Value = this.value;
        }
    }

    [Authored, DefaultValue(SliderDirection.Right)]
    public SliderDirection Direction
    {
        get => direction;
        set
        {
            direction = value;
            Arrange();
        }
    }

    /// <summary>The present value, always within the range.</summary>
    [Authored, DefaultValue(0f)]
    public virtual float Value
    {
        get => value;
        set
        {
            var next = Math.Clamp(isWhole ? MathF.Round(value) : value, MathF.Min(least, most), MathF.Max(least, most));
            var isNew = next != this.value;
            this.value = next;
            Arrange();
            if (isNew && Node is { IsAwake: true })
                Changed.Invoke(next);
        }
    }

    /// <summary>The place of the value in the range, from 0 to 1.</summary>
    public float Share
    {
        get => most == least ? 0 : (value - least) / (most - least);
        set => Value = least + (most - least) * value;
    }

    int Axis => direction < SliderDirection.Up ? 0 : 1;

    bool IsReversed => direction is SliderDirection.Left or SliderDirection.Down;

    public override void OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!TakesInput)
            return;
        // A handle that is taken at its edge must not jump.
        grip = Handle.Alive() is { } handle && handle.FromScreen(pointer.Position) is { } point
            && handle.Rect.Contains(point)
            ? point - handle.Rect.Center
            : Vector2.Zero;
        Follow(pointer);
    }

    public override void OnPointerUp(Pointer pointer)
    {
        base.OnPointerUp(pointer);
        grip = null;
    }

    /// <summary>A drag across the slider is left to the list in which it stands.</summary>
    bool IDrag.Wants(Pointer pointer) => MathF.Abs(pointer.Delta[Axis]) >= MathF.Abs(pointer.Delta[1 - Axis]);

    void IDrag.OnDrag(Pointer pointer) => Follow(pointer);

    protected internal override bool OnMove(Vector2 direction)
    {
        if (direction[Axis] == 0)
            return false;
        var step = isWhole ? MathF.Max(1, MathF.Round((most - least) / 10)) : (most - least) / 10;
        Value += step * direction[Axis] * (IsReversed ? -1 : 1);
        return true;
    }

    private protected override void Switch(bool on)
    {
        base.Switch(on);
        if (on)
            Arrange();
        else
            grip = null;
    }

    void Follow(Pointer pointer)
    {
        var track = (Handle.Alive() ?? Fill.Alive())?.Parent as Quadnode ?? Quad;
        if (grip is not { } held || track.FromScreen(pointer.Position) is not { } point || track.Rect.Size[Axis] <= 0)
            return;
        var start = Axis == 0 ? track.Rect.X : track.Rect.Y;
        var share = Math.Clamp((point[Axis] - held[Axis] - start) / track.Rect.Size[Axis], 0, 1);
        Share = IsReversed ? 1 - share : share;
    }

    void Arrange()
    {
        if (Node is not { IsAwake: true })
            return;
        var position = IsReversed ? 1 - Share : Share;
        if (IsReversed)
            Fill.Alive()?.Span(Axis, position, 1);
        else
            Fill.Alive()?.Span(Axis, 0, position);
        Handle.Alive()?.Span(Axis, position, position);
    }
}

/// <summary>The direction in which the value grows.</summary>
public enum SliderDirection { Right, Left, Up, Down }
