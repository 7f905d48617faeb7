namespace Nerith.Engine;

/// <summary>Finds the components that handle an event of a pointer or the keyboard, and calls them.</summary>
static class Handlers
{
    // Used like a stack, as handlers may cause further events.
    static readonly List<Component> receivers = [];

    /// <summary>The node itself or the nearest above it with an active component of this kind.</summary>
    public static Scenode? Find<T>(Scenode? node) where T : class
    {
        for (; node is not null; node = node.Parent)
            if (Has<T>(node))
                return node;
        return null;
    }

    public static bool Has<T>(Scenode node) where T : class
    {
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (Handles<T>(components[i]))
                return true;
        return false;
    }

    /// <summary>Calls all components of this kind on a node.</summary>
    public static void Tell<T, TWhat>(Scenode? node, TWhat what, Action<T, TWhat> call) where T : class
    {
        if (node.IsGone())
            return;
        var start = receivers.Count;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (Handles<T>(components[i]))
                receivers.Add(components[i]);
        var end = receivers.Count;
        for (var i = start; i < end; i++)
            if (receivers[i].IsActive)
                Run(receivers[i], what, call);
        receivers.RemoveRange(start, end - start);
    }

    static void Run<T, TWhat>(Component receiver, TWhat what, Action<T, TWhat> call) where T : class
    {
        try
        {
            call((T)(object)receiver, what);
        }
        catch (Exception error)
        {
            Log.Error(error, receiver);
        }
    }

    static bool Handles<T>(Component component) where T : class =>
        component is T && component.IsActive && (component is not PointerTrigger trigger || trigger.Handles(typeof(T)));
}
