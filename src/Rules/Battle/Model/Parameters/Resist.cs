namespace Nerith.Battle;

/// <summary>A resistance that a skill gives for a while; below zero it is a weakness.</summary>
public abstract class Resist<TDuration>(ResistCategory category) : IResist where TDuration : ITurnBasedDuration, new()
{
    readonly TDuration duration = new();
    Permillage value;

    public ResistCategory Category => category;
    public abstract int Type { get; }
    public Permillage Value => duration.HasExpired ? Permillage.Zero : value;
    public IReadOnlyTurnBasedDuration Duration => duration;

    public bool Set(int turn, Permillage value)
    {
        if (!duration.HasExpired && this.value >= value)
            return false;
        this.value = value;
        duration.SetDuration(turn);
        duration.Begin();
        return true;
    }

    public void Reset()
    {
        value = Permillage.Zero;
        duration.Reset();
        duration.SetDuration(0);
    }

    public IDisposable Observe(ICharacterStatus source) => duration.Observe(source);

    public void Dispose() => duration.Dispose();
}

/// <summary>Softens the damage of one element.</summary>
public sealed class ElementResist<TDuration>(eElementType element) : Resist<TDuration>(ResistCategory.Element)
    where TDuration : ITurnBasedDuration, new()
{
    public override int Type => (int)element;
}

/// <summary>Makes one bad state less likely.</summary>
public sealed class StateResist<TDuration>(StateType stateType) : Resist<TDuration>(ResistCategory.State)
    where TDuration : ITurnBasedDuration, new()
{
    public override int Type => (int)stateType;
}

/// <summary>Whether a resistance is against an element or a state.</summary>
public enum ResistCategory { Element = 1, State }

/// <summary>A resistance of a unit, against one element or state.</summary>
public interface IResist : ICharacterStatusObserver
{
    ResistCategory Category { get; }

    /// <summary>The number of the element or the state that is resisted.</summary>
    int Type { get; }

    /// <summary>The rate of the resistance; zero once its turns have run out.</summary>
    Permillage Value { get; }

    IReadOnlyTurnBasedDuration Duration { get; }

    /// <summary>
    /// Sets the rate for so many turns. While an earlier one is running, only a higher rate replaces it, however long
    /// either lasts.
    /// </summary>
    bool Set(int turn, Permillage value);

    void Reset();
}
