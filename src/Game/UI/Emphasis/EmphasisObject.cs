namespace Nerith.UI;

/// <summary>The marks of a control that the tutorial opens: its highlight, and the cover that lies on it until then.</summary>
public sealed class EmphasisObject : Component
{
    [Authored] readonly Scenode? highLight = null;
    [Authored] readonly Button? unopened_button = null;

    Action? unopenedAction;

    public void SetHighLightActive(bool isHighLight) => highLight.Alive()?.ActiveSelf = isHighLight;

    /// <summary>Shows or hides the cover, and says what a tap on it does from now on.</summary>
    public void SetUnopenedAction(bool isActive, Action? action)
    {
        unopened_button?.Node.ActiveSelf = isActive;
        unopenedAction = action;
    }

    protected override void OnCreate() => unopened_button?.Clicked.Subscribe(_ => unopenedAction?.Invoke()).AddTo(this);
}
