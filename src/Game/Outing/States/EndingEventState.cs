using Nerith.OvraEx;
using static Nerith.Date.DateStateManager;

namespace Nerith.Date;

/// <summary>The way home. The story knows how the day went.</summary>
public sealed class EndingEventState : DateScenarioState
{
    /// <summary>Until then the story's own darkness has come.</summary>
    const int FadeFrames = 3;

    protected override Result OnEnter()
    {
        var fade = Share.Fade;
        Share.Fade = null;
        Tell(Share.DatingData!.EndingScenarioId, new()
        {
            ["$enable_costume_change$"] = "True",
            ["$enable_voice$"] = "True",
            ["$date_result$"] = $"{Share.Rank}",
            ["$date_spot_lv$"] = $"{Share.DateSpot.GetSpotLevel()}"
        });
        Observable.TimerFrame(FadeFrames).Subscribe(_ => fade.Alive()?.Node.DestroyNow());
        return Result.Next;
    }

    protected override Result OnExit()
    {
        Manager.Enter(StateType.Result);
        return Result.Next;
    }
}
