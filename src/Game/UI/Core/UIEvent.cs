namespace Nerith.UI;

/// <summary>A list of actions that run in the order in which they were added.</summary>
public sealed class UIEvent
{
    Action? actions;

    /// <summary>Disposing the result removes the action.</summary>
    public IDisposable Add(Action action)
    {
        actions += action;
        return Disposable.Create(() => Remove(action));
    }

    public void Remove(Action action) => actions -= action;

    public void Do() => actions?.Invoke();

    public void ClearAll() => actions = null;
}
