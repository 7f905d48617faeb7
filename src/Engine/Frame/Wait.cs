namespace Nerith.Engine;

/// <summary>What a routine waits for before its next step. The default value waits for the next frame.</summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, Seconds, Unscaled, Steps, Condition, End }

    internal Kind What { get; private init; }
    internal double Time { get; private init; }
    internal object? Thing { get; private init; }

    public static Wait Frame => default;

    /// <summary>Seconds of game time, which slows with the time scale.</summary>
    public static Wait Seconds(double seconds) => new() { What = Kind.Seconds, Time = seconds };

    public static Wait UnscaledSeconds(double seconds) => new() { What = Kind.Unscaled, Time = seconds };

    /// <summary>Until the condition holds, which is asked once in every frame from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new() { What = Kind.Condition, Thing = condition };

    /// <summary>
    /// The steps of another method. They begin at once, and the routine goes on in the frame in which they end.
    /// </summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { What = Kind.Steps, Thing = steps };

    public static Wait For(Routine routine) => After(routine.WhenEnded);

    /// <summary>Until all of them have ended, in whatever order.</summary>
    public static Wait For(params Routine[] routines) => For(Each(routines));

    /// <summary>Until the tween ends, whether it completes or is killed.</summary>
    public static Wait For(Tween tween) => After(tween.WhenEnded);

    /// <summary>Until the work has ended. The routine has to check whether it failed.</summary>
    public static Wait For(Pending pending) => After(pending.WhenDone);

    public static Wait For(Task task) =>
        After(resume => task.ContinueWith(_ => MainThread.Post(resume), TaskContinuationOptions.ExecuteSynchronously));

    /// <summary>Until the stream ends. To wait for its first value, put Take(1) before it.</summary>
    public static Wait For<T>(Observable<T> stream) => new()
    {
        What = Kind.End,
        Thing = (Func<Action, IDisposable?>)(resume => stream.Subscribe(static _ => { }, result =>
        {
            if (result.IsFailure)
                Log.Error(result.Exception);
            resume();
        }))
    };

    static Wait After(Action<Action> subscribe) => new()
    {
        What = Kind.End,
        Thing = (Func<Action, IDisposable?>)(resume =>
        {
            subscribe(resume);
            return null;
        })
    };

    static IEnumerator<Wait> Each(Routine[] routines)
    {
        foreach (var routine in routines)
            yield return For(routine);
    }
}
