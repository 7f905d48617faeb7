namespace Nerith.Engine;

/// <summary>Counts frames for observables: "next frame", "every frame" and delays in frames.</summary>
public sealed class GameFrames : FrameProvider
{
    readonly List<IFrameRunnerWorkItem?> items = [];

    public static GameFrames Instance { get; } = new();

    /// <summary>One signal in every frame, after the components' updates.</summary>
    public static Observable<Unit> Every => Observable.EveryUpdate(Instance);

    public override long GetFrameCount() => Time.Frame;

    public override void Register(IFrameRunnerWorkItem callback) => items.Add(callback);

    internal void Step()
    {
        // What registers during the pass is called from the next frame on.
        for (int i = 0, count = items.Count; i < count; i++)
        {
            try
            {
                if (items[i]?.MoveNext(Time.Frame) != true)
                    items[i] = null;
            }
            catch (Exception error)
            {
                Log.Error(error);
            }
        }
        items.RemoveAll(static item => item is null);
    }

    internal void Reset() => items.Clear();
}

/// <summary>The game's time for observables and tasks: timers fire in the frame in which their time has come.</summary>
public sealed class GameClock : TimeProvider
{
    readonly PriorityQueue<(Timer Timer, int Ticket), (double Time, long Order)> timers = new();
    readonly Func<double> now;
    long order;

    GameClock(Func<double> now) => this.now = now;

    /// <summary>Slows and stops with the time scale.</summary>
    public static GameClock Scaled { get; } = new(() => Time.Now);

    public static GameClock Unscaled { get; } = new(() => Time.UnscaledNow);

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => (long)(now() * TimeSpan.TicksPerSecond);

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddSeconds(now());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    internal void Step()
    {
        while (timers.TryPeek(out var entry, out var due) && due.Time <= now())
        {
            timers.Dequeue();
            entry.Timer.Fire(entry.Ticket, due.Time);
        }
    }

    internal void Reset() => timers.Clear();

    sealed class Timer(GameClock clock, TimerCallback callback, object? state) : ITimer
    {
        TimeSpan period;
        int ticket;

        public bool Change(TimeSpan dueTime, TimeSpan every)
        {
            ticket++;
            period = every;
            if (dueTime != Timeout.InfiniteTimeSpan)
                Plan(clock.now() + Math.Max(dueTime.TotalSeconds, double.Epsilon));
            return true;
        }

        public void Fire(int of, double due)
        {
            if (of != ticket)
                return;
            if (period > TimeSpan.Zero)
                Plan(due + period.TotalSeconds);
            Guard.Run(() => callback(state));
        }

        void Plan(double time) => clock.timers.Enqueue((this, ticket), (time, clock.order++));

        public void Dispose() => ticket++;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}

public static class StreamExtensions
{
    /// <summary>Ends a subscription when the component is destroyed.</summary>
    public static T AddTo<T>(this T subscription, Component owner) where T : IDisposable
    {
        owner.Node.WhenDestroyed(subscription.Dispose);
        return subscription;
    }

    /// <summary>Ends a subscription when the object is destroyed.</summary>
    public static T AddTo<T>(this T subscription, Scenode owner) where T : IDisposable
    {
        owner.WhenDestroyed(subscription.Dispose);
        return subscription;
    }
}
