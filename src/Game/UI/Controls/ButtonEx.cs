namespace Nerith.UI;

/// <summary>
/// The game's button. It plays a sound when it is pressed, and sets a <see cref="UISwitch"/> by whether it is enabled.
/// </summary>
[StandsIn]
public class ButtonEx : Button
{
    [Authored] readonly UISwitch? uiSwitch = null;
    [Authored] readonly SwitchMode activeMode = SwitchMode.Selectable;
    [Authored] readonly SwitchMode disableMode = SwitchMode.Disable;

    [Authored] public SpecifySoundID EnabledSoundID { get; set; } = SpecifySoundID.Tap;

    [Authored] public SpecifySoundID DisabledSoundID { get; set; } = SpecifySoundID.Refusal;

    [Authored] public bool IsSePlay { get; set; } = true;

    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            base.Interactable = value;
            TellSwitch(value);
        }
    }

    public void SetInteractable(bool enable) => Interactable = enable;

    public void PlayEnabled() => EnabledSoundID.Play();

    public void PlayDisabled() => DisabledSoundID.Play();

    /// <summary>
    /// Gives the button the disabled look. It can still be clicked, to tell the player what is missing.
    /// </summary>
    public void SetDisabledColor()
    {
        LooksDisabled = true;
        TellSwitch(false);
    }

    public void SetOriginalColor()
    {
        if (!LooksDisabled)
            return;
        LooksDisabled = false;
        TellSwitch(true);
    }

    public override void OnPointerClick(Pointer pointer)
    {
        if (IsSePlay)
            (Interactable ? EnabledSoundID : DisabledSoundID).Play();
        base.OnPointerClick(pointer);
    }

    /// <summary>Keys and pads press it as a finger does.</summary>
    public override void OnSubmit() => OnPointerClick(Input.Primary);

    /// <summary>Enables or disables the button on behalf of a switch, which is not set again.</summary>
    internal void FollowSwitch(bool interactable) => base.Interactable = interactable;

    void TellSwitch(bool usable)
    {
        if (Node is { IsAwake: true })
            uiSwitch.Alive()?.SetMode(usable ? activeMode : disableMode);
    }
}
