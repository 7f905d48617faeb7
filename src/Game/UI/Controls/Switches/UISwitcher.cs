namespace Nerith.UI;

/// <summary>Gives one target the look that belongs to its switch's mode, at once or in a short transition.</summary>
public abstract class UISwitcher : Component
{
    [Authored] UISwitch? uiSwitch;

    /// <summary>Seconds of a transition.</summary>
    [Authored] readonly float duration = 0.1f;

    Routine? transition;

    /// <summary>The switch that it obeys: the nearest, unless the template names another.</summary>
    public UISwitch? UISwitch => uiSwitch ??= Node.Above<UISwitch>();

    /// <summary>Whether there is anything between two looks.</summary>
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

    /// <summary>Makes a switcher that was added later known to its switch.</summary>
    public void Reset() => UISwitch?.Reset();

    protected virtual void OnChangeMode(SwitchMode mode) { }

    /// <summary>Shows a share of the way to a mode's look; the last call has exactly 1.</summary>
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

/// <summary>What a target looks like in one mode.</summary>
[AuthoredRecord]
public abstract class SwitchSetting
{
    [Authored] public SwitchMode Mode { get; set; }
}

/// <summary>A switcher with a list of looks for its target, which is on its own node unless the template names another.</summary>
public abstract class UISwitcher<TTarget, TSetting> : UISwitcher where TTarget : class, IDestroyable where TSetting : SwitchSetting
{
    [Authored] TTarget? target = null;

    /// <summary>Of two for the same mode the first counts.</summary>
    [Authored] public List<TSetting> Settings { get; } = [];

    /// <summary>The last setting that was asked for; a mode without one leaves it.</summary>
    TSetting? targetSetting;

    /// <summary>Whether a mode without a setting goes on towards the last one instead of leaving the target as it is.</summary>
    protected virtual bool KeepsLastSetting => false;

    TTarget? Target => (target ??= Node as TTarget ?? Node.Get<TTarget>()).Alive();

    /// <summary>Notes where a transition starts.</summary>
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
