namespace Nerith.Engine;

/// <summary>
/// A load or transfer in the background. It ends exactly once: with a value, with null, or with an error. It never ends
/// inside the call that starts it, but at the beginning of a later frame.
/// </summary>
public abstract class Pending
{
    private protected readonly PendingWork.Work work = PendingWork.Begin();

    public bool IsDone { get; private protected set; }

    public Exception? Error { get; private protected set; }

    /// <summary>How much of the work is done, from 0 to 1, as far as that is known.</summary>
    public float Progress { get; set; }

    /// <summary>
    /// Runs the action when the work has ended; in a later frame, or in the next if it has ended already.
    /// </summary>
    internal abstract void WhenDone(Action action);
}

public sealed class Pending<T> : Pending
{
    Action<Pending<T>>? finished;
    int ends;

    /// <summary>
    /// The result. Null until the work has ended, when it failed, and when there was nothing to find.
    /// </summary>
    public T? Value { get; private set; }

    /// <summary>Raised once. Whoever subscribes after the end is called in the next frame.</summary>
    public event Action<Pending<T>> Finished
    {
        add
        {
            if (IsDone)
                MainThread.Post(() => value(this));
            else
                finished += value;
        }
        remove => finished -= value;
    }

    /// <summary>Ends the work from any thread. Only the first end counts.</summary>
    public void Finish(T? value) => End(value, null);

    public void Fail(Exception error) => End(default, error);

    /// <summary>A stream of the value, or of the error. Unsubscribing does not stop the work.</summary>
    public Observable<T?> AsObservable() => Observable.Create<T?, Pending<T>>(this, static (observer, pending) =>
    {
        var isWanted = true;
        pending.Finished += _ =>
        {
            if (!isWanted)
                return;
            if (pending.Error is { } error)
            {
                observer.OnCompleted(Result.Failure(error));
                return;
            }
            observer.OnNext(pending.Value);
            observer.OnCompleted();
        };
        return Disposable.Create(() => isWanted = false);
    });

    public Task<T?> AsTask()
    {
        var source = new TaskCompletionSource<T?>(TaskCreationOptions.RunContinuationsAsynchronously);
        Finished += _ =>
        {
            if (Error is { } error)
                source.SetException(error);
            else
                source.SetResult(Value);
        };
        return source.Task;
    }

    public static Pending<T> From(Task<T?> task)
    {
        var pending = new Pending<T>();
        task.ContinueWith(done =>
        {
            if (done.IsCompletedSuccessfully)
                pending.Finish(done.Result);
            else
                pending.Fail(done.Exception?.GetBaseException() ?? new OperationCanceledException());
        }, TaskContinuationOptions.ExecuteSynchronously);
        return pending;
    }

    internal override void WhenDone(Action action) => Finished += _ => action();

    void End(T? value, Exception? error)
    {
        if (Interlocked.Exchange(ref ends, 1) != 0)
            return;
        MainThread.Post(() =>
        {
            if (work.Abandoned.IsCancellationRequested)
                return;
            Value = value;
            Error = error;
            IsDone = true;
            Progress = 1;
            var calls = finished;
            finished = null;
            Guard.Raise(calls, this);
        });
        // A loop that runs faster than real time waits as long as work is pending. Released any earlier, it would go on
        // before the end is posted.
        work.Dispose();
    }
}
