namespace Nerith.General;

/// <summary>Keeps every touch from the game while it is shown, across scenes. One hiding ends any number of showings.</summary>
public sealed class TouchGuard : Component
{
    static readonly PerGame<TouchGuard> instance = new(static () =>
    {
        var node = ResourceLoader.Load<Scenode>("Prefabs/UI/Common/TouchGuard")!.Instantiate();
        Scenes.Keep(node);
        return node.Get<TouchGuard>()!;
    });

    public static TouchGuard Instance => instance.Value;

    public static bool IsShown => instance.Exists && Instance.Node.ActiveSelf;

    public static void Show() => Instance.Node.ActiveSelf = true;

    public static void Hide()
    {
        if (IsShown)
            Instance.Node.ActiveSelf = false;
    }
}
