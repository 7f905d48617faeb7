namespace Nerith.Engine;

/// <summary>
/// The loaded scenes. Loads and unloads take effect at the end of a frame: objects wake, then the events tell of it.
/// </summary>
public static class Scenes
{
    static readonly List<Scene> loaded = [];
    static readonly Queue<Action> changes = new();
    static Scene active = new("");

    /// <summary>A scene has been loaded and its objects are awake.</summary>
    public static event Action<Scene, SceneMode>? Loaded;

    public static event Action<Scene>? Unloaded;

    /// <summary>
    /// The active scene has changed. The first argument is the former one, which may be unloaded by now.
    /// </summary>
    public static event Action<Scene, Scene>? ActiveChanged;

    public static ISceneSource? Source { get; set; }

    /// <summary>The scene of the objects that survive every change of scenes.</summary>
    public static Scene Kept { get; private set; } = new("Kept");

    /// <summary>Where new objects go.</summary>
    public static Scene Active
    {
        get => active;
        set
        {
            if (value == active)
                return;
            var former = active;
            active = value;
            Guard.Raise(ActiveChanged, former, value);
        }
    }

    /// <summary>The loaded scenes in the order of loading, without the kept objects.</summary>
    public static IReadOnlyList<Scene> List => loaded;

    public static IEnumerable<Scene> All => loaded.Prepend(active).Distinct().Append(Kept);

    public static Scene? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>Loads a scene by name or address. In single mode all others end first.</summary>
    public static Pending<Scene> Load(string name, SceneMode mode = SceneMode.Single)
    {
        var pending = new Pending<Scene>();
        KnownSource.Find(name).Finished += found =>
        {
            if (found.Error is { } error)
                pending.Fail(error);
            else
                EnterAtEnd(name, () => found.Value!, mode, pending);
        };
        return pending;
    }

    /// <summary>Loads a scene that comes with the program at the end of this frame, however long that takes.</summary>
    public static Pending<Scene> LoadThisFrame(string name, SceneMode mode = SceneMode.Single)
    {
        var pending = new Pending<Scene>();
        EnterAtEnd(name, () => KnownSource.Read(name), mode, pending);
        return pending;
    }

    public static Pending<Scene> Unload(Scene scene)
    {
        var pending = new Pending<Scene>();
        changes.Enqueue(() =>
        {
            Leave(scene);
            if (scene == active && loaded.Count > 0)
                Active = loaded[^1];
            pending.Finish(scene);
        });
        return pending;
    }

    /// <summary>Lets a root object live on through scene changes.</summary>
    public static void Keep(Scenode root)
    {
        if (root.Scene == Kept)
            return;
        root.SetParent(null, keepWorld: true);
        root.Leave();
        Kept.Add(root);
    }

    /// <summary>The first component of a type in the loaded scenes, kept objects last.</summary>
    public static T? FindFirst<T>(bool inactive = false) where T : class =>
        All.SelectMany(scene => scene.Roots).Select(root => root.Below<T>(inactive))
            .FirstOrDefault(found => found is not null);

    public static IEnumerable<T> FindAll<T>(bool inactive = false) where T : class =>
        All.SelectMany(scene => scene.Roots.ToList()).SelectMany(root => root.AllBelow<T>(inactive));

    /// <summary>The first active object at a path such as "UI/Header"; a single name is looked for everywhere.</summary>
    public static Scenode? FindNode(string path)
    {
        var first = path.Split('/', 2);
        foreach (var node in All.SelectMany(scene => scene.Everything()))
        {
            if (node.Name != first[0])
                continue;
            var found = first.Length == 1 ? node : node.Find(first[1]);
            if (found is { ActiveInHierarchy: true })
                return found;
        }
        return null;
    }

    /// <summary>The name of a scene that is loaded by address: that of its file.</summary>
    internal static string NameOf(string address) => Path.GetFileNameWithoutExtension(address);

    internal static void ApplyChanges()
    {
        for (var count = changes.Count; count > 0; count--)
            Guard.Run(changes.Dequeue());
    }

    internal static void Reset()
    {
        changes.Clear();
        var scenes = All.ToList();
        foreach (var scene in scenes)
            Leave(scene);
        // An object may create another one while it is destroyed, which would live on in the next game.
        const int mostRounds = 10;
        for (var round = 0; round < mostRounds; round++)
            foreach (var late in scenes.SelectMany(static scene => scene.RootList).ToList())
                late.DestroyNow();
        loaded.Clear();
        Kept = new Scene("Kept");
        active = new Scene("");
        Loaded = null;
        Unloaded = null;
        ActiveChanged = null;
        Source = null;
    }

    static ISceneSource KnownSource =>
        Source ?? throw new InvalidOperationException("Nobody knows where scenes come from: call Loop.Start, or set Scenes.Source.");

    static void EnterAtEnd(string name, Func<IReadOnlyList<Scenode>> roots, SceneMode mode, Pending<Scene> pending) =>
        changes.Enqueue(() =>
        {
            try
            {
                pending.Finish(Enter(name, roots(), mode));
            }
            catch (Exception error)
            {
                pending.Fail(error);
            }
        });

    static Scene Enter(string name, IReadOnlyList<Scenode> roots, SceneMode mode)
    {
        var scene = new Scene(NameOf(name));
        var former = active;
        if (mode == SceneMode.Single)
            foreach (var old in loaded.Append(active).Distinct().ToList())
                Leave(old);
        loaded.Add(scene);
        if (mode == SceneMode.Single)
            active = scene;
        var copies = Cloning.Copy(roots);
        foreach (var root in copies)
            scene.Add(root);
        Lifecycle.Wake(copies);
        if (mode == SceneMode.Single)
            Guard.Raise(ActiveChanged, former, scene);
        Guard.Raise(Loaded, scene, mode);
        return scene;
    }

    static void Leave(Scene scene)
    {
        if (!scene.IsLoaded)
            return;
        scene.IsLoaded = false;
        foreach (var root in scene.RootList.ToList())
            root.DestroyNow();
        if (loaded.Remove(scene))
            Guard.Raise(Unloaded, scene);
    }
}

public enum SceneMode { Single, Additive }
