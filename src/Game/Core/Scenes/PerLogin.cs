namespace Nerith;

/// <summary>Runs actions at the end of a login, which is the return to the title.</summary>
public static class PerLogin
{
    static readonly PerGame<List<Action>> ends = new(static () => []);

    /// <summary>Runs the action at every return to the title.</summary>
    public static void OnEnd(Action action) => ends.Value.Add(action);

    internal static void End()
    {
        // Fatal errors lead to the title, so no failure here may prevent the return.
        foreach (var end in ends.Value.ToList())
            Guard.Run(end);
    }
}

/// <summary>
/// A static value that is created anew for each login. If it is disposable, it is disposed when the login ends.
/// </summary>
public sealed class PerLogin<T>(Func<T> make)
{
    readonly PerGame<bool> isRegistered = new(static () => false);
    readonly PerGame<T> held = new(make);

    public T Value
    {
        get
        {
            if (!Exists)
                Value = make();
            return held.Value;
        }
        set
        {
            if (!isRegistered.Value)
            {
                isRegistered.Value = true;
                PerLogin.OnEnd(Reset);
            }
            held.Value = value;
        }
    }

    public bool Exists => held.Exists;

    public void Reset()
    {
        if (!Exists)
            return;
        var former = held.Value;
        held.Reset();
        (former as IDisposable)?.Dispose();
    }
}
