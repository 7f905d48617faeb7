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
}
