namespace Nerith.Test.Network;

/// <summary>
/// The operations of one area of the game server: public properties are what they send, public methods send it. One request of an area
/// runs at a time; presses meanwhile do nothing.
/// </summary>
public abstract class NetworkAPIBase
{
    bool running;

    public bool IsRunning() => running;

    /// <summary>However the request ends, the area is free again.</summary>
    protected void Exe<T>(Func<Observable<T>> request, Action<T>? completed = null)
    {
        if (running)
            return;
        running = true;
        Observable.Defer(request).Do(onDispose: () => running = false).Subscribe(answer => completed?.Invoke(answer));
    }
}
