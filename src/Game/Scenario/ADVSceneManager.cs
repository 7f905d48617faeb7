namespace Nerith.ADV;

/// <summary>Carries out a story's commands.</summary>
public sealed class ADVCmds : Component;

/// <summary>Plays the story that its argument names, calls back, and goes on to the scene that follows.</summary>
public sealed class ADVSceneManager : SceneManagerBase
{
    [Authored] readonly ADVCmds advCommand = null!;
    [Authored] readonly Canvas canvas = null!;

    ScenarioData argument = new();

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        argument = data.GetValueOrDefault(ScenarioData.key) as ScenarioData ?? argument;
        UI.UIManager.Instance.SetUiCamera(canvas);
        NotifyOnSceneInitialized();
        Loading.Instance.Hide();
    }

    public override void ChangeToComplete()
    {
        NotBuilt.Yet($"scenario {argument.id}, which ends at once");
        argument.Callback?.Invoke(advCommand);
        if (argument.sceneType is not (LevelManager.SceneType.Date or LevelManager.SceneType.Formation))
            LevelManager.Instance.ChangeTo(argument.sceneType, argument.returnParameters);
    }
}
