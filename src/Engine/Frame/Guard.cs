namespace Nerith.Engine;

/// <summary>Calls other people's code: what fails there is logged and harms no one else.</summary>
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

    /// <summary>Tells each subscriber of an event, whatever those before it have thrown.</summary>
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
