namespace Nerith.Engine;

/// <summary>Code that runs while a state plays. Every animator has its own copy, with its authored fields.</summary>
[AuthoredRecord]
public abstract class StateBehaviour
{
    /// <summary>Called when the state begins, perhaps while the former one is still fading.</summary>
    protected internal virtual void OnEnter(Animator animator, StateInfo state, int layer) { }

    protected internal virtual void OnUpdate(Animator animator, StateInfo state, int layer) { }

    /// <summary>Called when the state has ended and nothing of it is seen any more.</summary>
    protected internal virtual void OnExit(Animator animator, StateInfo state, int layer) { }
}

/// <summary>
/// The position of an animator in a state. The normalised time counts passes and exceeds 1, also when nothing loops.
/// </summary>
public readonly record struct StateInfo(string Name, float NormalizedTime, float Length, bool Loops);
