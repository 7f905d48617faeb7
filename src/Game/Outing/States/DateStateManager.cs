namespace Nerith.Date;

/// <summary>The states of an outing. One leads to the next: each names its successor when it ends.</summary>
public sealed class DateStateManager : Component
{
    public enum StateType { Invalid = -1, OpeningEvent, DateTop, Present, Greeting, SpotLevelUpEvent, EndingEvent, Result }

    [Authored] readonly List<StateInfo> states = [];
    [Authored] readonly StateType startStateType = StateType.OpeningEvent;

    [Authored] public DateShare Share { get; } = null!;

    public bool Launch() => Enter(startStateType);

    /// <summary>False when there is no such state.</summary>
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
