using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Says how much room an element takes in its layout, in place of what its content asks for.</summary>
[OnQuad]
public class LayoutElement : Component, ILayoutElement
{
    float? leastWidth, leastHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight;
    bool isIgnored;

    [Authored]
    public float? LeastWidth
    {
        get => leastWidth;
        set => Change(ref leastWidth, value);
    }

    [Authored]
    public float? LeastHeight
    {
        get => leastHeight;
        set => Change(ref leastHeight, value);
    }

    [Authored]
    public float? PreferredWidth
    {
        get => preferredWidth;
        set => Change(ref preferredWidth, value);
    }

    [Authored]
    public float? PreferredHeight
    {
        get => preferredHeight;
        set => Change(ref preferredHeight, value);
    }

    /// <summary>The element's share of the room that is left over, relative to the shares of the others.</summary>
    [Authored]
    public float? FlexibleWidth
    {
        get => flexibleWidth;
        set => Change(ref flexibleWidth, value);
    }

    [Authored]
    public float? FlexibleHeight
    {
        get => flexibleHeight;
        set => Change(ref flexibleHeight, value);
    }

    /// <summary>Whether the layout ignores the element, as if it were not there.</summary>
    [Authored, DefaultValue(false)]
    public bool IsIgnored
    {
        get => isIgnored;
        set => Change(ref isIgnored, value);
    }

    public DesiredSize? DesiredSizeFor(int axis) => Over(null, axis);

    /// <summary>The desired size of the content, overridden by the values that are set here.</summary>
    internal DesiredSize? Over(DesiredSize? content, int axis)
    {
        var (least, preferred, flexible) = axis == 0
            ? (leastWidth, preferredWidth, flexibleWidth)
            : (leastHeight, preferredHeight, flexibleHeight);
        if (least is null && preferred is null && flexible is null)
            return content;
        var desired = content ?? default;
        desired = new DesiredSize(least ?? desired.Least, preferred ?? desired.Preferred, flexible ?? desired.Flexible);
        return desired with { Preferred = MathF.Max(desired.Least, desired.Preferred) };
    }

    private protected override void Switch(bool on) => MarkChanged();

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsActive)
            MarkChanged();
    }

    void MarkChanged() => ((Quadnode)Transform).InvalidateLayout();
}
