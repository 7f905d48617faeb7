using System.Collections.Concurrent;

namespace Nerith.Robot;

/// <summary>
/// The one thread on which the game lives while tests run: OpenGL and the engine's world belong to it. Frames are
/// stepped as fast as the machine allows, and only while a test waits for something.
/// </summary>
public static class GameThread
{
    static readonly BlockingCollection<Action> work = [];

    static GameThread() => new Thread(Live) { IsBackground = true, Name = "Game" }.Start();

    /// <summary>Runs a piece of a test in the game's thread, between two frames.</summary>
    public static Task Run(Action action) => Run(() =>
    {
        action();
        return true;
    });

    public static Task<T> Run<T>(Func<T> action)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        work.Add(() =>
        {
            try
            {
                done.SetResult(action());
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        return done.Task;
    }

    static void Live()
    {
        foreach (var action in work.GetConsumingEnumerable())
            action();
    }
}
