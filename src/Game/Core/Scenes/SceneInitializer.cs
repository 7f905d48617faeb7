namespace Nerith.General;

/// <summary>
/// Starts its scene. Once the scene is loaded, its manager is initialized and gets the scene's arguments.
/// </summary>
public sealed class SceneInitializer : Component
{
    static readonly PerGame<SceneInitializer?> instance = new(static () => null);

    [Authored] SceneManagerBase? sceneManager;

    Scene? currentScene;
    IDisposable? loadDisposable;

    /// <summary>The initializer that was created last.</summary>
    public static SceneInitializer? Instance => instance.Value.Alive();

    protected override void OnCreate()
    {
        UI.Parameter.TargetFrameRateType = UI.Parameter.FrameRateType.FPS30;
        Scenes.Loaded += OnSceneLoaded;
        instance.Value = this;
        // Creates the manager from which the effects of a scene get their files.
        _ = Effect.EffectResourcesManager.Instance;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        loadDisposable?.Dispose();
    }

    /// <summary>Cancels the start of the scene.</summary>
    public void Reset()
    {
        loadDisposable?.Dispose();
        FillOutSerializeField(currentScene ?? Scenes.Active);
    }

    void OnSceneLoaded(Scene scene, SceneMode mode)
    {
        if (scene != Node.Scene)
            return;
        currentScene = scene;
        Scenes.Loaded -= OnSceneLoaded;
        if (sceneManager.Alive() is null)
            FillOutSerializeField(scene);
        if (sceneManager.Alive() is not { } manager)
        {
            Dialog.ShowNotice("警告", "SceneInitializer>Inspector にシーンマネージャーが設定されていません。");
            return;
        }
        manager.OnInitialize();
        loadDisposable?.Dispose();
        // A scene that fails to start never becomes ready, and would stay behind its loading screen.
        loadDisposable = HostSelect().SelectMany(_ => WaitSceneManager()).Subscribe(static _ => { }, error =>
        {
            Log.Error(error, manager);
            ErrorHandler.LeaveUnloaded();
        }, static _ => { }).AddTo(this);
    }

    /// <summary>Uses the manager on the first root that has one.</summary>
    void FillOutSerializeField(Scene scene) =>
        sceneManager = scene.Roots.Select(root => root.Get<SceneManagerBase>())
            .FirstOrDefault(manager => manager is not null)
            ?? sceneManager;

    static Observable<Unit> HostSelect() => Observable.Return(Unit.Default);

    Observable<Unit> WaitSceneManager()
    {
        sceneManager!.OnDataLoaded(LevelManager.Instance.SceneData);
        return sceneManager.OnSceneInitialized.Take(1);
    }
}
