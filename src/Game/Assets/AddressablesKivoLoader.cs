using Nerith.Download;

namespace Nerith;

public static partial class ResourceLoader
{
    /// <summary>
    /// Loads one asset for one subscriber, and tries again after failures that the player can settle. If the subscriber
    /// has unsubscribed by then, the asset is released.
    /// </summary>
    sealed class AddressablesKivoLoader<T> : Observable<T>, IDisposable where T : class
    {
        readonly string path;
        readonly Func<Pending<T>> load;
        readonly Action<T> release;
        Observer<T>? observer;
        Pending<T>? ended;
        bool isUnsubscribed;

        public AddressablesKivoLoader(string path, Func<Pending<T>> load, Action<T> release)
        {
            (this.path, this.load, this.release) = (path, load, release);
            Run();
        }

        public void Dispose()
        {
            observer = null;
            isUnsubscribed = true;
        }

        protected override IDisposable SubscribeCore(Observer<T> subscriber)
        {
            observer = subscriber;
            if (ended is not null)
                Deliver(ended.Value);
            return this;
        }

        void Run()
        {
            OnStart?.Invoke(path);
            load().Finished += CompleteEvent;
        }

        void CompleteEvent(Pending<T> attempt)
        {
            if (isUnsubscribed)
            {
                if (attempt.Value is { } unwanted)
                    release(unwanted);
                return;
            }
            if (attempt.Error is { } error && LoadTrouble.Settle(error, Retry))
                return;
            ended = attempt;
            if (observer is not null)
                Deliver(attempt.Value);
        }

        void Retry()
        {
            if (!isUnsubscribed)
                Run();
        }

        void Deliver(T? asset)
        {
            var subscriber = observer!;
            if (asset is not null)
            {
                subscriber.OnNext(asset);
                OnFinish?.Invoke(path);
            }
            subscriber.OnCompleted();
        }
    }
}

/// <summary>
/// Tells the player of failed loads. A lost connection fails many at once; they share one dialog and its answer.
/// </summary>
static class LoadTrouble
{
    static readonly PerLogin<List<Action>> retries = new(static () => []);
    static readonly PerLogin<bool> isGivenUp = new(static () => false);

    /// <summary>
    /// Tells the player of a failed load. Returns true if the load is tried again when the player has confirmed, and
    /// false if the game goes back to the title.
    /// </summary>
    public static bool Settle(Exception error, Action retry)
    {
        var failure = error as AssetException;
        if (!AssetBundleUtility.IsNoDiskSpace(failure) && !AssetBundleUtility.IsNetworkProblem(failure))
        {
            GiveUp(error);
            return false;
        }
        Log.Warn(error.Message);
        var waiting = retries.Value;
        waiting.Add(retry);
        if (waiting.Count == 1)
            AssetBundleUtility.FailureDialog(error).Subscribe(_ =>
            {
                retries.Reset();
                waiting.ForEach(static again => again());
            });
        return true;
    }

    static void GiveUp(Exception error)
    {
        Log.Error(error.Message);
        if (isGivenUp.Value)
            return;
        isGivenUp.Value = true;
        Dialog.Instance.ErrorAssetBundleDownloadDialog().Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
    }
}
