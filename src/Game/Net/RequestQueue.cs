namespace Nerith.Networking;

/// <summary>
/// Sends requests one at a time, in the order in which they came. The queue ends with the login, so that no late answer
/// reaches the next login. Requests that come after that, on the way to the title, are never sent.
/// </summary>
sealed class RequestQueue : IDisposable
{
    readonly Queue<IRequestObject> waiting = new();
    readonly IDisposable frames;
    IRequestObject? running;

    public RequestQueue() => frames = GameFrames.Every.Subscribe(_ => StartNext());

    public bool IsRunning => running is not null;

    /// <summary>Whether the request that is running is declared to take something from the player.</summary>
    public bool IsSpending => running is { Spends: true };

    public void Enqueue(IRequestObject request) => waiting.Enqueue(request);

    public void Begin(IRequestObject request) =>
        running = running is null ? request : throw new InvalidOperationException("Already running!");

    /// <summary>Lets the next request start, unless another request than the given one is running.</summary>
    public void End(IRequestObject request)
    {
        if (running == request)
            running = null;
    }

    public void Dispose()
    {
        frames.Dispose();
        var dropped = running is null ? waiting.ToList() : [running, .. waiting];
        dropped.ForEach(static request => request.Cancel());
    }

    void StartNext()
    {
        while (running is null && !LevelManager.Instance.IsReturningToTitle && waiting.TryDequeue(out var next))
            if (!next.IsCanceled)
            {
                next.Run();
                return;
            }
    }
}
