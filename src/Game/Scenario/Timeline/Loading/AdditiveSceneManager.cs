namespace Nerith.Scenario;

/// <summary>
/// Manages the stages of a timeline scene, and loads those that are built in. It never unloads other stages, and unloads
/// its own when it is destroyed.
/// </summary>
public sealed class AdditiveSceneManager : Component
{
    readonly Dictionary<string, Scene> held = [];

    public bool IsExist(string sceneName) => held.ContainsKey(sceneName);

    /// <summary>Loads a built-in stage. Exactly one of the two actions is called.</summary>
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

    /// <summary>Registers a loaded stage and makes it the active scene.</summary>
    public void Hold(string sceneName, Scene scene)
    {
        Unload(sceneName);
        held[sceneName] = scene;
        Scenes.Active = scene;
    }

    /// <summary>Unloads a stage at the end of the frame.</summary>
    public void Unload(string sceneName)
    {
        if (held.Remove(sceneName, out var scene))
            Scenes.Unload(scene);
    }

    protected override void OnDestroy() => held.Keys.ToList().ForEach(Unload);
}
