namespace Nerith.UI;

/// <summary>The game's toggle: it sounds when it is pressed, and tells when the player tries it while it is disabled.</summary>
[StandsIn]
public class ToggleEx : Toggle
{
    /// <summary>What <see cref="SetInactive"/> shows while the toggle is off.</summary>
    [Authored] readonly Scenode?[] targetObjects = [];

    readonly ActionObservable disableAction = new();

    [Authored] public SpecifySoundID EnabledSoundID { get; set; } = SpecifySoundID.Tap;

    [Authored] public SpecifySoundID DisabledSoundID { get; set; } = SpecifySoundID.Refusal;

    /// <summary>The player has pressed it while it was disabled.</summary>
    public Observable<Unit> DisableAction => disableAction.TakeUntilDestroy(this);

    public void SetInactive()
    {
        foreach (var target in targetObjects)
            target.Alive()?.ActiveSelf = !IsOn;
    }

    /// <summary>Keeps the look that it has while it is on, until this is called while it is off.</summary>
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

    /// <summary>Toggles that stand right in a group belong to it.</summary>
    protected override void OnCreate() => Group ??= Node.Parent?.Get<ToggleGroup>();
}
