namespace Nerith.Util;

/// <summary>
/// Runs actions as soon as a condition is true. A new condition replaces the old one; its action is added to the others.
/// </summary>
public sealed class Waiter
{
    Func<bool>? pred;
    Action? onEnd;

    public bool Empty => pred is null;

    public void StartWait(Func<bool> condition, Action? action)
    {
        pred = condition;
        onEnd += action;
    }

    public void Update()
    {
        if (pred?.Invoke() != true)
            return;
        var due = onEnd;
        pred = null;
        onEnd = null;
        due?.Invoke();
    }
}
