using System.Globalization;

namespace Nerith.General;

/// <summary>
/// Changes scenes, one at a time; a change that is asked for while another runs is refused. The next scene gets its
/// arguments by name. Every fatal error of the game ends in <see cref="ResetToFirstScene"/>.
/// </summary>
public sealed class LevelManager : Component
{
    /// <summary>Each value has the name of its scene.</summary>
    public enum SceneType
    {
        Title, Main, Battle, Communicate, ADVScenario, Lesson, Date, Gacha, PhotoStudio, EventConfirm, DressRoom,
        Promotion, Formation, Download, SkeletalTest, CardDirectionTest, EffectTest, Quest, Test,

        // Only developers see these.
        MotionTest, NetworkTest, StageOffset, GuideTest
    }

    const string ScenarioScenePathFormat = "Assets/AssetBundle/Scenario/{0}/{0}.ovra";
    const float MusicFade = 0.3f;

    static readonly GameComponent<LevelManager> instance = new();

    readonly ActionObservable onComplete = new();
    Dictionary<string, object?> sceneData = [];
    Routine? change;

    /// <summary>Whether the last scene could not be loaded. The former one stays, behind the loading screen.</summary>
    bool hasLoadFailed;

    public static LevelManager Instance => instance.Value;

    /// <summary>
    /// Whether the login has ended and the title is still to come. What the last scene asks the server meanwhile would be
    /// refused, and its message would open on the title.
    /// </summary>
    public bool IsReturningToTitle { get; private set; }

    /// <summary>The arguments of the latest change.</summary>
    public IReadOnlyDictionary<string, object?> SceneData => sceneData;

    public string CurrentScene { get; private set; } = Scenes.Active.Name;

    public SceneType CurrentSceneType => GetSceneTypeByName(CurrentScene);

    public ActionObservable OnComplete => onComplete.TakeUntilDestroy(this);

    public static SceneType GetSceneTypeByName(string name) => name.Parse(SceneType.Title);

    public bool ChangeTo(SceneType scene, Dictionary<string, object?>? arguments = null) =>
        ChangeTo(scene, null, arguments);

    /// <summary>Returns false, and does nothing, while another change is running.</summary>
    public bool ChangeTo(SceneType scene, Action? completed, Dictionary<string, object?>? arguments)
    {
        UI.UIManager.DestroyToast();
        if (Semaphore.Get() is not { } token)
            return false;
        if (scene == SceneType.Title)
            Auralis.SoundManager.Instance.AudioPlayer.Stop(MusicFade);
        Begin(token, arguments, LoadLevelAsyncCore(scene.ToString()), completed, raisesComplete: true);
        return true;
    }

    /// <summary>
    /// Changes to a scene from the downloaded assets. Returns false, and does nothing, while another change is running.
    /// Nothing calls it.
    /// </summary>
    public bool ChangeToAddressableScene(string scene, Dictionary<string, object?>? arguments = null)
    {
        if (Semaphore.Get() is not { } token)
            return false;
        var address = string.Format(CultureInfo.InvariantCulture, ScenarioScenePathFormat, scene);
        Begin(token, arguments, LoadLevelAsyncCore(scene, address), null, raisesComplete: false);
        return true;
    }

    /// <summary>
    /// Loads a scene in addition to the present ones, and replaces <see cref="SceneData"/> by its arguments.
    /// </summary>
    public Pending<Scene> AddTo(SceneType scene, Dictionary<string, object?>? arguments = null)
    {
        sceneData = arguments ?? [];
        return Additive(scene);
    }

    public Pending<Scene> Additive(SceneType scene)
    {
        UI.UIManager.DestroyToast();
        var load = Scenes.Load(scene.ToString(), SceneMode.Additive);
        load.Finished += loaded =>
        {
            if (loaded.Value is { IsLoaded: true } added)
                Observable.NextFrame().Subscribe(_ => FindManager([added])?.ChangeToComplete());
        };
        return load;
    }

