namespace Nerith.UI;

/// <summary>Shows or hides a node.</summary>
public sealed class UIActiveSwitcher : UISwitcher<Scenode, UIActiveSwitcher.ActiveSetting>
{
    public sealed class ActiveSetting : SwitchSetting
    {
        [Authored] public bool Active { get; set; } = true;
    }

    protected override bool IsGradual => false;

    protected override void Show(Scenode target, ActiveSetting setting, float rate) =>
        target.ActiveSelf = setting.Active;
}

/// <summary>Moves an element.</summary>
public sealed class UIAnchorPositionSwitcher : UISwitcher<Quadnode, UIAnchorPositionSwitcher.AnchorPositionSetting>
{
    public sealed class AnchorPositionSetting : SwitchSetting
    {
        [Authored] public Vector2 AnchorPosition { get; set; }
    }

    Vector2 from;

    protected override bool KeepsLastSetting => true;

    protected override void Begin(Quadnode target) => from = target.AnchoredPosition;

    protected override void Show(Quadnode target, AnchorPositionSetting setting, float rate) =>
        target.AnchoredPosition = Vector2.Lerp(from, setting.AnchorPosition, rate);
}

/// <summary>Blends the colour of a graphic.</summary>
public sealed class UIColorSwitcher : UISwitcher<Graphic, UIColorSwitcher.ColorSetting>
{
    public sealed class ColorSetting : SwitchSetting
    {
        [Authored] public Color Color { get; set; } = Color.White;
    }

    Color startColor;

    protected override void Begin(Graphic target) => startColor = target.Color;

    protected override void Show(Graphic target, ColorSetting setting, float rate) =>
        target.Color = Color.Lerp(startColor, setting.Color, rate);
}

/// <summary>Gives a shape another of the theme's styles, another tint, or both.</summary>
public sealed class UIStyleSwitcher : UISwitcher<Shape, UIStyleSwitcher.StyleSetting>
{
    public sealed class StyleSetting : SwitchSetting
    {
        [Authored] public string? Style { get; set; }
        [Authored] public Color? Tint { get; set; }
    }

    protected override bool IsGradual => false;

    protected override void Show(Shape target, StyleSetting setting, float rate)
    {
        target.Style = setting.Style ?? target.Style;
        target.Tint = setting.Tint ?? target.Tint;
    }
}

/// <summary>Fades a text out and another one in.</summary>
public sealed class UITextSwitcher : UISwitcher<Text, UITextSwitcher.TextSetting>
{
    public sealed class TextSetting : SwitchSetting
    {
        [Authored] public string Text { get; set; } = "";
    }

    // The last transition may have been interrupted while the text was transparent.
    protected override void Begin(Text target) => target.Alpha = 1;

    protected override void Show(Text target, TextSetting setting, float rate)
    {
        if (rate >= 0.5f)
            target.Value = setting.Text;
        target.Alpha = MathF.Abs(2 * rate - 1);
    }
}
