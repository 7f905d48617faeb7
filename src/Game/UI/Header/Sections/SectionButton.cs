namespace Nerith.UI;

/// <summary>The button of a section in the header.</summary>
public sealed class SectionButton : Component
{
    [Authored] readonly Icon icon = null!, lockIcon = null!;
    [Authored] readonly Text label = null!;

    Action? refused;

    [Authored] public ToggleEx Toggle { get; } = null!;

    [Authored] public Scenode Notice { get; } = null!;

    [Authored] public BadgeModel Badge { get; } = null!;

    /// <summary>Shown where a story was left in its middle.</summary>
    [Authored] public Scenode Resume { get; } = null!;

    public string Title => label.Value;

    public SectionEntrance Entrance => Node.Get<SectionEntrance>()!;

    /// <summary>Shows a lock. The button can still be pressed, to tell the player what unlocks the section.</summary>
    public bool IsSealed
    {
        set
        {
            icon.Node.ActiveSelf = !value;
            lockIcon.Node.ActiveSelf = value;
            Toggle.LooksDisabled = value;
        }
    }

    internal void SetUsable(bool isUsable, Action? whenRefused)
    {
        Toggle.Interactable = isUsable;
        refused = whenRefused;
    }

    protected override void OnCreate() => Toggle.DisableAction.Subscribe(_ => refused?.Invoke()).AddTo(this);
}
