using static Nerith.ADV.FlashVariable;

namespace Nerith.Date;

/// <summary>How the two meet and set out.</summary>
public sealed class OpeningEventState : DateScenarioState
{
    protected override Result OnEnter()
    {
        Tell(Share.DatingData!.OpeningScenarioId, new() { [KEY_ENABLE_COSTUME_CHANGE] = "True", [KEY_ENABLE_VOICE] = "True" });
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(DateStateManager.StateType.DateTop);
        return Result.Next;
    }
}
