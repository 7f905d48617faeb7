namespace Nerith.Motion;

/// <summary>Draws numbers for parameters of the animator when its state begins, each from 1 to its count of types.</summary>
public sealed class HomeRandomTransitionType : StateBehaviour
{
    [Authored] public List<TransitionState> TransitionStates { get; set; } = [];

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        foreach (var drawn in TransitionStates)
            animator.SetInt(drawn.Name, Chance.Game.Range(1, drawn.Types + 1));
    }

    [AuthoredRecord]
    public sealed class TransitionState
    {
        [Authored] public string Name { get; set; } = "";
        [Authored] public int Types { get; set; } = 5;
    }
}
