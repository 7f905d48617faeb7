using Nerith.UI;

namespace Nerith;

/// <summary>Puts red words over a part of the interface, such as the mode in which a battle runs.</summary>
public static class DebugText
{
    const float Gap = 5;

    /// <summary>Creates a text in the lower right corner.</summary>
    public static TextEx Create(Quadnode parent, string text) =>
        CreateCore(parent, text, 14, Alignment.LowerRight, new(-Gap, Gap));

    public static TextEx CreateUpperLeftBig(Quadnode parent, string text) =>
        CreateCore(parent, text, 30, Alignment.UpperLeft, new(Gap, -Gap));

    static TextEx CreateCore(Quadnode parent, string text, int fontSize, Alignment alignment, Vector2 anchoredPosition)
    {
        var label = new Scenode(text, parent.Node).Add<TextEx>();
        label.Quad.Stretch();
        label.Quad.AnchoredPosition = anchoredPosition;
        label.Size = fontSize;
        label.Alignment = alignment;
        label.Color = new Color(1, 0, 0);
        label.IsLiteral = true;
        label.IsTarget = false;
        label.Value = text;
        return label;
    }
}