    /// <summary>Returns to the title from any scene and ends the login. This is never refused.</summary>
    public void ResetToFirstScene()
    {
        Auralis.SoundManager.Instance.AudioPlayer.Stop(MusicFade);
        change?.Stop();
        SceneInitializer.Instance?.Reset();
        PerLogin.End();
        Semaphore.Reset();
        sceneData = [];
        var cover = Loading.Instance.ForceShow(LoadingType.Tips);
        change = Routine.Start(ToTitle(cover));
    }

    IEnumerator<Wait> ToTitle(IDisposable cover)
    {
        IsReturningToTitle = true;
        Scenes.Unloaded += EndLogin;
        try
        {
            yield return Wait.For(LoadLevelAsyncCore(nameof(SceneType.Title)));
        }
        finally
        {
            Scenes.Unloaded -= EndLogin;
            IsReturningToTitle = false;
            // Also if another change has stopped this routine: nothing else would take the loading screen down.
            Time.Scale = 1;
            Fade.Instance.FadeOut(0);
            cover.Dispose();
        }
    }

    /// <summary>
    /// Ends the login once more. Until it was unloaded, the former scene may have created things anew, such as the
    /// header.
    /// </summary>
    static void EndLogin(Scene former) => PerLogin.End();

    void Begin(Semaphore token, Dictionary<string, object?>? arguments, IEnumerator<Wait> load, Action? completed,
        bool raisesComplete)
    {
        change?.Stop();
        sceneData = arguments ?? [];
        change = Routine.Start(Change(token, load, completed, raisesComplete));
    }

    IEnumerator<Wait> Change(Semaphore token, IEnumerator<Wait> load, Action? completed, bool raisesComplete)
    {
        SceneManagerBase? manager = null;
        try
        {
            var former = CurrentManager;
            yield return Wait.For(load);
            manager = CurrentManager;
            var isReady = false;
            if (manager is null || manager == former)
                Log.Error($"No new scene has come: {CurrentScene} stays, or has no manager who says when it is ready.");
            else
                yield return Wait.For(manager.OnSceneInitialized.Take(1).Do(_ => isReady = true));
            if (isReady)
                completed?.Invoke();
        }
        finally
        {
            token.Dispose();
        }
        manager.Alive()?.ChangeToComplete();
        if (raisesComplete)
            onComplete.Invoke();
        if (hasLoadFailed)
            ErrorHandler.LeaveUnloaded();
    }

    IEnumerator<Wait> LoadLevelAsyncCore(string name, string? address = null)
    {
        Tween.KillAll(complete: true);
        var load = Scenes.Load(address ?? name);
        yield return Wait.For(load);
        hasLoadFailed = load.Error is not null;
        if (load.Error is { } error)
        {
            Log.Error(error, this);
            yield break;
        }
        var isTitle = CurrentSceneType == SceneType.Title;
        CurrentScene = name;
        DebugLog.Log(LogMode.SystemLog, $"Scene {name}");
        // The loading screen hides a pause now, and most of what the former scene needed is garbage. The title leaves
        // little.
        if (!isTitle)
            UnusedMemory.Release();
    }

    static SceneManagerBase? FindManager(IEnumerable<Scene> scenes) =>
        scenes.SelectMany(scene => scene.Roots).Select(root => root.Below<SceneManagerBase>())
            .FirstOrDefault(manager => manager is not null);

    internal static SceneManagerBase? CurrentManager => FindManager(Scenes.All);

    /// <summary>The right to change the scene. There is one token; disposing it gives the right back.</summary>
    sealed class Semaphore : IDisposable
    {
        static readonly PerGame<Semaphore?> held = new(static () => null);

        public static Semaphore? Get()
        {
            if (held.Value is not null)
                return null;
            held.Value = new Semaphore();
            return held.Value;
        }

        public static void Reset() => held.Value = null;

        public void Dispose()
        {
            if (held.Value == this)
                Reset();
        }
    }
}
