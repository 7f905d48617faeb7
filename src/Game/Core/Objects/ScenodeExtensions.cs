namespace Nerith.General;

/// <summary>Helpers for objects that may be missing. Those that return the object can be chained.</summary>
public static class ScenodeExtensions
{
    public static Scenode? ResetTransform(this Scenode? node)
    {
        if (node.Alive() is { } thing)
            thing.Transform.LocalPose = Pose.Identity;
        return node.Alive();
    }

    public static Scenode? SetLocalPosition(this Scenode? node, Vector3 position)
    {
        if (node.Alive() is { } thing)
            thing.Transform.LocalPosition = position;
        return node.Alive();
    }

    public static Scenode? SetParent(this Scenode? node, Transform? parent, bool keep = false)
    {
        node.Alive()?.SetParent(parent.Alive()?.Node, keep);
        return node.Alive();
    }

    /// <summary>An active copy of a row or cell, placed after its siblings.</summary>
    public static T Another<T>(this T original) where T : Component
    {
        var copy = original.Node.Clone();
        copy.ActiveSelf = true;
        return copy.Get<T>()!;
    }

    /// <summary>Nothing calls this.</summary>
    public static void SetActiveNullSafe(this Scenode? node, bool flag)
    {
        if (node.Alive() is { } thing)
            thing.ActiveSelf = flag;
        else
            Log.Error("Scenode is Null");
    }

    /// <summary>Nothing calls this.</summary>
    public static void SetWorldScale(this Transform? transform, Vector3 scale)
    {
        if (transform.Alive() is { } alive)
            alive.Scale = scale;
    }

    /// <summary>Destroys every object of this name below the root at once.</summary>
    public static void Remove(this Scenode? root, string name)
    {
        while (root.FindChildByName(name) is { } found)
            found.DestroyNow();
    }

    public static Scenode? FindChildByName(this Scenode? root, string name) => root.Alive()?.FindBelow(name);

    public static Scenode? FindChildByNameStartsWith(this Scenode? root, string name) =>
        root.Alive()?.Tree().Skip(1).FirstOrDefault(node => node.Name.StartsWith(name, StringComparison.Ordinal));

    public static IEnumerable<Transform> GetAllChildTransforms(this Transform? root) =>
        root.Alive()?.Node.Tree().Select(node => node.Transform) ?? [];

    /// <summary>The names from the top-most ancestor down to the object, such as "UI/Header/Menu".</summary>
    public static string GetFullPath(this Transform? transform) => transform.GetRelativePath(null);

    /// <summary>
    /// The names of the grandparent and the parent, such as "Header/Menu". For a root, its own name. Nothing calls it.
    /// </summary>
    public static string GetParentPath(this Transform transform) => (transform.Parent, transform.Parent?.Parent) switch
    {
        (null, _) => transform.Node.Name,
        ({ } parent, null) => parent.Node.Name,
        ({ } parent, { } grandparent) => $"{grandparent.Node.Name}/{parent.Node.Name}"
    };

    /// <summary>The names from just below an ancestor down to the object.</summary>
    public static string GetRelativePath(this Transform? transform, Transform? ancestor)
    {
        var names = new Stack<string>();
        for (var current = transform.Alive(); current is not null && current != ancestor; current = current.Parent)
            names.Push(current.Node.Name);
        return string.Join('/', names);
    }

    public static T? FindComponent<T>(this Transform? root) where T : class =>
        root.Alive()?.Node.Below<T>(inactive: true);

    public static T? FindComponentInChildren<T>(this Transform? root) where T : class =>
        root.Alive()?.Node.Children.Select(child => child.Below<T>(inactive: true))
            .FirstOrDefault(found => found is not null);

    public static T? FindParentComponent<T>(this Transform? root) where T : class => root.Alive()?.Node.Above<T>();

    public static T? FindComponentInParent<T>(this Transform? root) where T : class =>
        root.Alive()?.Node.Parent?.Above<T>();
}

/// <summary>Finds objects near a component by path.</summary>
public static class ComponentEx
{
    public static T? GetComponent<T>(this Component component, string path) where T : class =>
        component.GetScenode(path)?.Get<T>();

    /// <summary>
    /// The object at a path below the component's parent. For a component on a root, the path begins at the roots.
    /// </summary>
    public static Scenode? GetScenode(this Component component, string path) =>
        component.Node.Parent is { } parent ? parent.Find(path) : Scenes.FindNode(path);

    public static Quadnode? rectTransform(this Component? component) => component.Alive()?.Transform as Quadnode;
}
