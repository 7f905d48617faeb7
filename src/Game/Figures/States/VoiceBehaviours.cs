namespace Nerith.Motion;

/// <summary>Chooses the line with which the heroine answers a touch.</summary>
public sealed class SelectVoice : StateBehaviour
{
    protected override void OnEnter(Animator animator, StateInfo state, int layer) => NotBuilt.Yet("the voices of reactions face to face");
}
