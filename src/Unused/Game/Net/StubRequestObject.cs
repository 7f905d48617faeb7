namespace Nerith.Networking;

/// <summary>
/// Stands in for a call that the server has no answer to yet: it goes nowhere, and comes to its subscriber after two
/// seconds, so that a screen can be tried out with its waiting.
/// </summary>
public sealed class StubRequestObject<T> : Observable<StubRequestObject<T>>, IRequestObject
{
    static readonly TimeSpan delay = TimeSpan.FromSeconds(2);

    public bool IsCanceled => false;

    public void Run() { }

    public void Cancel() { }

    protected override IDisposable SubscribeCore(Observer<StubRequestObject<T>> observer) =>
        Observable.Timer(delay, GameClock.Unscaled).Subscribe(_ =>
        {
            observer.OnNext(this);
            observer.OnCompleted();
        });
}
