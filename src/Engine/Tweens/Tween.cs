namespace Nerith.Engine;

/// <summary>
/// A change that runs by itself until it is done, such as <c>group.FadeTo(1, 0.4f).Ease(Ease.SineOut)</c>. It starts
/// from the value that its target has when the delay is over. Tweens step, and so complete, in the order in which they
/// were made.
/// </summary>
public abstract class Tween
{
    /// <summary>Seconds by which a tween may end early, so that rounding never costs a frame.</summary>
    const double Tolerance = 1e-5;

    static readonly List<Tween> all = [];

    readonly int born = Time.Frame;
    Ease ease;
    Curve? curve;
    double delay;
    int passes = 1;
    double pause, passedUnseen;
    bool isUnscaled, isPaused, isNested, isStarted, isAtEnd;
    double position = -1;

    private protected Tween(double seconds, Ease ease, IDestroyable? owner)
    {
        Length = Math.Max(seconds, 0);
        this.ease = ease;
        Owner = owner;
        all.Add(this);
    }

    /// <summary>Raised when the tween has reached its end, by itself or because it was told to.</summary>
    public event Action? Completed;

    /// <summary>Raised when the tween is over, whether it has completed or not; after <see cref="Completed"/>.</summary>
    public event Action? Killed;

    /// <summary>The object or component with which the tween ends.</summary>
    public IDestroyable? Owner { get; private set; }

    public bool IsAlive { get; private set; } = true;

    /// <summary>Neither over nor paused.</summary>
    public bool IsPlaying => IsAlive && !isPaused;

    /// <summary>Seconds from the start to the end, delay and passes included.</summary>
    public double Duration => passes < 0 ? double.PositiveInfinity : delay + Length * passes;

    /// <summary>Seconds of one pass.</summary>
    private protected double Length { get; set; }

    private protected LoopKind Kind { get; private set; }

    public static Tween Value(float from, float to, float seconds, Action<float> set) =>
        new ValueTween<float>(() => from, set, to, seconds, float.Lerp, null);

    /// <summary>A tween that runs through whole numbers.</summary>
    public static Tween Count(int from, int to, float seconds, Action<int> set) =>
        new ValueTween<int>(() => from, set, to, seconds,
            static (from, to, share) => (int)Math.Round(from + ((double)to - from) * share), null);

    public Tween Ease(Ease by)
    {
        ease = by;
        curve = null;
        return this;
    }

    /// <summary>Eases by a curve that leads from 0 to 1 in one second.</summary>
    public Tween Ease(Curve by)
    {
        curve = by;
        return this;
    }

    public Tween Delay(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Runs several passes; −1 never ends.</summary>
    public Tween Loop(int count, LoopKind kind = LoopKind.Restart)
    {
        passes = count;
        Kind = kind;
        return this;
    }

    /// <summary>Runs on while game time is slowed or held.</summary>
    public Tween Unscaled()
    {
        isUnscaled = true;
        return this;
    }

    /// <summary>Ties the tween to an object: it ends with that, and outlives scene changes if that does.</summary>
    public Tween For(IDestroyable owner)
    {
        Owner = owner;
        return this;
    }

    /// <summary>Changes the target at most once in so many seconds, where every new picture is slow to draw.</summary>
    public Tween Coarsely(float seconds)
    {
        pause = seconds;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        Completed += action;
        return this;
    }

    public Tween OnKill(Action action)
    {
        Killed += action;
        return this;
    }

    public void Play() => isPaused = false;

    public void Pause() => isPaused = true;

    /// <summary>Ends the tween where it stands, or first moves it to its end. An endless one has no end.</summary>
    public void Kill(bool complete = false)
    {
        if (complete && IsAlive && passes >= 0 && Owner is not { IsAlive: false })
            GoTo(Duration);
        End();
    }

    /// <summary>Ends all tweens but those of objects that outlive scenes.</summary>
    public static void KillAll(bool complete = false)
    {
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i] is { isNested: false, IsKept: false } tween)
                tween.Kill(complete);
    }

    /// <summary>A stream that gives one value when the tween completes, and ends when it is over.</summary>
    public Observable<Unit> AsObservable() => Observable.Create<Unit, Tween>(this, static (observer, tween) =>
    {
        void Complete() => observer.OnNext(Unit.Default);
        void End() => observer.OnCompleted();
        tween.Completed += Complete;
        tween.WhenEnded(End);
        return Disposable.Create(() =>
        {
            tween.Completed -= Complete;
            tween.Killed -= End;
        });
    });

    internal void WhenEnded(Action action)
    {
        if (IsAlive)
            Killed += action;
        else
            action();
    }

    internal static void StepAll()
    {
        // What is made during the pass begins in the next frame.
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i] is { isNested: false, IsAlive: true } tween)
                tween.Step();
        all.RemoveAll(static tween => tween.isNested || !tween.IsAlive);
    }

    internal static void Reset() => all.Clear();

    /// <summary>Called before the first change, to remember the target's value.</summary>
    private protected abstract void Begin();

    /// <summary>Applies a pass at an eased share of its length.</summary>
    private protected abstract void Show(int pass, double share);

    private protected virtual void End()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Guard.Raise(Killed, Owner);
    }

    /// <summary>Marks a tween as part of this sequence, which from now on advances it.</summary>
    private protected void Nest(Tween child) => child.isNested = true;

    /// <summary>
    /// Moves to a time since the start, forwards or backwards. Below zero lies the state before the start.
    /// </summary>
    internal void GoTo(double time)
    {
        var staysBefore = time < 0 && position < 0;
        var staysAtEnd = time >= 0 && isAtEnd && time >= Duration;
        if (staysBefore || staysAtEnd)
            return;
        position = time;
        var inPasses = time - delay;
        if (inPasses >= -Tolerance || isStarted)
        {
            if (!isStarted)
                Begin();
            isStarted = true;
            var (pass, share) = Locate(Math.Max(inPasses, 0));
            if (Kind == LoopKind.PingPong && pass % 2 != 0)
                share = 1 - share;
            Show(pass, curve?.At((float)share) ?? (ease == Engine.Ease.Linear ? share : ease.At((float)share)));
        }
        var wasAtEnd = isAtEnd;
        isAtEnd = time >= Duration - Tolerance;
        if (isAtEnd && !wasAtEnd && IsAlive)
            Guard.Raise(Completed, Owner);
    }

    (int Pass, double Share) Locate(double time)
    {
        if (passes >= 0 && time >= Length * passes - Tolerance)
            return (Math.Max(passes - 1, 0), 1);
        if (Length == 0)
            return (0, 1);
        var pass = (int)((time + Tolerance) / Length);
        return (pass, Math.Max(time / Length - pass, 0));
    }

    void Step()
    {
        if (Owner is { IsAlive: false })
        {
            End();
            return;
        }
        if (isPaused)
            return;
        try
        {
            // The frame in which a tween is made shows its start.
            if (born != Time.Frame)
                passedUnseen += isUnscaled ? Time.UnscaledDelta : Time.Delta;
            if (passedUnseen < pause - Tolerance && position >= 0)
                return;
            GoTo(Math.Max(position, 0) + passedUnseen);
            passedUnseen = 0;
        }
        catch (Exception error)
        {
            Log.Error(error, Owner);
            isAtEnd = true;
        }
        if (isAtEnd)
            End();
    }

    bool IsKept => (Owner as Scenode ?? (Owner as Component)?.Node)?.Scene == Scenes.Kept;
}

/// <summary>What a repeated tween does after a pass: start again, run back, or go on by the same change.</summary>
public enum LoopKind { Restart, PingPong, Incremental }
