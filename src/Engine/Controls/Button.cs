namespace Nerith.Engine;

/// <summary>Does something when it is pressed.</summary>
public class Button : Control, IClick
{
    /// <summary>The name of the button that was pressed last, and whether it costs something.</summary>
    public static (string Name, bool Costs) Latest { get; set; } = ("", false);

    [Authored] public AuthoredEvent Clicked { get; private set; } = new();

    /// <summary>False where holding the button does nothing, although something on it listens for that.</summary>
    public bool IsHoldable { get; set; } = true;

    /// <summary>
    /// Presses the button from code. As with a player's press, nothing happens while it takes no input.
    /// </summary>
    public void Click()
    {
        if (!TakesInput)
            return;
        Latest = (Node.Name, Costs);
        Clicked.Invoke();
    }

    /// <summary>
    /// Called for every click, also while the button takes no input, so that a derived class can say why.
    /// </summary>
    public virtual void OnPointerClick(Pointer pointer) => Click();

    public override void OnSubmit() => Click();

    internal override bool LeadsOn => Clicked.IsHeard;

    private protected override bool HasUse => Clicked.IsHeard || IsHoldable && Handlers.Has<ILongPress>(Node);
}
