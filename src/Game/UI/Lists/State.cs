namespace Nerith.UI;

/// <summary>
/// The marks of one entry of a list. A cell registers a reaction for each, which runs at once and with every change;
/// the Set methods run the reaction alone and leave the mark as it is.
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

    /// <summary>Takes off every mark but the warning.</summary>
    public void Init()
    {
        count.Value = 0;
        isSelected.Value = false;
        isMultiSelected.Value = false;
        isDisabled.Value = false;
        isFrontIcon.Value = "";
    }

    public void AddCountEvent(Action<int>? action, CompositeDisposable disposable) => React(count, countAction = action, disposable);

    public void AddSelectEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isSelected, selectAction = action, disposable);

    public void AddMultiSelectedEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isMultiSelected, multiSelectAction = action, disposable);

    public void AddWarningFrameEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isWarningFrame, warningFrameAction = action, disposable);

    public void AddDisableEvent(Action<bool>? action, CompositeDisposable disposable) =>
        React(isDisabled, disableAction = action, disposable);

    public void AddFrontIconEvent(Action<string>? action, CompositeDisposable disposable) =>
        React(isFrontIcon, frontIconAction = action, disposable);

    public void SetCount(int value) => countAction?.Invoke(value);

    public void SetSelected(bool value) => selectAction?.Invoke(value);

    public void SetMultiSelected(bool value) => multiSelectAction?.Invoke(value);

    public void SetWarningFrame(bool value) => warningFrameAction?.Invoke(value);

    public void SetDisabled(bool value) => disableAction?.Invoke(value);

    public void SetFrontIcon(string value) => frontIconAction?.Invoke(value);

    static void React<T>(ReactiveProperty<T> mark, Action<T>? action, CompositeDisposable disposable)
    {
        if (action is not null)
            disposable.Add(mark.Subscribe(action));
    }
}

/// <summary>What a list's cell shows about its unit besides the unit itself.</summary>
public interface IState
{
    ReactiveProperty<int> count { get; set; }
    ReactiveProperty<bool> isSelected { get; set; }
    ReactiveProperty<bool> isMultiSelected { get; set; }
    ReactiveProperty<bool> isWarningFrame { get; set; }
    ReactiveProperty<bool> isDisabled { get; set; }

    /// <summary>The label in front of the cell; empty is none.</summary>
    ReactiveProperty<string> isFrontIcon { get; set; }

    void Init();
}
