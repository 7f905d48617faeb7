using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A text or icon in one colour. Until it is given one, it takes that of the panel or control on which it stands, and
/// changes with the state of that.
/// </summary>
public abstract class InkedGraphic : Graphic
{
    bool hasOwnColor;

    /// <summary>The colour. Once set, it no longer depends on what the graphic stands on.</summary>
    public override Color Color
    {
        get => hasOwnColor ? base.Color : OwnInk ?? Surface?.Ink ?? Theme.Current.Color("text");
        set
        {
            HasOwnColor = true;
            base.Color = value;
        }
    }

    [Authored, DefaultValue(false)]
    public bool HasOwnColor
    {
        get => hasOwnColor;
        set => Change(ref hasOwnColor, value);
    }

    /// <summary>
    /// The colour that the theme gives this kind of graphic everywhere; null if that depends on what it stands on.
    /// </summary>
    private protected virtual Color? OwnInk => null;

    private protected override bool TakesInk => true;

    private protected override bool IsVector => true;

    /// <summary>The present look of the panel or control on which the graphic stands.</summary>
    private protected Look? Surface
    {
        get
        {
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<Shape>() is { IsActive: true } shape)
                    return shape.Now;
            return null;
        }
    }
}
