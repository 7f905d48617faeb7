namespace Nerith.Date;

/// <summary>Holds the states of an outing. Each state enters the next one when it ends.</summary>
public sealed class DateStateManager : Component
{
    public enum StateType { Invalid = -1, OpeningEvent, DateTop, Present, Greeting, SpotLevelUpEvent, EndingEvent, Result }

    [Authored] readonly List<StateInfo> states = [];
    [Authored] readonly StateType startStateType = StateType.OpeningEvent;

    [Authored] public DateShare Share { get; } = null!;

    public bool Launch() => Enter(startStateType);

    /// <summary>Enters a state; false if the outing has no such state.</summary>
    public bool Enter(StateType type)
    {
        var state = GetState(type);
        state?.Enter();
        return state is not null;
    }

    public DateState? GetState(StateType type) => states.Find(info => info.Type == type)?.State.Alive();
}

[AuthoredRecord]
public sealed class StateInfo
{
    [Authored] public DateStateManager.StateType Type { get; set; }

    [Authored] public DateState? State { get; set; }
}
