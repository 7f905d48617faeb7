namespace Nerith.OvraEx;

/// <summary>
/// Helpers that accept missing and destroyed objects. For these they do nothing, and return null, an empty list or 0.
/// </summary>
public static partial class Expand
{
    /// <summary>The items in random order. The game's own random numbers are not used up.</summary>
    public static List<T> Shuffle<T>(IEnumerable<T> items) => [.. items.Shuffle()];

    public static IEnumerable<Scene> ExistScenes() => Scenes.List;

    /// <summary>All objects of a scene, inactive ones included. Parents come before their children.</summary>
    public static IEnumerable<Scenode> BelongScenodes(this Scene? scene) =>
        scene is { IsLoaded: true } ? scene.Everything() : [];

    public static Scenode? FindScenode(this Scene? scene, string name) =>
        scene.BelongScenodes().FirstOrDefault(node => node.Name == name);

    public static Scenode? CreateScenode(this Scene? scene, string name, Scenode? parent = null)
    {
        if (scene is not { IsLoaded: true, Roots.Count: > 0 })
            return null;
        var node = new Scenode(name, parent ?? scene.Roots[0]);
        if (parent is null)
            node.SetParent(null);
        return node;
    }

    public static Scenode? Instance(this Scene? scene, string name, Scenode? parent = null) =>
        scene.FindScenode(name) ?? scene.CreateScenode(name, parent);

    public static void SetActive(this Scene? scene, bool flag)
    {
        if (scene is { IsLoaded: true })
            foreach (var root in scene.Roots.ToList())
                root.ActiveSelf = flag;
    }

    public static IEnumerable<T> FindComponents<T>(this Scene? scene) where T : class =>
        scene.BelongScenodes().SelectMany(node => node.GetAll<T>());

    public static IEnumerable<T> FindComponents<T>(this Transform? transform) where T : class =>
        transform.Alive()?.Node.AllBelow<T>(inactive: true) ?? [];

    public static T? FindComponent<T>(this Scene? scene) where T : class => scene.FindComponents<T>().FirstOrDefault();

    public static T? Find<T>() where T : class =>
        ExistScenes().Select(FindComponent<T>).FirstOrDefault(found => found is not null);

    /// <summary>The active object at a path, else any object with that name.</summary>
    public static Scenode? Find(string name) =>
        Scenes.FindNode(name)
            ?? ExistScenes().Select(scene => scene.FindScenode(name)).FirstOrDefault(found => found is not null);

    public static bool IsSameSceneType(this Scene? scene, LevelManager.SceneType type) =>
        scene is { IsLoaded: true } && scene.Name == type.ToString();

    /// <summary>
    /// The instance if it is alive, else one from the loaded scenes, else the one that the factory makes.
    /// </summary>
    public static T? Instancing<T>(T? instance, Func<T?>? factory = null) where T : class, IDestroyable =>
        instance.Alive() ?? Find<T>() ?? factory?.Invoke();

    public static T? InstancingFromPrefab<T>(T? instance, string? resourcePath) where T : class, IDestroyable =>
        Instancing(instance, () => string.IsNullOrEmpty(resourcePath)
            ? null
            : ResourceLoader.Load<Scenode>(resourcePath)?.Instantiate().Get<T>());

    public static void Reset(this Transform? transform)
    {
        if (transform.Alive() is { } alive)
            alive.LocalPose = Pose.Identity;
    }

    public static string HierarchyPath(this Transform? transform) => transform.GetFullPath();

    /// <summary>Converts a point from the object's own space to the world.</summary>
    public static Vector3 ChildLocalPosition(this Transform? transform, Vector3 local) =>
        transform.Alive() is { } alive ? alive.Position + Vector3.Transform(local * alive.Scale, alive.Rotation) : local;

    public static Vector3 ChildLocalPosition(this Scenode? node, Vector3 local) =>
        node.Alive()?.Transform.ChildLocalPosition(local) ?? local;

    public static Scenode? Clone(Scenode? node) => node.Alive()?.Clone();

    /// <summary>Finds a descendant by name or path, such as the bone "SK_Head".</summary>
    public static Transform? FindInChildren(this Transform? transform, string target)
    {
        if (transform.Alive() is not { } alive)
            return null;
        return alive.Node.Find(target)?.Transform
            ?? alive.Node.Children.Select(child => child.Transform.FindInChildren(target))
                .FirstOrDefault(found => found is not null);
    }
}
