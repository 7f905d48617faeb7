using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Something written or drawn in one colour. Until it is given one, it takes that of the panel or control it stands on
/// and changes with its state.
/// </summary>
public abstract class InkedGraphic : Graphic
{
    bool hasOwnColor;

    /// <summary>Setting a colour keeps it, whatever the graphic stands on.</summary>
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

    /// <summary>The colour that the theme gives this kind of graphic wherever it stands.</summary>
    private protected virtual Color? OwnInk => null;

    private protected override bool TakesInk => true;

    private protected override bool IsVector => true;

    /// <summary>How the panel or control looks now on which the graphic stands.</summary>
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
