using Nerith.Auralis;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.ADV;

/// <summary>
/// Plays the scenario that the scene's argument names, reports it to the server, calls back, and changes to the next
/// scene.
/// </summary>
public sealed class ADVSceneManager : SceneManagerBase
{
    [Authored] readonly ADVCmds advCommand = null!;

    ScenarioData? argument;

    /// <summary>The name by which stories address the player.</summary>
    public static string PlayerName => LocalUser.Instance.UserName.CurrentValue is { Length: > 0 } name
        ? MessageUtility.Quote(name)
        : EventMacroSettings.Instance.MY_NAME_DEFAULT;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        new Scenode(nameof(EventQualitySettings), Node).Add<EventQualitySettings>();
        LocalUser.Instance.ClearQuestDatas();
        TapEffect.GetTapEffect?.Active(false);
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        ManageTemporaryBank.Create();
        BackButtonManager.RegisterBackAction(null).AddTo(this);
        if (data.GetValueOrDefault(ScenarioData.key) is ScenarioData scenario)
        {
            ExecuteScenario(scenario);
            return;
        }
        NotifyOnSceneInitialized();
        // Loaded beside an outing, the scene waits for the outing's first story.
        if (Node.Scene == Scenes.Active)
            ADVResourceLoader.AddressablesLoadError(new ArgumentException($"The scenario scene needs a {ScenarioData.key}."));
    }

    /// <summary>Starts a scenario in this scene. During an outing this happens several times.</summary>
    public void ExecuteScenario(ScenarioData scenario)
    {
        argument = scenario;
        advCommand.Share.ScenarioData = scenario;
        SetVariables(scenario);
        var script = scenario.Script is { } given ? Observable.Return(given) : advCommand.LoadScript(scenario.id);
        // After a failed load the game returns to the title, for which the change to this scene has to end.
        script.Subscribe(ScenarioLoadCallBack, _ => NotifyOnSceneInitialized()).AddTo(this);
    }

    public void ReturnFromDateScene(CharacterModel characters, MapModel maps) =>
        advCommand.ReturnFromDateScene(characters, maps);

    public void LoadStart() => Loading.Instance.Show(LoadingType.Loading);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TapEffect.GetTapEffect?.Active(true);
        if (Loading.IsShown)
            Loading.Instance.HideScenario(waitAnim: false);
    }

    void SetVariables(ScenarioData scenario)
    {
        var variables = advCommand.FlashVariable;
        variables.Initialize();
        variables.MainCharacter = PlayerName;
        foreach (var (variable, value) in scenario.flashParameters ?? [])
            variables.Set(variable, value);
    }

    void ScenarioLoadCallBack(string script)
    {
        var scenario = argument!;
        var bookmark = scenario.Script is null && scenario.Resumption != ScenarioResumption.Restart
            ? new StoryBookmark(scenario.id, script)
            : StoryBookmark.None;
        if (scenario.Resumption != ScenarioResumption.Ask || !bookmark.IsCatchingUp)
        {
            Begin(script, bookmark);
            return;
        }
        Dialog.Instance.AddResumeDialog(Word.STORY_RESUME_TITLE, Word.STORY_RESUME_MESSAGE).Subscribe(isYes =>
        {
            if (!isYes)
                bookmark.BeginAnew();
            Begin(script, bookmark);
        }).AddTo(this);
    }

    void Begin(string script, StoryBookmark bookmark)
    {
        NotifyOnSceneInitialized();
        advCommand.Bookmark = bookmark;
        if (!advCommand.ExecuteScenario(script, FinishEvent))
            Observable.NextFrame().Subscribe(_ => advCommand.EndScenario()).AddTo(this);
        else if (bookmark.IsSkipped)
            advCommand.EndScenario();
    }

    void FinishEvent(ADVCmds host)
    {
        var scenario = argument!;
        ScenarioEndAPI(scenario.id).Subscribe(_ =>
        {
            LocalUser.Instance.SetExecutedScenario(scenario.id);
            if (!scenario.KeepsBookmark)
                StoryBookmark.Remove(scenario.id);
            else if (host.WasCutShort && scenario.Resumption == ScenarioResumption.Resume)
                StoryBookmark.Skip(scenario.id);
            var callback = scenario.Callback;
            scenario.Callback = null;
            callback?.Invoke(host);
            if (scenario.sceneType is not (SceneType.Date or SceneType.Formation))
                LevelManager.Instance.ChangeTo(scenario.sceneType, scenario.returnParameters);
        }).AddTo(this);
    }

    /// <summary>Reports a heroine's episode as seen, if the player owns it. Other stories are not reported.</summary>
    static Observable<Unit> ScenarioEndAPI(int scenarioId)
    {
        var user = LocalUser.Instance;
        if (MasterData.GetMHeroineScenarioByScenarioId(scenarioId) is not { } episode ||
            user.GetTUserScenarioInventoryByHeroineScenarioID(episode.Id) is null)
            return Observable.Return(Unit.Default);
        return API.ScenarioEnd(episode.Id).Answered(user.Merge);
    }
}
