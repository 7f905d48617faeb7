namespace Nerith.General;

/// <summary>The one strip for short messages. A new message takes the place of the last, whose action never runs.</summary>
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

/// <summary>Plays the strip's animation whenever it is switched on.</summary>
public sealed class ToastComponent : Component
{
    public enum Type { Normal, Warning }

    [Authored] readonly Animator animator = null!;
    [Authored] readonly Shape strip = null!;
    [Authored] readonly Scenode normalSign = null!, warningSign = null!;

    public Type AnimType { get; set; }

    public Action? FinishAction { get; set; }

    /// <summary>The animation has played out.</summary>
    public void OnKill()
    {
        // Off first: the action may show the next toast.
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
