namespace Nerith.UI;

/// <summary>
/// The marks of an entry in a list. A cell registers an action for each mark, which runs at once and at every change.
/// The Set methods only run the action, without changing the mark.
/// </summary>
public sealed class State : IState
{
    Action<int>? countAction;
    Action<bool>? selectAction, multiSelectAction, warningFrameAction, disableAction;
    Action<string>? frontIconAction;

    public ReactiveProperty<int> count { get; set; } = new();
    public ReactiveProperty<bool> isSelected { get; set; } = new();
    public ReactiveProperty<bool> isMultiSelected { get; set; } = new();
    public ReactiveProperty<bool> isWarningFrame { get; set; } = new();
    public ReactiveProperty<bool> isDisabled { get; set; } = new();
    public ReactiveProperty<string> isFrontIcon { get; set; } = new("");

    /// <summary>Removes all marks except the warning.</summary>
    public void Init()
    {
        count.Value = 0;
        isSelected.Value = false;
        isMultiSelected.Value = false;
        isDisabled.Value = false;
        isFrontIcon.Value = "";
    }

    public void AddCountEvent(Action<int>? action, CompositeDisposable disposable) =>
        React(count, ref countAction, action, disposable);

    public void AddSelectEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isSelected, ref selectAction, action, disposable);

    public void AddMultiSelectedEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isMultiSelected, ref multiSelectAction, action, disposable);

    public void AddWarningFrameEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isWarningFrame, ref warningFrameAction, action, disposable);

    public void AddDisableEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isDisabled, ref disableAction, action, disposable);

    public void AddFrontIconEvent(Action<string>? action, CompositeDisposable disposable) =>
        React(isFrontIcon, ref frontIconAction, action, disposable);

    public void SetCount(int value) => countAction?.Invoke(value);

    public void SetSelected(bool value) => selectAction?.Invoke(value);

    public void SetMultiSelected(bool value) => multiSelectAction?.Invoke(value);

    public void SetWarningFrame(bool value) => warningFrameAction?.Invoke(value);

    public void SetDisabled(bool value) => disableAction?.Invoke(value);

    public void SetFrontIcon(string value) => frontIconAction?.Invoke(value);

    static void React<T>(
        ReactiveProperty<T> mark, ref Action<T>? reaction, Action<T>? action, CompositeDisposable disposable)
    {
        reaction = action;
        if (action is not null)
            disposable.Add(mark.Subscribe(action));
    }
}

/// <summary>The marks that a list's cell shows on its unit.</summary>
public interface IState
{
    ReactiveProperty<int> count { get; set; }
    ReactiveProperty<bool> isSelected { get; set; }
    ReactiveProperty<bool> isMultiSelected { get; set; }
    ReactiveProperty<bool> isWarningFrame { get; set; }
    ReactiveProperty<bool> isDisabled { get; set; }

    /// <summary>The name of the sprite in front of the cell; empty for none.</summary>
    ReactiveProperty<string> isFrontIcon { get; set; }

    void Init();
}
