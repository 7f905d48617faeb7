namespace Nerith.Battle;

/// <summary>
/// Counts something that happens to a unit, and raises an event once when it has happened often enough. It starts out
/// expired.
/// </summary>
public abstract class TurnBasedDuration(int length) : ITurnBasedDuration
{
    Event? onExpired;

    public IMultiDelegate<OnEvent> OnExpired => onExpired ??= new();
    public bool HasExpired { get; private set; } = true;
    public int RemainingTurn => Math.Max(duration - count, 0);
    public int count { get; set; }
    public int duration { get; private set; } = length;
    public Action? progressEvent { get; set; }

    public void SetDuration(int turn) => duration = turn;

    public void SetProgressEvent(Action? progressEvent) => this.progressEvent = progressEvent;

    public virtual void Begin() => HasExpired = false;

    public virtual void Reset()
    {
        HasExpired = true;
        count = 0;
    }

    public abstract IDisposable Observe(ICharacterStatus source);

    public void Dispose()
    {
        onExpired?.Dispose();
        onExpired = null;
    }

    protected IViewCommand CountOne()
    {
        count++;
        progressEvent?.Invoke();
        return TestExpiry();
    }

    protected IViewCommand TestExpiry()
    {
        var wasRunning = !HasExpired;
        HasExpired = count >= duration;
        return wasRunning && HasExpired && onExpired is not null ? onExpired.Execute() : ViewCommand.Null;
    }
}

/// <summary>Counts the ends of a unit's turns, which come also when it could not act.</summary>
public sealed class EndOfTurn(int turn) : TurnBasedDuration(turn)
{
    public EndOfTurn() : this(0) { }

    public override IDisposable Observe(ICharacterStatus source) => source.Events.TurnEnd.Add(CountOne);
}

/// <summary>Lasts through the next turn that its holder loses, and ends when the one after that begins.</summary>
public sealed class Opening() : TurnBasedDuration(1)
{
    public bool HasLostTurn { get; private set; }

    public override IDisposable Observe(ICharacterStatus source) =>
        source.Events.TurnEnd.Add(OnTurnEnd).And(source.Events.CharacterInputBegin.Add(() => HasLostTurn ? CountOne() : ViewCommand.Null));

    IViewCommand OnTurnEnd()
    {
        HasLostTurn = true;
        return ViewCommand.Null;
    }
}

/// <summary>Counts the times that a unit is picked.</summary>
public sealed class BeginOfCharacterInput(int turn) : TurnBasedDuration(turn)
{
    public BeginOfCharacterInput() : this(0) { }

    public override IDisposable Observe(ICharacterStatus source) => source.Events.CharacterInputBegin.Add(CountOne);
}

/// <summary>Counts the uses that its owner reports.</summary>
public sealed class EndOfTimes(int times) : TurnBasedDuration(times)
{
    public EndOfTimes() : this(0) { }

    public IViewCommand OnTimes() => CountOne();

    public override IDisposable Observe(ICharacterStatus source) => Subscription.Empty;
}

/// <summary>Counts a unit's completed actions. The action during which it begins is not one of them.</summary>
public sealed class EndOfAction(int turn) : TurnBasedDuration(turn)
{
    bool isActing;

    public EndOfAction() : this(0) { }

    public override void Begin()
    {
        Reset();
        base.Begin();
    }

    public override void Reset()
    {
        base.Reset();
        isActing = false;
    }

    public override IDisposable Observe(ICharacterStatus source) =>
        source.Events.BeforeAction.Add(OnBeforeAction).And(source.Events.AfterAction.Add(OnAfterAction));

    IViewCommand OnBeforeAction()
    {
        isActing = true;
        return ViewCommand.Null;
    }

    IViewCommand OnAfterAction()
    {
        if (!isActing)
            return TestExpiry();
        isActing = false;
        return CountOne();
    }
}

/// <summary>Whether a counter stance lasts for so many uses or so many turns.</summary>
public enum DurationType { Times, Turn }

/// <summary>How long something lasts, for those who only watch it.</summary>
public interface IReadOnlyDuration : IDisposable
{
    IMultiDelegate<OnEvent> OnExpired { get; }
    bool HasExpired { get; }
}

/// <summary>A number of turns, for those who only watch it.</summary>
public interface IReadOnlyTurnBasedDuration : IReadOnlyDuration
{
    int RemainingTurn { get; }
}

/// <summary>How long something lasts.</summary>
public interface IDuration : IReadOnlyDuration, ICharacterStatusObserver
{
    void Begin();

    /// <summary>Ends it without raising <see cref="IReadOnlyDuration.OnExpired"/>.</summary>
    void Reset();
}

/// <summary>A number of turns that counts down at a moment of the holder's choice.</summary>
public interface ITurnBasedDuration : IDuration, IReadOnlyTurnBasedDuration
{
    int count { get; set; }
    int duration { get; }

    /// <summary>Called at every count.</summary>
    Action? progressEvent { get; set; }

    void SetDuration(int turn);

    void SetProgressEvent(Action? progressEvent);
}
