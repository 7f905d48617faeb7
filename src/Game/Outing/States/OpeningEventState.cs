using static Nerith.ADV.FlashVariable;

namespace Nerith.Date;

/// <summary>Plays the story with which the outing begins.</summary>
public sealed class OpeningEventState : DateScenarioState
{
    protected override Result OnEnter()
    {
        PlayStory(Share.DatingData!.OpeningScenarioId,
            new() { [KEY_ENABLE_COSTUME_CHANGE] = "True", [KEY_ENABLE_VOICE] = "True" }, ScenarioResumption.Resume);
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(DateStateManager.StateType.DateTop);
        return Result.Next;
    }
}
