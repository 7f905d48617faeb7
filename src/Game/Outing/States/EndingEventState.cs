using static Nerith.ADV.FlashVariable;
using static Nerith.Date.DateStateManager;

namespace Nerith.Date;

/// <summary>Plays the story of the way home, which depends on the result of the outing.</summary>
public sealed class EndingEventState : DateScenarioState
{
    /// <summary>Frames until the story's own black cover is up.</summary>
    const int FadeFrames = 3;

    protected override Result OnEnter()
    {
        var fade = Share.Fade;
        Share.Fade = null;
        // The story shows the same, but only when its script has been loaded.
        Loading.Instance.Show(LoadingType.Tips);
        PlayStory(Share.DatingData!.EndingScenarioId, new()
        {
            [KEY_ENABLE_COSTUME_CHANGE] = "True",
            [KEY_ENABLE_VOICE] = "True",
            [SYS_VARIABLE_NAME_DATE_RESULT] = $"{Share.Rank}",
            [SYS_VARIABLE_NAME_DATE_SPOT_LV] = $"{Share.DateSpot.GetSpotLevel()}"
        }, ScenarioResumption.Resume);
        Observable.TimerFrame(FadeFrames).Subscribe(_ => fade.Alive()?.Node.DestroyNow());
        return Result.Next;
    }

    protected override void FrameHeroine() => Share.Date3D.SetUpResultState();

    protected override Result OnExit()
    {
        Manager.Enter(StateType.Result);
        return Result.Next;
    }
}
