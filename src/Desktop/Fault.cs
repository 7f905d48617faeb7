using Nerith.Engine;

namespace Nerith.Desktop;

/// <summary>Says why the game cannot run, also in a window: who starts it by a double click sees no console.</summary>
static class Fault
{
    const string Title = "Miravale cannot run";

    public static void Tell(Exception error)
    {
        // What goes wrong when a type is first used comes wrapped.
        while (error is TypeInitializationException or AggregateException && error.InnerException is { } cause)
            error = cause;
        // What no player can mend is told to the programmer, too.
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
