namespace Nerith.Ebbet;

/// <summary>Gives 0 at once, then a value of the curve in every frame, and ends with 1.</summary>
public sealed class EasingObservable(EasingPattern pattern, float duration = 1) : Observable<float>
{
    protected override IDisposable SubscribeCore(Observer<float> observer)
    {
        observer.OnNext(0);
        var easing = new Easing();
        easing.SetOnUpdate(observer.OnNext);
        easing.SetFinishEvent(observer.OnCompleted);
        easing.Start(pattern, duration, 0, 1);
        return easing.Ended ? Disposable.Empty : Observable.EveryUpdate().Subscribe(_ => easing.Update(Time.Delta));
    }
}
