namespace Nerith.Scenario;

/// <summary>The head of a timeline scene: it readies names and cast, and then lets the presenter begin.</summary>
public sealed class SceneManager : SceneManagerBase
{
    [Authored] readonly Presenter presenter = null!;

    /// <summary>No loading screen: whoever leads into the scene covers the change.</summary>
    public override void OnInitialize() { }

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        ScenarioUtility.AddUserName();
        ScenarioUtility.CreatePrefixDic();
        // The scene begins whatever is wrong with its cast.
        Guard.Run(presenter.ModelAgent.LoadStart);
        NotifyOnSceneInitialized();
        Loading.Instance.Hide();
    }
}
