namespace Nerith;

/// <summary>Runs an action when an object is destroyed. An object that is in no loaded scene is left alone.</summary>
public static class ExpandOnDestroy
{
    public static void AddOnDestroy(this Scenode? node, Action? action)
    {
        if (node.Alive() is { Scene.IsLoaded: true } && action is not null)
            node!.WhenDestroyed(action);
    }

    public static void AddOnDestroy(this Component? component, Action? action) =>
        component.Alive()?.Node.AddOnDestroy(action);
}
