namespace Nerith.Engine;

/// <summary>Calls hooks and subscribers. An exception there is logged and does not reach the caller.</summary>
public static class Guard
{
    public static void Run(Action call, object? owner = null)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Log.Error(error, owner);
        }
    }

    public static void Run<T>(Action<T> call, T argument)
    {
        try
        {
            call(argument);
        }
        catch (Exception error)
        {
            Log.Error(error, argument);
        }
    }

    /// <summary>Calls each subscriber of an event, also when an earlier one has thrown.</summary>
    public static void Raise(Action? subscribers, object? owner = null)
    {
        foreach (var call in Delegate.EnumerateInvocationList(subscribers))
            Run(call, owner);
    }

    public static void Raise<T>(Action<T>? subscribers, T argument)
    {
        foreach (var call in Delegate.EnumerateInvocationList(subscribers))
            Run(call, argument);
    }

    public static void Raise<T1, T2>(Action<T1, T2>? subscribers, T1 first, T2 second)
    {
        foreach (var call in Delegate.EnumerateInvocationList(subscribers))
            Run(() => call(first, second), first);
    }
}
