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
    /// Runs a minimal script that only shows the place. It replaces a missing story, and follows one that has left no
    /// scenery.
    /// </summary>
    void ShowPlace() => Execute(new() { Callback = TakeOver, Script = $$"""
        [{"cmd":"SCENARIO","param":[["START"]]},
         {"cmd":"STAGE","name":"{{Share.DatingSpotData?.StageId}}","param":[["main","0,0,0"]]},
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
        if (Date3D.HasScenery(host))
            TakeOver(host);
        else
            ShowPlace();
    }

    void TakeOver(ADVCmds host)
    {
        Share.Date3D.RentEventMacroModels(host);
        Share.DateScene.SetActive(true);
        Share.EventMacroScene.SetActive(false);
        Loading.Instance.Hide();
        UI.TapEffect.GetTapEffect?.Active(true);
        DateSceneManager.PlayBGM();
        Exit();
    }
}
