namespace Nerith.UI.Date;

/// <summary>The buttons of the main state: presents, greetings, and going home.</summary>
public sealed class DateTopButton : Component
{
    public enum CommandID { Invalid, Present, Greeting, Exit }

    [Authored] readonly List<ButtonSet> buttons = [];

    Action<CommandID>? onClick;

    public void SetUp(Action<CommandID> clicked) => onClick = clicked;

    public ButtonSet? GetButtonSet(CommandID id) => buttons.Find(set => set.Id == id);

    public void SetInteractable(CommandID id, bool isInteractable) => GetButtonSet(id)?.Button.Interactable = isInteractable;

    /// <summary>
    /// Guides the player to the button for presents; nothing else can be tapped. The header, where other tutorials point, is hidden here
    /// with all that lies on it.
    /// </summary>
    public void EmphasisPresent()
    {
        UIManager.Instance.SetActiveDialogCanvas(true);
        GetButtonSet(CommandID.Present)?.Button.Node.Below<TutorialEmphasisButton>()?
            .LeadTo(UIManager.Instance.GetDialogCanvas().EmphasisButton);
    }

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
