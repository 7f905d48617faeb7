namespace Nerith.Engine;

/// <summary>A loaded set of objects. Its roots stand in the order in which they came.</summary>
public sealed class Scene(string name)
{
    internal List<Scenode> RootList { get; } = [];

    public string Name { get; } = name;

    public bool IsLoaded { get; internal set; } = true;

    public IReadOnlyList<Scenode> Roots => RootList;

    /// <summary>Every object, inactive ones included: root by root, each node before its children.</summary>
    public IEnumerable<Scenode> Everything() => RootList.ToList().SelectMany(root => root.Tree());

    /// <summary>Calls an interface on all components of the scene that implement it.</summary>
    public void Send<T>(Action<T> call) where T : class
    {
        foreach (var receiver in Everything().SelectMany(node => node.GetAll<T>()).ToList())
            Guard.Run(call, receiver);
    }

    internal void Add(Scenode root)
    {
        RootList.Add(root);
        root.EnterScene(this);
    }
}

public enum SceneMode { Single, Additive }

/// <summary>Finds the objects of a scene by its name or address; the nodes it gives are copied, never used themselves.</summary>
public interface ISceneSource
{
    Operation<IReadOnlyList<Scenode>> Find(string scene);
}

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

    /// <summary>Another scene is the active one; the first is the former, which may be unloaded.</summary>
    public static event Action<Scene, Scene>? ActiveChanged;

    public static ISceneSource? Source { get; set; }

    /// <summary>Objects that no scene change touches.</summary>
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
            ActiveChanged?.Invoke(former, value);
        }
    }

    /// <summary>The loaded scenes in the order of loading, without the kept objects.</summary>
    public static IReadOnlyList<Scene> List => loaded;

    public static IEnumerable<Scene> All => loaded.Prepend(active).Distinct().Append(Kept);

    public static Scene? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>Loads a scene by name or address. In single mode all others end first.</summary>
    public static Operation<Scene> Load(string name, SceneMode mode = SceneMode.Single)
    {
        var operation = new Operation<Scene>();
        var source = Source ?? throw new InvalidOperationException("Scenes.Source is not set: nobody knows where scenes come from.");
        source.Find(name).Finished += found =>
        {
            if (found.Error is { } error)
                operation.Fail(error);
            else
                changes.Enqueue(() => Enter(name, found.Value!, mode, operation));
        };
        return operation;
    }

    public static Operation<Scene> Unload(Scene scene)
    {
        var operation = new Operation<Scene>();
        changes.Enqueue(() =>
        {
            Leave(scene);
            operation.Finish(scene);
        });
        return operation;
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
        All.SelectMany(scene => scene.Roots).Select(root => root.Below<T>(inactive)).FirstOrDefault(found => found is not null);

    public static IEnumerable<T> FindAll<T>(bool inactive = false) where T : class =>
        All.SelectMany(scene => scene.Roots.ToList()).SelectMany(root => root.AllBelow<T>(inactive));

    /// <summary>The first active object at a path such as "UI/Header"; a single name is looked for everywhere.</summary>
    public static Scenode? FindNode(string path)
    {
        var first = path.Split('/', 2);
        foreach (var node in All.SelectMany(scene => scene.Everything()))
            if (node.Name == first[0] && (first.Length == 1 ? node : node.Find(first[1])) is { ActiveInHierarchy: true } found)
                return found;
        return null;
    }

    /// <summary>A scene that is loaded by address is called like its file.</summary>
    internal static string NameOf(string address) => Path.GetFileNameWithoutExtension(address);

    internal static void ApplyChanges()
    {
        for (var count = changes.Count; count > 0; count--)
            Guard.Run(changes.Dequeue());
    }

    internal static void Reset()
    {
        changes.Clear();
        foreach (var scene in All.ToList())
            Leave(scene);
        loaded.Clear();
        Kept = new Scene("Kept");
        active = new Scene("");
        Loaded = null;
        Unloaded = null;
        ActiveChanged = null;
        Source = null;
    }

    static void Enter(string name, IReadOnlyList<Scenode> roots, SceneMode mode, Operation<Scene> operation)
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
            Each(ActiveChanged, call => call(former, scene));
        Each(Loaded, call => call(scene, mode));
        operation.Finish(scene);
    }

    static void Leave(Scene scene)
    {
        if (!scene.IsLoaded)
            return;
        scene.IsLoaded = false;
        foreach (var root in scene.RootList.ToList())
            root.DestroyNow();
        if (loaded.Remove(scene))
            Each(Unloaded, call => call(scene));
        if (scene == active && loaded.Count > 0)
            Active = loaded[^1];
    }

    static void Each<T>(T? calls, Action<T> run) where T : Delegate
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
            Guard.Run(run, call);
    }
}
