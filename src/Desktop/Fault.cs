using Nerith.Engine;

namespace Nerith.Desktop;

/// <summary>
/// Says why the game cannot run, also in a window, because a player who starts it by a double click sees no console.
/// </summary>
static class Fault
{
    const string Title = "Miravale cannot run";

    public static void Tell(Exception error)
    {
        // An error in a static constructor comes wrapped.
        while (error is TypeInitializationException or AggregateException && error.InnerException is { } cause)
            error = cause;
        // For an unexpected error the console also has the stack trace.
        var isExpected = error is InvalidOperationException or InvalidDataException or IOException or UnauthorizedAccessException;
        Console.Error.WriteLine(isExpected ? error.Message : error);
        try
        {
            Display.TellFault(Title, error.Message);
        }
        catch (DllNotFoundException)
        {
            // The library that opens windows is what is missing.
        }
    }
}
