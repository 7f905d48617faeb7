namespace Nerith.Photo;

/// <summary>Tells its observers of one value after the other. Who joins or leaves meanwhile is considered from the next one on.</summary>
public sealed class PhotoTimingObservable<T>
{
    public List<Observer<T>> Observers { get; } = [];

    /// <summary>Disposing the answer ends the subscription.</summary>
    public IDisposable Subscribe(Observer<T> observer)
    {
        Observers.Add(observer);
        return Disposable.Create(() => Observers.Remove(observer));
    }

    public void Send(T value)
    {
        foreach (var observer in Observers.ToList())
            observer.OnNext(value);
    }

    /// <summary>The observers stay subscribed.</summary>
    public void Complete(T value)
    {
        foreach (var observer in Observers.ToList())
            observer.OnCompleted(Result.Success);
    }
}

/// <summary>The steps in which a heroine comes into the studio.</summary>
public enum CharacterLoadTiming
{
    CharacterLoadStart, CharacterLoadFinish, CharacterAnimatorLoadStart, CharacterAnimatorLoadFinish,
    CharacterAnimationLoadStart, CharacterAnimationLoadFinish
}
