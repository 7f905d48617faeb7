namespace Nerith.Home;

/// <summary>The head of the home scene.</summary>
public sealed class MainSceneManager : SceneManagerBase
{
    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        NotBuilt.Yet("the home scene");
        NotifyOnSceneInitialized();
        Loading.Instance.Hide();
    }
}
