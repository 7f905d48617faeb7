namespace Nerith.Engine;

/// <summary>
/// A method that runs over many frames: an iterator whose yields say what to wait for. The first step runs inside
/// the call that starts it. Stopping it runs its finally blocks.
/// </summary>
public sealed class Routine
{
    static readonly Queue<(Routine Routine, int Ticket, int Frame, Func<bool>? Condition)> frames = new();
    static readonly PriorityQueue<(Routine Routine, int Ticket), (double Time, long Order)>[] clocks =
        [new(), new()];
    static long order;

    readonly Stack<IEnumerator<Wait>> steps = new(1);
    readonly Component? owner;
    Routine? previous;
    Routine? next;
    Action? ended;
    IDisposable? waiting;
    int ticket;
    bool isStepping;

    Routine(IEnumerator<Wait> first, Component? owner)
    {
        steps.Push(first);
        this.owner = owner;
        if (owner is null)
            return;
        next = owner.Routines;
        if (next is not null)
            next.previous = this;
        owner.Routines = this;
    }

    public bool IsDone { get; private set; }

    /// <summary>Whether an error, which has been logged, has ended the routine.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Starts a routine that belongs to a component, or one that outlives all scenes.</summary>
    public static Routine Start(IEnumerator<Wait> steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        if (owner is { IsActive: false })
        {
            Log.Error($"{owner} is not active, so its routine {steps.GetType().Name} does not start.");
            routine.Stop();
            return routine;
        }
        routine.Step();
        return routine;
    }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        Forget();
        LeaveOwner();
        // A step that stops its own routine first has to return.
        if (!isStepping)
            End();
    }

    /// <summary>
    /// Runs the action in the frame in which the routine ends or is stopped; at once if it already has.
    /// </summary>
    public void WhenEnded(Action action)
    {
        if (IsDone)
            action();
        else
            ended += action;
    }

    /// <summary>Goes on with all routines whose frame or time has come.</summary>
    internal static void StepAll()
    {
        while (frames.TryPeek(out var entry) && entry.Frame < Time.Frame)
        {
            frames.Dequeue();
            if (entry.Routine.ticket != entry.Ticket)
                continue;
            if (entry.Condition is { } condition && !entry.Routine.Holds(condition))
                frames.Enqueue(entry with { Frame = Time.Frame });
            else
                entry.Routine.Step();
        }
        StepDue(clocks[0], Time.Now);
        StepDue(clocks[1], Time.UnscaledNow);
    }

    internal static void Reset()
    {
        frames.Clear();
        foreach (var clock in clocks)
            clock.Clear();
    }

    static void StepDue(PriorityQueue<(Routine Routine, int Ticket), (double Time, long Order)> clock, double now)
    {
        while (clock.TryPeek(out var entry, out var due) && due.Time <= now)
        {
            clock.Dequeue();
            if (entry.Routine.ticket == entry.Ticket)
                entry.Routine.Step();
        }
    }

    bool Holds(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            Log.Error(error, owner);
            HasFailed = true;
            Stop();
            return false;
        }
    }

    void Step()
    {
        // An owner's routines are stopped one by one, and the end of one must not wake another that has waited for it.
        if (owner is { IsStoppingRoutines: true })
            return;
        Forget();
        while (!IsDone)
        {
            var current = steps.Peek();
            bool goesOn;
            isStepping = true;
            try
            {
                goesOn = current.MoveNext();
            }
            catch (Exception error)
            {
                Log.Error(error, owner);
                HasFailed = true;
                IsDone = true;
                goesOn = false;
            }
            isStepping = false;
            if (IsDone)
                break;
            if (goesOn)
            {
                if (!StartWaiting(current.Current))
                    continue;
                return;
            }
            steps.Pop();
            Guard.Run(current.Dispose, owner);
            IsDone = steps.Count == 0;
        }
        End();
    }

    /// <summary>Queues the routine until its wait ends. False when there is nothing to wait for.</summary>
    bool StartWaiting(Wait wait)
    {
        switch (wait.What)
        {
            case Wait.Kind.Steps:
                steps.Push((IEnumerator<Wait>)wait.Thing!);
                return false;
            case Wait.Kind.End:
                return StartWaiting((Func<Action, IDisposable?>)wait.Thing!);
            case Wait.Kind.Seconds or Wait.Kind.Unscaled when wait.Time > 0:
                var clock = wait.What - Wait.Kind.Seconds;
                var now = clock == 0 ? Time.Now : Time.UnscaledNow;
                clocks[clock].Enqueue((this, ticket), (now + wait.Time, order++));
                return true;
            default:
                frames.Enqueue((this, ticket, Time.Frame, wait.Thing as Func<bool>));
                return true;
        }
    }

    bool StartWaiting(Func<Action, IDisposable?> subscribe)
    {
        var mine = ticket;
        var isOver = false;
        var isCalling = true;
        var subscription = subscribe(() =>
        {
            if (ticket != mine)
                return;
            isOver = true;
            if (!isCalling)
                Step();
        });
        isCalling = false;
        if (isOver)
            subscription?.Dispose();
        else
            waiting = subscription;
        return !isOver;
    }

    /// <summary>Cancels the wait that has begun.</summary>
    void Forget()
    {
        ticket++;
        waiting?.Dispose();
        waiting = null;
    }

    void LeaveOwner()
    {
        if (previous is not null)
            previous.next = next;
        else if (owner?.Routines == this)
            owner.Routines = next;
        if (next is not null)
            next.previous = previous;
        previous = null;
        next = null;
    }

    void End()
    {
        LeaveOwner();
        while (steps.TryPop(out var left))
            Guard.Run(left.Dispose, owner);
        var calls = ended;
        ended = null;
        Guard.Raise(calls, owner);
    }
}
