namespace Nerith.UI;

/// <summary>The highlight of a control, and the cover that lies on it until the tutorial unlocks it.</summary>
public sealed class EmphasisObject : Component
{
    [Authored] readonly Scenode? highLight = null;
    [Authored] readonly Button? unopened_button = null;

    Action? unopenedAction;

    public void SetHighLightActive(bool isHighLight) => highLight.Alive()?.ActiveSelf = isHighLight;

    /// <summary>Shows or hides the cover, and sets the action for a tap on it. Nothing calls it.</summary>
    public void SetUnopenedAction(bool isActive, Action? action)
    {
        unopened_button?.Node.ActiveSelf = isActive;
        unopenedAction = action;
    }

    protected override void OnCreate() => unopened_button?.Clicked.Subscribe(_ => unopenedAction?.Invoke()).AddTo(this);
}
