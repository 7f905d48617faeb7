namespace Nerith.UI;

/// <summary>Shows one popup at a time. A new one hides the last, which opens again when the new one is closed.</summary>
public static class PopupManager
{
    static readonly PerGame<Stack<PopupBase>> stack = new(static () => []);
    static readonly PerGame<ReactiveProperty<int>> stackCount = new(static () => new(0));

    public static ReadOnlyReactiveProperty<int> StackCount => stackCount.Value;

    public static void Open(PopupBase popup)
    {
        Front()?.Close();
        stack.Value.Push(popup);
        Count();
        popup.Open();
    }

    public static void CloseLatest(Action? onClosed = null)
    {
        if (!stack.Value.TryPop(out var latest))
            return;
        var below = Front();
        Count();
        latest.OnClosed = onClosed;
        latest.Alive()?.Close();
        below?.Open();
    }

    /// <summary>Nothing calls this.</summary>
    public static void CloseAll()
    {
        var all = stack.Value.ToList();
        stack.Value.Clear();
        Count();
        foreach (var popup in all)
            popup.Alive()?.Close();
    }

    /// <summary>The last popup that still exists. Destroyed ones above it are removed from the stack.</summary>
    static PopupBase? Front()
    {
        while (stack.Value.TryPeek(out var popup))
        {
            if (popup.IsAlive)
                return popup;
            stack.Value.Pop();
        }
        return null;
    }

    static void Count() => stackCount.Value.Value = stack.Value.Count;
}
