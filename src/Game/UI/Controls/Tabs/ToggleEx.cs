namespace Nerith.UI;

/// <summary>The game's toggle. It plays a sound when it is pressed, and reports presses while it is disabled.</summary>
[StandsIn]
public class ToggleEx : Toggle
{
    /// <summary>The objects that <see cref="SetInactive"/> shows or hides.</summary>
    [Authored] readonly Scenode?[] targetObjects = [];

    readonly ActionObservable disableAction = new();

    [Authored] public SpecifySoundID EnabledSoundID { get; set; } = SpecifySoundID.Tap;

    [Authored] public SpecifySoundID DisabledSoundID { get; set; } = SpecifySoundID.Refusal;

    /// <summary>Raised when the player presses the toggle while it is disabled.</summary>
    public Observable<Unit> DisableAction => disableAction.TakeUntilDestroy(this);

    public void SetInactive()
    {
        foreach (var target in targetObjects)
            target.Alive()?.ActiveSelf = !IsOn;
    }

    /// <summary>Gives the toggle the selected look if it is on, and takes it away if it is off.</summary>
    public void KeepOnSelectedColor() => LooksSelected = IsOn;

    public void PlayEnabled() => EnabledSoundID.Play();

    public void PlayDisabled() => DisabledSoundID.Play();

    public override void OnPointerClick(Pointer pointer)
    {
        if (Interactable)
            PlayEnabled();
        else
        {
            PlayDisabled();
            disableAction.Invoke();
        }
        base.OnPointerClick(pointer);
    }

    /// <summary>Keys and pads press it as a finger does.</summary>
    public override void OnSubmit() => OnPointerClick(Input.Primary);

    /// <summary>A toggle whose parent is a toggle group joins it.</summary>
    protected override void OnCreate() => Group ??= Node.Parent?.Get<ToggleGroup>();
}
