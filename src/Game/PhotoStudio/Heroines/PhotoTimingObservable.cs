namespace Nerith.Photo;

/// <summary>
/// Sends values to its observers. An observer that joins or leaves while a value is sent does so from the next value on.
/// </summary>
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
