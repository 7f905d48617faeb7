namespace Nerith.Engine;

// Adding components, and finding them on the node, below it and above it.
public sealed partial class Scenode
{
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component made by the caller; its created and enabled hooks run before this returns.</summary>
    public Component Add(Component component)
    {
        Attach(component);
        if (IsAwake)
        {
            component.Create();
            component.Refresh();
        }
        return component;
    }

    /// <summary>The first component of this type, base type or interface on the node itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    /// <summary>The first on the node or below it, each node before its children.</summary>
    public T? Below<T>(bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
            if (child.Below<T>(inactive) is { } found)
                return found;
        return null;
    }

    public IEnumerable<T> AllBelow<T>(bool inactive = false) where T : class =>
        Tree().Where(node => inactive || node.ActiveInHierarchy).SelectMany(node => node.GetAll<T>());

    /// <summary>The nearest on the node or one of its ancestors.</summary>
    public T? Above<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }
}
