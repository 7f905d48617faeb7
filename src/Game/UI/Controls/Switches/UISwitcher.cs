namespace Nerith.UI;

/// <summary>
/// Changes one property of a target when the mode of its <see cref="UISwitch"/> changes, at once or in a short
/// transition.
/// </summary>
public abstract class UISwitcher : Component
{
    [Authored] UISwitch? uiSwitch;

    /// <summary>Seconds of a transition.</summary>
    [Authored] readonly float duration = 0.1f;

    Routine? transition;

    /// <summary>The switch whose mode is followed: the nearest one above, unless the template names another.</summary>
    public UISwitch? UISwitch => uiSwitch ??= Node.Above<UISwitch>();

    /// <summary>Whether the change can be made gradually.</summary>
    protected virtual bool IsGradual => true;

    public void ChangeMode(SwitchMode mode)
    {
        CoroutineHandler.StopStaticCoroutine(transition);
        OnChangeMode(mode);
        if (IsGradual && Node.ActiveSelf && duration > 0)
            transition = CoroutineHandler.StartStaticCoroutine(Transition(mode));
        else
            ChangeModeLerp(mode, 1);
    }

    /// <summary>Registers a switcher that was added later with its switch.</summary>
    public void Reset() => UISwitch?.Reset();

    protected virtual void OnChangeMode(SwitchMode mode) { }

    /// <summary>Shows a step of the transition to a mode.</summary>
    /// <param name="rate">From 0 to 1. The last call has exactly 1.</param>
    protected abstract void ChangeModeLerp(SwitchMode mode, float rate);

    protected override void OnDestroy() => CoroutineHandler.StopStaticCoroutine(transition);

    IEnumerator<Wait> Transition(SwitchMode mode)
    {
        for (var timer = 0f; timer < duration; timer += Time.Delta)
        {
            ChangeModeLerp(mode, timer / duration);
            yield return Wait.Frame;
        }
        ChangeModeLerp(mode, 1);
    }
}

/// <summary>The setting of a switcher for one mode.</summary>
[AuthoredRecord]
public abstract class SwitchSetting
{
    [Authored] public SwitchMode Mode { get; set; }
}

/// <summary>
/// A switcher with a list of settings. The target is on the same node unless the template names another.
/// </summary>
public abstract class UISwitcher<TTarget, TSetting> : UISwitcher where TTarget : class, IDestroyable where TSetting : SwitchSetting
{
    [Authored] TTarget? target = null;

    /// <summary>The settings by mode. If there are two for one mode, the first is used.</summary>
    [Authored] public List<TSetting> Settings { get; } = [];

    /// <summary>The setting of the last mode that has one.</summary>
    TSetting? targetSetting;

    /// <summary>
    /// Whether a mode without a setting applies the last one again, instead of leaving the target as it is.
    /// </summary>
    protected virtual bool KeepsLastSetting => false;

    TTarget? Target => (target ??= Node as TTarget ?? Node.Get<TTarget>()).Alive();

    /// <summary>Remembers the target's state at the start of a transition.</summary>
    protected virtual void Begin(TTarget target) { }

    protected abstract void Show(TTarget target, TSetting setting, float rate);

    protected sealed override void OnChangeMode(SwitchMode mode)
    {
        if (Target is not { } found)
            return;
        Begin(found);
        foreach (var setting in Settings)
            if (setting.Mode == mode)
            {
                targetSetting = setting;
                return;
            }
    }

    protected sealed override void ChangeModeLerp(SwitchMode mode, float rate)
    {
        if (Target is { } found && targetSetting is { } setting && (setting.Mode == mode || KeepsLastSetting))
            Show(found, setting, rate);
    }
}
