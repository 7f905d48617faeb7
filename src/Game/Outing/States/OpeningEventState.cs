namespace Nerith.Date;

/// <summary>How the two meet and set out.</summary>
public sealed class OpeningEventState : DateScenarioState
{
    protected override Result OnEnter()
    {
        Tell(Share.DatingData!.OpeningScenarioId, new() { ["$enable_costume_change$"] = "True", ["$enable_voice$"] = "True" });
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(DateStateManager.StateType.DateTop);
        return Result.Next;
    }
}
