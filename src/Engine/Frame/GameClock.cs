namespace Nerith.Engine;

/// <summary>The game's time for observables and tasks: timers fire in the frame in which their time has come.</summary>
public sealed class GameClock : TimeProvider
{
    readonly PriorityQueue<(Timer Timer, int Ticket), (double Time, long Order)> timers = new();
    readonly Func<double> now;
    long order;
    bool isFiring;

    GameClock(Func<double> now) => this.now = now;

    /// <summary>The clock that slows and stops with <see cref="Time.Scale"/>.</summary>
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
        isFiring = true;
        while (timers.TryPeek(out var entry, out var due) && due.Time <= now())
        {
            timers.Dequeue();
            entry.Timer.Fire(entry.Ticket, due.Time);
        }
        isFiring = false;
    }

    internal void Reset() => timers.Clear();

    sealed class Timer(GameClock clock, TimerCallback callback, object? state) : ITimer
    {
        (TimerCallback Callback, object? State)? call = (callback, state);
        TimeSpan period;
        int ticket;

        public bool Change(TimeSpan dueTime, TimeSpan every)
        {
            ticket++;
            period = every;
            // A timer that sets itself again without a delay would never let the frame end.
            var earliest = clock.isFiring ? Math.BitIncrement(clock.now()) : clock.now();
            if (dueTime != Timeout.InfiniteTimeSpan)
                Plan(Math.Max(clock.now() + dueTime.TotalSeconds, earliest));
            return true;
        }

        public void Fire(int planned, double due)
        {
            if (planned != ticket || call is not { } wanted)
                return;
            if (period > TimeSpan.Zero)
                Plan(due + period.TotalSeconds);
            Guard.Run(static call => call.Callback(call.State), wanted);
        }

        void Plan(double time) => clock.timers.Enqueue((this, ticket), (time, clock.order++));

        /// <summary>
        /// The timer stays in the queue until its time, so it drops its callback: a time-out would keep a whole scene
        /// in memory.
        /// </summary>
        public void Dispose() => call = null;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
