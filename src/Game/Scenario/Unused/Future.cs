namespace Nerith.Util;

/// <summary>The result of work that takes frames. Nothing runs until somebody waits for <see cref="GetEnumerator"/>.</summary>
public sealed class Future<T>
{
    readonly Promise<T> promise = new();
    readonly IEnumerator<Wait> enumerator;
    Action<Future<T>>? callback;

    public Future(Func<Promise<T>, IEnumerator<Wait>> work) => enumerator = work(promise);

    public T Result => promise.Result;

    public bool HasException => promise.HasException;

    public Exception Exception => promise.Exception;

    /// <summary>Steps the work to its end. What it throws becomes the future's failure.</summary>
    public IEnumerator<Wait> GetEnumerator()
    {
        while (Step())
            yield return enumerator.Current;
        promise.EndEnumerator();
        if (callback is not null)
            Call(callback);
    }

    /// <summary>Is called when the work ends; at once if it has.</summary>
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
