namespace Nerith.UI;

/// <summary>A row of a list from which the player chooses one.</summary>
public sealed class ChoiceRow : Component
{
    [Authored] readonly Text label = null!;
    [Authored] readonly Scenode chosenMark = null!, lockObject = null!;

    Action? clickAction;

    public void Set(string text, bool isChosen, Action onClick, bool isLocked = false)
    {
        label.Value = text;
        chosenMark.ActiveSelf = isChosen;
        lockObject.ActiveSelf = isLocked;
        clickAction = onClick;
    }

    void OnClickAction() => clickAction?.Invoke();
}
