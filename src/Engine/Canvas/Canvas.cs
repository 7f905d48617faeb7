using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// The root of a piece of interface. Everything below it is drawn and touched as one sheet, over the 3D picture
/// or by a camera of its own. A canvas of order 0 below another one stays in its place there.
/// </summary>
[OnQuad]
public sealed class Canvas : Component
{
    /// <summary>The size for which screens are made. Larger windows give more room, never less.</summary>
    public static readonly Vector2 Reference = new(1334, 750);

    static readonly List<Canvas> active = [];
    int order;

    /// <summary>The active canvases from the lowest to the highest.</summary>
    public static IReadOnlyList<Canvas> Active => active;

    /// <summary>Higher ones lie on top; equal ones in the order in which they came.</summary>
    [Authored, DefaultValue(0)]
    public int Order
    {
        get => order;
        set
        {
            if (order == value)
                return;
            order = value;
            if (active.Remove(this))
                Insert();
        }
    }

    /// <summary>The camera that draws the canvas; none draws it over everything.</summary>
    [Authored] public Camera? Camera { get; set; }

    /// <summary>Whether it lies on its own level, not in its place within another canvas.</summary>
    public bool IsSheet => order != 0 || Node.Parent?.Above<Canvas>() is null;

    protected override void OnEnable() => Insert();

    protected override void OnDisable()
    {
        active.Remove(this);
        InterfaceLayer.MarkChanged();
    }

    void Insert()
    {
        var place = active.FindLastIndex(other => other.order <= order) + 1;
        active.Insert(place, this);
        InterfaceLayer.MarkChanged();
    }
}
