namespace Nerith.Battle;

/// <summary>A skill's name beside the gem of its element, on a plate that is as wide as the name needs.</summary>
public sealed class SkillPlate : Component
{
    [Authored] readonly Shape ground = null!, gem = null!;
    [Authored] readonly Text label = null!;

    /// <summary>The colour of an element on plates and cut-ins. The plain element is gold here.</summary>
    public static Color ColorOf(eElementType element) =>
        Theme.Current.Color(element == eElementType.Normal ? "gold" : NameOf(element));

    public void Show(eElementType element, string title)
    {
        var quad = (Quadnode)Transform;
        ground.Tint = ColorOf(element);
        gem.Style = NameOf(element);
        label.Value = title;
        quad.Width = MathF.Max(label.DesiredSizeFor(0)!.Value.Preferred + quad.Height * 2.6f, quad.Height * 5);
    }

    static string NameOf(eElementType element) =>
        element is > eElementType.Normal and < eElementType.MAX ? element.ToString().ToLowerInvariant() : "normal";
}
