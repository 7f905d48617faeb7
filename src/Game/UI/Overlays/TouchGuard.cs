namespace Nerith.General;

/// <summary>
/// Blocks all touches while it is shown, also through changes of scene. One call to Hide ends any number of calls to
/// Show.
/// </summary>
public sealed class TouchGuard : Component
{
    /// <summary>Seconds that a player needs to see that something has gone.</summary>
    const float Moment = 0.4f;

    static readonly PerGame<TouchGuard> instance = new(Create);

    public static TouchGuard Instance => instance.Value;

    public static bool IsShown => instance.Exists && Instance.Node.ActiveSelf;

    public static void Show() => Instance.Node.ActiveSelf = true;

    public static void Hide()
    {
        if (IsShown)
            Instance.Node.ActiveSelf = false;
    }

    /// <summary>
    /// Blocks touches for a moment when something goes by itself or at a hasty tap, so that one that was meant for it
    /// presses nothing that lies behind.
    /// </summary>
    public static void ShowBriefly()
    {
        var guard = Create();
        guard.Node.ActiveSelf = true;
        guard.Run(guard.Leave());
    }

    static TouchGuard Create()
    {
        var node = ResourceLoader.Load<Scenode>("Prefabs/UI/Common/TouchGuard")!.Instantiate();
        Scenes.Keep(node);
        return node.Get<TouchGuard>()!;
    }

    IEnumerator<Wait> Leave()
    {
        yield return Wait.UnscaledSeconds(Moment);
        Node.Destroy();
    }
}
