using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Places children one after the other. They keep their sizes unless the layout controls them: then each gets what it
/// asks for, and less where there is too little room.
/// </summary>
public abstract class LineLayout(int along) : LayoutGroup
{
    float spacing;
    bool controlsWidth, controlsHeight, expandsWidth, expandsHeight, scalesWidth, scalesHeight;

    [Authored, DefaultValue(0f)]
    public float Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>Whether the layout sets the widths of its children; one that asks for nothing keeps its own.</summary>
    [Authored, DefaultValue(false)]
    public bool ControlsWidth
    {
        get => controlsWidth;
        set => Change(ref controlsWidth, value);
    }

    [Authored, DefaultValue(false)]
    public bool ControlsHeight
    {
        get => controlsHeight;
        set => Change(ref controlsHeight, value);
    }

    /// <summary>Whether children share the room that is left over, also those that do not ask for it.</summary>
    [Authored, DefaultValue(false)]
    public bool ExpandsWidth
    {
        get => expandsWidth;
        set => Change(ref expandsWidth, value);
    }

    [Authored, DefaultValue(false)]
    public bool ExpandsHeight
    {
        get => expandsHeight;
        set => Change(ref expandsHeight, value);
    }

    /// <summary>Whether a child that is drawn larger or smaller by its scale also takes more or less room.</summary>
    [Authored, DefaultValue(false)]
    public bool ScalesWidth
    {
        get => scalesWidth;
        set => Change(ref scalesWidth, value);
    }

    [Authored, DefaultValue(false)]
    public bool ScalesHeight
    {
        get => scalesHeight;
        set => Change(ref scalesHeight, value);
    }

    protected override DesiredSize? Measure(int axis)
    {
        var sum = default(DesiredSize);
        foreach (var item in Items)
        {
            var room = RoomFor(item, axis);
            sum = axis == along
                ? new DesiredSize(sum.Least + room.Least, sum.Preferred + room.Preferred, sum.Flexible + room.Flexible)
                : new DesiredSize(MathF.Max(sum.Least, room.Least), MathF.Max(sum.Preferred, room.Preferred),
                    MathF.Max(sum.Flexible, room.Flexible));
        }
        var around = Padding[axis] + (axis == along ? spacing * Math.Max(0, Items.Count - 1) : 0);
        return new DesiredSize(sum.Least + around, sum.Preferred + around, sum.Flexible);
    }

    protected override void Place(int axis)
    {
        if (axis == along)
            PlaceInLine(axis);
        else
            PlaceAcross(axis);
    }

    void PlaceInLine(int axis)
    {
        var size = Quad.Rect.Size[axis];
        var desired = DesiredSizeFor(axis)!.Value;
        var left = size - desired.Preferred;
        // Where there is less room than preferred, all children shrink by the same share towards their least size.
        var share = left >= 0 || desired.Preferred <= desired.Least
            ? 1
            : Math.Clamp((size - desired.Least) / (desired.Preferred - desired.Least), 0, 1);
        var extra = left > 0 && desired.Flexible > 0 ? left / desired.Flexible : 0;
        var start = Padding.Before(axis) + (extra == 0 ? MathF.Max(left, 0) * Alignment.Share()[axis] : 0);
        foreach (var item in Items)
        {
            var room = RoomFor(item, axis);
            var length = float.Lerp(room.Least, room.Preferred, share) + extra * room.Flexible;
            PlaceIn(item, axis, start, length);
            start += length + spacing;
        }
    }

    void PlaceAcross(int axis)
    {
        var inner = Quad.Rect.Size[axis] - Padding[axis];
        foreach (var item in Items)
        {
            var room = RoomFor(item, axis);
            var length = room.Flexible > 0 ? MathF.Max(inner, room.Least) : Math.Clamp(inner, room.Least, room.Preferred);
            PlaceIn(item, axis, Padding.Before(axis) + (inner - length) * Alignment.Share()[axis], length);
        }
    }

    /// <summary>Makes a child as long as its room, or aligns it there if it keeps its own size.</summary>
    void PlaceIn(Quadnode item, int axis, float start, float length)
    {
        var scale = ScaleOf(item, axis);
        if (IsControlled(item, axis))
            item.SetLaidSize(axis, scale == 0 ? 0 : length / scale);
        else
            start += (length - item.Rect.Size[axis] * scale) * Alignment.Share()[axis];
        item.SetLaidPosition(axis, start, scale);
    }

    DesiredSize RoomFor(Quadnode item, int axis)
    {
        var room = IsControlled(item, axis)
            ? item.DesiredSize(axis) ?? default
            : new DesiredSize(item.Rect.Size[axis], item.Rect.Size[axis]);
        if (Expands(axis))
            room = room with { Flexible = MathF.Max(room.Flexible, 1) };
        var scale = ScaleOf(item, axis);
        return new DesiredSize(room.Least * scale, MathF.Max(room.Least, room.Preferred) * scale, room.Flexible);
    }

    bool IsControlled(Quadnode item, int axis) =>
        (axis == 0 ? controlsWidth : controlsHeight) && (Expands(axis) || item.DesiredSize(axis) is not null);

    bool Expands(int axis) => axis == 0 ? expandsWidth : expandsHeight;

    float ScaleOf(Quadnode item, int axis)
    {
        var scales = axis == 0 ? scalesWidth : scalesHeight;
        return scales ? MathF.Abs(item.LocalScale[axis]) : 1;
    }
}

/// <summary>Places children side by side.</summary>
public class HorizontalLayout() : LineLayout(0);

/// <summary>Places children one below the other.</summary>
public class VerticalLayout() : LineLayout(1);
