namespace Nerith.Battle;

/// <summary>The moments of a battle that states, buffs and passives on a unit can wait for.</summary>
public sealed class CharacterEvent : ICharacterEvent
{
    public IMultiDelegate<OnEvent> CharacterInputBeginEffect { get; } = new Event();
    public IMultiDelegate<OnEvent> CharacterInputBegin { get; } = new Event();
    public IMultiDelegate<OnEvent> CharacterInputEnd { get; } = new Event();
    public IMultiDelegate<OnEvent> TurnBegin { get; } = new Event();
    public IMultiDelegate<OnEvent> CharacterTurnBegin { get; } = new Event();
    public IMultiDelegate<OnEvent> BeforeAction { get; } = new Event();
    public IMultiDelegate<OnEvent> AfterAction { get; } = new Event();
    public IMultiDelegate<OnEvent> CharacterTurnEnd { get; } = new Event();
    public IMultiDelegate<OnEvent> TurnEnd { get; } = new Event();
    public IMultiDelegate<OnEvent> CharacterSpdChange { get; } = new Event();

    public void Dispose() => Subscription.DisposeAll(
        CharacterInputBeginEffect, CharacterInputBegin, CharacterInputEnd, TurnBegin, CharacterTurnBegin, BeforeAction,
        AfterAction, CharacterTurnEnd, TurnEnd, CharacterSpdChange);
}

/// <summary>The moments of a unit's own turn, in their order.</summary>
public interface ICharacterEvent : IDisposable
{
    /// <summary>The unit was picked. Regeneration works here, before poison and burns.</summary>
    IMultiDelegate<OnEvent> CharacterInputBeginEffect { get; }

    IMultiDelegate<OnEvent> CharacterInputBegin { get; }
    IMultiDelegate<OnEvent> CharacterInputEnd { get; }

    /// <summary>The unit's command is chosen.</summary>
    IMultiDelegate<OnEvent> TurnBegin { get; }

    /// <summary>A command starts, whether or not the unit can act.</summary>
    IMultiDelegate<OnEvent> CharacterTurnBegin { get; }

    /// <summary>The unit acts: no state holds it back.</summary>
    IMultiDelegate<OnEvent> BeforeAction { get; }

    /// <summary>The unit has acted.</summary>
    IMultiDelegate<OnEvent> AfterAction { get; }

    IMultiDelegate<OnEvent> CharacterTurnEnd { get; }

    /// <summary>The unit's turn is over, whether or not it acted.</summary>
    IMultiDelegate<OnEvent> TurnEnd { get; }

    /// <summary>Raised when the unit has changed a speed, which changes the order of turns.</summary>
    IMultiDelegate<OnEvent> CharacterSpdChange { get; }
}

public delegate IViewCommand OnEvent();

/// <summary>A moment of a battle. All who wait for it act in their order.</summary>
public sealed class Event : MultiDelegate<OnEvent>
{
    protected override OnEvent CreateExecutor() => () =>
    {
        var commands = new SerialViewCommand();
        foreach (var handler in this)
            commands.Add(handler());
        return commands;
    };
}
