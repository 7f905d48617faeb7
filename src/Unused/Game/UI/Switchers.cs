/*
 * Defines switchers for buttons, scales and text styles, each pairing a target type with a setting
 * class that holds the value to apply. Show applies a setting at a rate: the button ignores the
 * rate, the scale interpolates by it, and the text style waits for it to reach one half. The scale
 * also needs Begin before Show, since Begin records where interpolation starts.
 */
namespace Nerith.UI;

/// <summary>Enables or disables a button.</summary>
public sealed class UIButtonSwitcher : UISwitcher<Button, UIButtonSwitcher.InteractiveSetting>
{
    public sealed class InteractiveSetting : SwitchSetting
    {
        [Authored] public bool Interactable { get; set; } = true;
    }

    protected override bool IsGradual => false;

    protected override bool KeepsLastSetting => true;

    protected override void Show(Button target, InteractiveSetting setting, float rate)
    {
        // A ButtonEx is also a Button, so it is tested for first and gets the value through
        // FollowSwitch.
        if (target is ButtonEx button)
            button.FollowSwitch(setting.Interactable);
        else
            target.Interactable = setting.Interactable;
    }
}

/// <summary>Changes the scale of an object.</summary>
public sealed class UIScaleSwitcher : UISwitcher<Transform, UIScaleSwitcher.ScaleSetting>
{
    public sealed class ScaleSetting : SwitchSetting
    {
        /// <summary>
        /// Has no initial value of its own, so a setting that leaves it out scales the target to
        /// zero.
        /// </summary>
        [Authored] public Vector3 Scale { get; set; }
    }

    Vector3 startScale;

    protected override void Begin(Transform target) => startScale = target.LocalScale;

    protected override void Show(Transform target, ScaleSetting setting, float rate) =>
        target.LocalScale = Vector3.Lerp(startScale, setting.Scale, rate);
}

/// <summary>Changes the text style in the middle of the transition.</summary>
public sealed class UITextMeshMaterialSwitcher : UISwitcher<Text, UITextMeshMaterialSwitcher.TextMeshMaterialSetting>
{
    public sealed class TextMeshMaterialSetting : SwitchSetting
    {
        /// <summary>The name of a text style of the theme.</summary>
        [Authored] public string Material { get; set; } = "body";
    }

    protected override void Show(Text target, TextMeshMaterialSetting setting, float rate)
    {
        // At 0.49 the old style stays; from 0.5 on, each call assigns the new one.
        if (rate >= 0.5f)
            target.Style = setting.Material;
    }
}
