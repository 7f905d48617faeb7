namespace Nerith.Scenario;

/// <summary>The manager of a timeline scene. It prepares names and characters before the presenter starts.</summary>
public sealed class SceneManager : SceneManagerBase
{
    [Authored] readonly Presenter presenter = null!;

    /// <summary>Shows no loading screen, because the caller covers the change of scenes.</summary>
    public override void OnInitialize() { }

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        ScenarioUtility.AddUserName();
        ScenarioUtility.CreatePrefixDic();
        // The scene also starts if loading its characters' weapons and props fails.
        Guard.Run(presenter.ModelAgent.LoadStart);
        NotifyOnSceneInitialized();
        Loading.Instance.Hide();
    }
}
