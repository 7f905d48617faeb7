using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Places the children of an element in it. Inactive and ignored ones take no room.</summary>
public abstract class LayoutGroup : Layout, ILayoutElement
{
    /// <summary>The size that was measured last along each axis. It holds for one pass.</summary>
    readonly (int Pass, DesiredSize? Size)[] measured = new (int, DesiredSize?)[2];

    Insets padding;
    Alignment alignment;

    [Authored]
    public Insets Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    /// <summary>Where the children stand when there is more room than they take.</summary>
    [Authored, DefaultValue(Alignment.UpperLeft)]
    public Alignment Alignment
    {
        get => alignment;
        set => Change(ref alignment, value);
    }

    /// <summary>The children that this layout arranges, in sibling order.</summary>
    protected List<Quadnode> Items { get; } = [];

    public DesiredSize? DesiredSizeFor(int axis)
    {
        if (LayoutPass.Number != 0 && measured[axis].Pass == LayoutPass.Number)
            return measured[axis].Size;
        FindItems();
        var desired = Measure(axis);
        measured[axis] = (LayoutPass.Number, desired);
        return desired;
    }

    /// <summary>How much room the children take together, with padding and spacing.</summary>
    protected abstract DesiredSize? Measure(int axis);

    /// <summary>Gives the children their places along an axis, and their sizes where the layout decides them.</summary>
    protected abstract void Place(int axis);

    protected override void SetLayoutHorizontal()
    {
        FindItems();
        Place(0);
    }

    protected override void SetLayoutVertical()
    {
        FindItems();
        Place(1);
    }

    void FindItems()
    {
        Items.Clear();
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is { ActiveSelf: true, Transform: Quadnode quad }
                && quad.Node.Get<LayoutElement>() is not { IsActive: true, IsIgnored: true })
                Items.Add(quad);
    }
}
