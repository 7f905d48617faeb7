namespace Nerith.Battle;

/// <summary>
/// The states of one unit, oldest first. It begins them, and ends them when they run out or are removed.
/// </summary>
public sealed class StateController(int capacity) : IDisposable
{
    readonly List<StateInfo> states = [];

    public int Capacity => capacity;

    /// <summary>A unit that is full takes nothing, and no chance is drawn for it.</summary>
    /// <param name="rate">The chance in thousandths.</param>
    public IViewCommand AddState<T>(T state, int rate) where T : class, IState
    {
        if (states.Count >= capacity || !new Permillage(rate).Draw(state.Parent.Random))
            return ViewCommand.Null;
        if (state is not ISingleState<T> single || GetStateByType(state.Type) is not T held)
            return AddStateCore(state);
        return single.CanOverride(held)
            ? new ParallelViewCommand(RemoveState(held), AddStateCore(state))
            : ViewCommand.Null;
    }

    public IViewCommand RemoveState(IState state)
    {
        var index = states.FindIndex(info => info.State == state);
        return index >= 0 ? RemoveStateCore(index) : throw new ArgumentException("state");
    }

    public IViewCommand RemoveStatesByType(StateCategory type) => RemoveNewestFirst(type);

    public IViewCommand RemoveAllStates() => RemoveNewestFirst(category: null);

    public List<IState> GetStates() => states.ConvertAll(static info => info.State);

    public int GetStateCountByCategory(StateCategory category)
    {
        var count = 0;
        foreach (var info in states)
            if (info.State.Category == category)
                count++;
        return count;
    }

    public bool HavingStateByCategory(StateCategory category) => GetStateCountByCategory(category) > 0;

    public bool HavingStateByType(StateType type) => GetStateByType(type) is not null;

    /// <summary>The oldest state of a type; null if the unit has none.</summary>
    public IState? GetStateByType(StateType type)
    {
        foreach (var info in states)
            if (info.State.Type == type)
                return info.State;
        return null;
    }

    /// <summary>Drops all states without running what happens when a state ends.</summary>
    public void Dispose()
    {
        foreach (var info in states)
            info.Expiry.Dispose();
        states.Clear();
    }

    IViewCommand AddStateCore(IState state)
    {
        states.Add(new(state, state.Duration.OnExpired.Add(() => RemoveState(state))));
        return state.OnStateBegin();
    }

    IViewCommand RemoveStateCore(int index)
    {
        var (state, expiry) = states[index];
        expiry.Dispose();
        states.RemoveAt(index);
        return state.OnStateEnd();
    }

    ParallelViewCommand RemoveNewestFirst(StateCategory? category)
    {
        var commands = new ParallelViewCommand();
        for (var i = states.Count - 1; i >= 0; i--)
            if (category is null || states[i].State.Category == category)
                commands.Add(RemoveStateCore(i));
        return commands;
    }

    readonly record struct StateInfo(IState State, IDisposable Expiry);
}
