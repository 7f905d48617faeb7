namespace Nerith.Util;

/// <summary>
/// The result of work that takes several frames. The work only runs while <see cref="GetEnumerator"/> is being
/// enumerated.
/// </summary>
public sealed class Future<T>
{
    readonly Promise<T> promise = new();
    readonly IEnumerator<Wait> enumerator;
    Action<Future<T>>? callback;

    public Future(Func<Promise<T>, IEnumerator<Wait>> work) => enumerator = work(promise);

    public T Result => promise.Result;

    public bool HasException => promise.HasException;

    public Exception Exception => promise.Exception;

    /// <summary>Runs the work to its end. An exception makes the future fail.</summary>
    public IEnumerator<Wait> GetEnumerator()
    {
        while (Step())
            yield return enumerator.Current;
        promise.EndEnumerator();
        if (callback is not null)
            Call(callback);
    }

    /// <summary>Sets an action that is called when the work ends, or at once if it has already ended.</summary>
    public void SetCallback(Action<Future<T>> action)
    {
        if (promise.IsEndEnumerator)
            Call(action);
        else
            callback = action;
    }

    public Future<TNext> Then<TNext>(Func<T, TNext> next) => new(following => Continue(following, next));

    IEnumerator<Wait> Continue<TNext>(Promise<TNext> following, Func<T, TNext> next)
    {
        foreach (var wait in this)
            yield return wait;
        following.Result = next(Result);
    }

    bool Step()
    {
        try
        {
            return enumerator.MoveNext();
        }
        catch (Exception error)
        {
            promise.Exception = error;
            return false;
        }
    }

    void Call(Action<Future<T>> action)
    {
        try
        {
            action(this);
        }
        catch (Exception error)
        {
            Log.Error(error);
            promise.Exception = error;
        }
    }
}

public static class Future
{
    public static Future<T> MakeReady<T>(T value) => new(promise => GetReadyValue(promise, value));

    public static IEnumerator<Wait> GetReadyValue<T>(Promise<T> promise, T value)
    {
        promise.Result = value;
        yield break;
    }
}
