using Nerith.Home;

namespace Nerith.Main;

/// <summary>The head of the home scene. It is ready at once; the home goes on loading behind the loading screen.</summary>
public sealed class MainSceneManager : SceneManagerBase
{
    /// <summary>
    /// The scene argument that names the screen to open after a change of scenes, and its values for the home.
    /// </summary>
    public const string DATA_KEY_HOME_TYPE = "main", HOME_TYPE_HOME = "myhome", HOME_TYPE_WORLD_MAP = "worldmap";

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        HomeManager.Instance.OnEnter(data);
        NotifyOnSceneInitialized();
    }
}
