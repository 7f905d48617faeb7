using Nerith.Networking;

namespace Nerith.General;

/// <summary>Operators that the stream library lacks.</summary>
public static partial class ObservableEx
{
    /// <summary>Ends the stream when the component's object is destroyed.</summary>
    public static Observable<T> TakeUntilDestroy<T>(this Observable<T> source, Component owner) =>
        source.TakeUntil(Observable.Create<Unit>(destroyed =>
        {
            owner.Node.WhenDestroyed(() => destroyed.OnNext(Unit.Default));
            return Disposable.Empty;
        }));

    /// <summary>
    /// Subscribes to the source again after a failure that <paramref name="accepts"/> allows, until it has been tried
    /// <paramref name="attempts"/> times.
    /// </summary>
    public static Observable<T> OnErrorRetry<T>(this Observable<T> source, Func<Exception, bool> accepts, int attempts,
        TimeSpan delay)
    {
        return Attempt(1);

        Observable<T> Attempt(int number) => source.Catch((Exception error) =>
        {
            if (!accepts(error) || number >= attempts)
                return Observable.Throw<T>(error);
            var next = Attempt(number + 1);
            return delay > TimeSpan.Zero ? Observable.Timer(delay, GameClock.Unscaled).SelectMany(_ => next) : next;
        });
    }

    /// <summary>Makes the stream fail as soon as the server can't be reached. Nothing calls it.</summary>
    public static Observable<T> CheckReachablity<T>(this Observable<T> source) =>
        Observable.Create<T>(observer => Disposable.Combine(
        source.Subscribe(observer.OnNext, observer.OnErrorResume, observer.OnCompleted),
        GameFrames.Every.Subscribe(_ => CheckReachability(observer))));

    /// <summary>Adds the items one by one, so that observers get an event for each.</summary>
    public static void AddRange<T>(this ICollection<T> collection, IEnumerable<T> items)
    {
        foreach (var item in items)
            collection.Add(item);
    }

    /// <summary>The items in the order of a key. The collection stays as it is.</summary>
    public static List<T> SortValues<T>(this IEnumerable<T> collection, Func<T, int> key) => [.. collection.OrderBy(key)];

    /// <summary>Counts from each value to the next over some seconds. The first one passes at once.</summary>
    public static Observable<int> Lerp(this Observable<int> source, float duration) =>
        source.Scan((From: (int?)null, To: (int?)null), static (last, value) => (last.To, value))
            .Select(step =>
                step.From is { } from ? Lerp(from, step.To!.Value, duration) : Observable.Return(step.To!.Value))
            .Switch();

    public static Observable<int> Lerp(int start, int end, float duration) => Observable.Create<int>(observer =>
    {
        var routine = Routine.Start(LerpValueCoroutine(observer, start, end, duration));
        return Disposable.Create(routine.Stop);
    });

    static void CheckReachability<T>(Observer<T> observer)
    {
        if (ReachabilityManager.GetCurrentReachability() == Reachability.NotReachable)
            observer.OnCompleted(new CanNotReachableException("This machine is in no network."));
    }

    static IEnumerator<Wait> LerpValueCoroutine(Observer<int> observer, int start, int end, float duration)
    {
        for (var elapsed = 0f; elapsed < duration;)
        {
            yield return Wait.Frame;
            elapsed += Time.Delta;
            observer.OnNext((int)MathF.Floor(start + (end - start) * Math.Clamp(elapsed / duration, 0, 1)));
        }
        observer.OnNext(end);
        observer.OnCompleted();
    }
}
