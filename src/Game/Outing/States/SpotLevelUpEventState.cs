using static Nerith.Date.DateStateManager;

namespace Nerith.Date;

/// <summary>
/// Plays the story of a new level during the outing. No other state leads here now: the story is offered after the result
/// instead.
/// </summary>
public sealed class SpotLevelUpEventState : DateScenarioState
{
    protected override void OnInit()
    {
        base.OnInit();
        if (Share.RankUpScenarioID != 0)
            return;
        var stories = Share.DatingData!.RankUpScenarioIds;
        Share.RankUpScenarioID = stories.ElementAtOrDefault(Share.DateSpot.GetSpotLevel() - 1);
    }

    protected override Result OnEnter()
    {
        PlayStory(Share.RankUpScenarioID, [], ScenarioResumption.Restart);
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(StateType.EndingEvent);
        return Result.Next;
    }
}
