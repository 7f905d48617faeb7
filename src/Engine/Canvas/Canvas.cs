using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// The root of a piece of interface. Everything below it is drawn and touched as one sheet, over the 3D picture
/// or by a camera of its own.
/// </summary>
[OnQuad]
public sealed class Canvas : Component
{
    /// <summary>The size for which screens are made. Larger windows give more room, never less.</summary>
    public static readonly Vector2 Reference = new(1334, 750);

    /// <summary>Higher ones lie on top; equal ones in the order in which they came.</summary>
    [Authored, DefaultValue(0)] public int Order { get; set; }

    /// <summary>The camera that draws the canvas; none draws it over everything.</summary>
    [Authored] public Camera? Camera { get; set; }
}
