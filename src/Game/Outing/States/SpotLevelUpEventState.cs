using static Nerith.Date.DateStateManager;

namespace Nerith.Date;

/// <summary>The story of a level that the place has reached, told on the outing itself. Players are offered it at the end instead.</summary>
public sealed class SpotLevelUpEventState : DateScenarioState
{
    protected override void OnInit()
    {
        base.OnInit();
        if (Share.RankUpScenarioID == 0)
            Share.RankUpScenarioID = Share.DatingData!.RankUpScenarioIds.ElementAtOrDefault(Share.DateSpot.GetSpotLevel() - 1);
    }

    protected override Result OnEnter()
    {
        Tell(Share.RankUpScenarioID, []);
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(StateType.EndingEvent);
        return Result.Next;
    }
}
