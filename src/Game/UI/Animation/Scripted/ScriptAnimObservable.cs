namespace Nerith.UI;

/// <summary>Tells when a track starts, reaches an end or is over. Subscriptions end with the run.</summary>
public sealed class ScriptAnimObservable : Observable<ScriptAnimTiming>
{
    Subject<ScriptAnimTiming>? observers;

    public void SendTiming(ScriptAnimTiming timing)
    {
        var told = observers;
        if (timing == ScriptAnimTiming.Complete)
            observers = null;
        told?.OnNext(timing);
        if (timing == ScriptAnimTiming.Complete)
            told?.OnCompleted();
    }

    protected override IDisposable SubscribeCore(Observer<ScriptAnimTiming> observer) =>
        (observers ??= new()).Subscribe(observer.Wrap());
}

public enum ScriptAnimTiming
{
    /// <summary>A run begins.</summary>
    Start,
    /// <summary>The track has reached rate 1.</summary>
    Top,
    /// <summary>The track is back at rate 0.</summary>
    Bottom,
    /// <summary>The run is over.</summary>
    Complete
}
