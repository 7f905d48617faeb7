namespace Nerith.Motion;

/// <summary>Counts a parameter down in seconds while its state plays.</summary>
public sealed class TimerParameter : StateBehaviour
{
    public enum ResetType { None, OnEnter, TimerZero }

    [Authored] public string Parameter { get; set; } = "";

    /// <summary>When it starts anew, from a time between <see cref="Min"/> and <see cref="Max"/>.</summary>
    [Authored] public ResetType Reset { get; set; }

    [Authored] public float Min { get; set; }
    [Authored] public float Max { get; set; }

    /// <summary>The trigger that it fires when it starts anew at zero.</summary>
    [Authored] public string ChangeParameter { get; set; } = "";

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        if (Reset == ResetType.OnEnter)
            ResetTimer(animator);
    }

    protected override void OnUpdate(Animator animator, StateInfo state, int layer)
    {
        animator.SetFloat(Parameter, animator.GetFloat(Parameter) - Time.Delta);
        if (Reset != ResetType.TimerZero || animator.GetFloat(Parameter) >= 0)
            return;
        ResetTimer(animator);
        animator.SetTrigger(ChangeParameter);
    }

    void ResetTimer(Animator animator) => animator.SetFloat(Parameter, Chance.Game.Range(Min, Max));
}
