namespace Nerith.General;

/// <summary>
/// Blocks all touches while it is shown, also through changes of scene. One call to Hide ends any number of calls to
/// Show.
/// </summary>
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
