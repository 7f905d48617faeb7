namespace Nerith.UI.Date;

/// <summary>What the player can do on an outing.</summary>
public sealed class DateTopButton : Component
{
    public enum CommandID { Invalid, Present, Greeting, Exit }

    [Authored] readonly List<ButtonSet> buttons = [];

    Action<CommandID>? onClick;

    public void SetUp(Action<CommandID> clicked) => onClick = clicked;

    public ButtonSet? GetButtonSet(CommandID id) => buttons.Find(set => set.Id == id);

    public void SetInteractable(CommandID id, bool isInteractable) => GetButtonSet(id)?.Button.Interactable = isInteractable;

    /// <summary>Leaves nothing to tap but the presents.</summary>
    public void EmphasisPresent() =>
        GetButtonSet(CommandID.Present)?.Button.Node.Below<TutorialEmphasisButton>()?.LeadTo(Header.Instance.EmphasisButton);

    protected override void OnCreate()
    {
        foreach (var set in buttons)
            set.Button.Clicked.Subscribe(_ => onClick?.Invoke(set.Id)).AddTo(this);
    }
}

[AuthoredRecord]
public sealed class ButtonSet
{
    [Authored] public DateTopButton.CommandID Id { get; set; }

    [Authored] public ButtonEx Button { get; set; } = null!;
}
