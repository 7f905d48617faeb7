namespace Nerith.Motion;

/// <summary>Sets a parameter of any kind when its state begins, or when it ends. 1 is true, and fires a trigger.</summary>
public sealed class SetParameter : StateBehaviour
{
    [Authored] public string Parameter { get; set; } = "";
    [Authored] public float Value { get; set; }
    [Authored] public Timing Timing { get; set; } = Timing.OnEnter;

    protected override void OnEnter(Animator animator, StateInfo state, int layer) => Apply(animator, Timing.OnEnter);

    protected override void OnExit(Animator animator, StateInfo state, int layer) => Apply(animator, Timing.OnExit);

    void Apply(Animator animator, Timing now)
    {
        if (Timing == now)
            animator.SetFloat(Parameter, Value);
    }
}

public enum Timing { None, OnEnter, OnExit }
