/*
 * Writes an authored bool to the animator when its state is entered and when it is left. Each side
 * has its own switch, and a side that is off leaves the parameter as it was, whatever value is
 * authored for it.
 */
namespace Nerith.Motion;

/// <summary>Sets a bool parameter of the animator when its state begins or ends.</summary>
public sealed class StateActivator : StateBehaviour
{
    [Authored] public string Parameter { get; set; } = "";
    [Authored] public bool UseEnter { get; set; }
    [Authored] public bool EnterState { get; set; }
    [Authored] public bool UseExit { get; set; }
    [Authored] public bool ExitState { get; set; }

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        if (UseEnter)
            animator.SetBool(Parameter, EnterState);
    }

    protected override void OnExit(Animator animator, StateInfo state, int layer)
    {
        if (UseExit)
            animator.SetBool(Parameter, ExitState);
    }
}
