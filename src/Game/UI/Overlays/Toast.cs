namespace Nerith.General;

/// <summary>The strip for short messages. A new message replaces the last one, whose action is not run then.</summary>
public sealed class Toast : Component
{
    [Authored] readonly ToastComponent toastComponent = null!;
    [Authored] readonly Text toastText = null!;

    public void CreateToast(string text, ToastComponent.Type type, Action? action)
    {
        toastComponent.Node.ActiveSelf = false;
        toastComponent.AnimType = type;
        toastComponent.FinishAction = action;
        toastComponent.Node.ActiveSelf = true;
        toastText.Value = text;
    }
}

/// <summary>
/// Shows the toast each time its object is activated: sets the look for its type, plays the animation, and calls back
/// at the end.
/// </summary>
public sealed class ToastComponent : Component
{
    public enum Type { Normal, Warning }

    [Authored] readonly Animator animator = null!;
    [Authored] readonly Shape strip = null!;
    [Authored] readonly Scenode normalSign = null!, warningSign = null!;

    public Type AnimType { get; set; }

    public Action? FinishAction { get; set; }

    /// <summary>Called by the animation at its end.</summary>
    public void OnKill()
    {
        // Deactivated first, because the action may show the next message.
        Node.ActiveSelf = false;
        FinishAction?.Invoke();
    }

    protected override void OnEnable()
    {
        var isWarning = AnimType == Type.Warning;
        normalSign.ActiveSelf = !isWarning;
        warningSign.ActiveSelf = isWarning;
        strip.Style = isWarning ? "toastWarning" : "toast";
        animator.Play(isWarning ? "Toast_Warning" : "Toast", 0);
    }
}
