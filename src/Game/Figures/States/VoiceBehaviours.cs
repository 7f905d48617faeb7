namespace Nerith.Motion;

/// <summary>Has the heroine say a line about her costume when its state begins.</summary>
public sealed class DressRoomPlayVoice : StateBehaviour
{
    protected override void OnEnter(Animator animator, StateInfo state, int layer) =>
        NotBuilt.Yet("the voices of reactions in the dress room");
}

/// <summary>Chooses the line with which the heroine answers a touch.</summary>
public sealed class SelectVoice : StateBehaviour
{
    protected override void OnEnter(Animator animator, StateInfo state, int layer) => NotBuilt.Yet("the voices of reactions face to face");
}
