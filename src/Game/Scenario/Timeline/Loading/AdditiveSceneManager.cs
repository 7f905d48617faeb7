namespace Nerith.Scenario;

/// <summary>
/// Holds the stages that a timeline scene has brought, and loads those that come with the program. It never touches a
/// stage of somebody else's, and none of its own outlives it.
/// </summary>
public sealed class AdditiveSceneManager : Component
{
    readonly Dictionary<string, Scene> held = [];

    public bool IsExist(string sceneName) => held.ContainsKey(sceneName);

    /// <summary>Ends with one of its two actions.</summary>
    public void StartLoad(string sceneName, Action<Scene> completed, Action failed) =>
        Scenes.Load(sceneName, SceneMode.Additive).Finished += load =>
        {
            if (load.Value is not { } scene)
                failed();
            else if (IsAlive)
                completed(scene);
            else
                Scenes.Unload(scene);
        };

    /// <summary>Takes over a stage that has been loaded, and makes it the active scene.</summary>
    public void Hold(string sceneName, Scene scene)
    {
        Unload(sceneName);
        held[sceneName] = Scenes.Active = scene;
    }

    /// <summary>The stage goes at the end of the frame.</summary>
    public void Unload(string sceneName)
    {
        if (held.Remove(sceneName, out var scene))
            Scenes.Unload(scene);
    }

    protected override void OnDestroy() => held.Keys.ToList().ForEach(Unload);
}
