using Nerith.ADV;
using Nerith.OvraEx;
using static Nerith.ADV.FlashVariable;

namespace Nerith.Date;

/// <summary>
/// A state that plays a story. Only one of the two scenes, outing or scenario, is visible at a time, and they pass the
/// heroine and her stage to each other.
/// </summary>
public abstract class DateScenarioState : DateState
{
    Dictionary<string, string> variables = [];

    protected override void OnInit() => Share.DateSceneManager.LoadEventMacroScene();

    protected override Result OnReadyEnter() =>
        Share.DateSceneManager.IsLoadingEventMacroScene || Share.Date3D.IsLoading ? Result.Continue : Result.Next;

    /// <summary>Frames the heroine for the state after the story, so that she is never seen otherwise.</summary>
    protected virtual void FrameHeroine() => Share.Date3D.SetUpDateTop();

    /// <param name="resumption">
    /// Where the story begins if the game was closed in its middle. A bookmark belongs to the outing and ends with it.
    /// </param>
    protected void PlayStory(int scenarioId, Dictionary<string, string> given, ScenarioResumption resumption)
    {
        variables = new(given)
        {
            [SYS_VARIABLE_NAME_DATE_ID] = $"{Share.DateSceneArgument!.mDatingDataID}",
            [SYS_VARIABLE_NAME_DATE_BGM_ID] = $"{(int)DateSceneManager.DATE_BGM_ID}"
        };
        Share.Date3D.ReturnEventMacroModels();
        Share.EventMacroScene.SetActive(true);
        Share.DateScene.SetActive(false);
        if (MasterData.GetMScenario(scenarioId) is null)
            ShowPlace();
        else
            Execute(new() { id = scenarioId, Callback = AfterStory, Resumption = resumption, KeepsBookmark = true });
    }

    /// <summary>
    /// Runs a minimal script that only shows the heroine at a place. It replaces a missing story, and follows one that was
    /// skipped or has left no scenery.
    /// </summary>
    /// <param name="place">The row that brings the stage; without one it is that of the outing.</param>
    void ShowPlace(ScenarioRow? place = null) => Execute(new() { Callback = TakeOver, Script = $$"""
        [{"cmd":"SCENARIO","param":[["START"]]},
         {"cmd":"STAGE","name":"{{place?.Name ?? $"{Share.DatingSpotData?.StageId}"}}","param":[["{{place?.Param(0) ?? "main"}}","{{place?.Param(1) ?? "0,0,0"}}","{{place?.Param(2)}}"]]},
         {"cmd":"SET_BUC","param":[["DATE"]]},
         {"cmd":"STAY","name":"{{Share.HeroineId}}","position":"C1","param":[["idle","Smile"]]},
         {"cmd":"SCENARIO","param":[["END"]]}]
        """ });

    void Execute(ScenarioData story)
    {
        story.sceneType = LevelManager.SceneType.Date;
        story.flashParameters = variables;
        Share.ADVSceneManager!.ExecuteScenario(story);
    }

    void AfterStory(ADVCmds host)
    {
        if (host.WasCutShort)
            Routine.Start(BeginAnew(host));
        else if (Date3D.HasScenery(host))
            TakeOver(host);
        else
            ShowPlace();
    }

    /// <summary>Goes on where the story would have ended, with nothing of what it has done until it was skipped.</summary>
    IEnumerator<Wait> BeginAnew(ADVCmds host)
    {
        var place = host.ScenarioExecutor.Rows.LastOrDefault(static row => row.Command == "STAGE");
        yield return Wait.For(Share.DateSceneManager.ReloadEventMacroScene(host));
        if (IsAlive)
            ShowPlace(place);
    }

    void TakeOver(ADVCmds host)
    {
        Share.Date3D.RentEventMacroModels(host);
        Share.DateScene.SetActive(true);
        Share.EventMacroScene.SetActive(false);
        FrameHeroine();
        Loading.Instance.Hide();
        UI.TapEffect.GetTapEffect?.Active(true);
        DateSceneManager.PlayBGM();
        Exit();
    }
}
