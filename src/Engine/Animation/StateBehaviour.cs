namespace Nerith.Engine;

/// <summary>What happens besides movement while a state plays. Every animator has its own copy, with what is authored on it.</summary>
[AuthoredRecord]
public abstract class StateBehaviour
{
    /// <summary>The state begins, perhaps while the former one still fades.</summary>
    protected internal virtual void OnEnter(Animator animator, StateInfo state, int layer) { }

    protected internal virtual void OnUpdate(Animator animator, StateInfo state, int layer) { }

    /// <summary>The state has ended; nothing of it is seen any more.</summary>
    protected internal virtual void OnExit(Animator animator, StateInfo state, int layer) { }
}

/// <summary>How far an animator is in a state. The normalised time counts passes and goes on past 1, also when nothing loops.</summary>
public readonly record struct StateInfo(string Name, float NormalizedTime, float Length, bool Loops);
