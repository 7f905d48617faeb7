namespace Nerith.Battle;

/// <summary>A scene that is loaded beside the present ones, and unloaded again.</summary>
public abstract class SceneHandle(AssetPath path) : IScene
{
    public Scene? Instance { get; private set; }

    public Status<AssetState> Status => Instance is null ? default : new(AssetState.Loaded, 1);

    /// <summary>Loads the scene within this frame. Only scenes that came with the program can be loaded so.</summary>
    public void Load() => Scenes.LoadThisFrame(Path.GetFileNameWithoutExtension(path.Path), SceneMode.Additive)
        .Finished += loaded => Instance = loaded.Value;

    public void LoadAsync() => Routine.Start(LoadAsyncAdditive());

    public IEnumerator<Wait> LoadAsyncAdditive()
    {
        yield return Wait.For(Open(path.Path).Do(scene => Instance = scene));
    }

    public void Unload(bool force)
    {
        if (Instance is { IsLoaded: true } scene)
            Scenes.Unload(scene);
        Instance = null;
    }

    protected abstract Observable<Scene?> Open(string address);
}

/// <summary>A scene that is loaded beside the battle's own.</summary>
public interface IScene : ILoadable
{
    /// <summary>The scene, or null while it is not loaded.</summary>
    Scene? Instance { get; }

    IEnumerator<Wait> LoadAsyncAdditive();
}

/// <summary>A scene of the downloaded content.</summary>
public sealed class AssetBundleScene(AssetPath path) : SceneHandle(path)
{
    protected override Observable<Scene?> Open(string address) =>
        ResourceLoader.AssetBundleSceneLoadAsync(address, SceneMode.Additive);
}

/// <summary>A scene that came with the program.</summary>
public sealed class ResourceScene(AssetPath path) : SceneHandle(path)
{
    protected override Observable<Scene?> Open(string address) => ResourceLoader.LoadSceneAsync(address, SceneMode.Additive);
}
