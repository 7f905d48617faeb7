namespace Nerith.Engine;

/// <summary>The download of one bundle. It goes on as long as anyone waits for it.</summary>
sealed class BundleTransfer
{
    readonly TaskCompletionSource done = new(TaskCreationOptions.RunContinuationsAsynchronously);
    WebExchange? exchange;
    int waiting = 1;

    public Task Done => done.Task;

    public long Received => exchange?.Received ?? 0;

    /// <summary>Waits for the transfer too. False when everyone else has left and it is ending.</summary>
    public bool Join()
    {
        lock (done)
        {
            if (waiting == 0)
                return false;
            waiting++;
            return true;
        }
    }

    public void Leave()
    {
        lock (done)
        {
            waiting--;
            if (waiting == 0)
                exchange?.Abort();
        }
    }

    public void Start(Func<Task> bring) => PendingWork.Run(async () =>
    {
        try
        {
            await bring().ConfigureAwait(false);
            done.SetResult();
        }
        catch (Exception error)
        {
            done.SetException(error);
        }
    });

    public Task<WebResult> Run(WebExchange next)
    {
        lock (done)
        {
            exchange = next;
            if (waiting == 0)
                next.Abort();
        }
        return next.SendAsync();
    }
}
