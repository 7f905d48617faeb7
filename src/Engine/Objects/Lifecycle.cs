namespace Nerith.Engine;

/// <summary>Wakes objects, starts and updates components, and carries out deferred destruction.</summary>
static class Lifecycle
{
    static readonly List<Component> toStart = [];
    static readonly StepList<IUpdate> updates = new();
    static readonly StepList<ILateUpdate> lateUpdates = new();
    static readonly StepList<IAfterCameras> afterCameras = new();
    static readonly List<IDestroyable> doomed = [];
    static readonly Stack<List<Component>> buffers = new();

    /// <summary>
    /// Runs the created hook of every component of the trees, then the enabled hooks of the active ones.
    /// </summary>
    public static void Wake(params IReadOnlyList<Scenode> roots)
    {
        var woken = buffers.Count > 0 ? buffers.Pop() : [];
        foreach (var root in roots)
            root.WakeTree(root.Parent?.ActiveInHierarchy ?? true, woken);
        foreach (var component in woken)
            component.Create();
        foreach (var component in woken)
            component.Refresh();
        woken.Clear();
        buffers.Push(woken);
    }

    public static void Add(Component component)
    {
        if (!component.IsStarted)
            toStart.Add(component);
        if (component is IUpdate update)
            updates.Add(update);
        if (component is ILateUpdate late)
            lateUpdates.Add(late);
        if (component is IAfterCameras following)
            afterCameras.Add(following);
    }

    public static void Remove(Component component)
    {
        if (component is IUpdate update)
            updates.Remove(update);
        if (component is ILateUpdate late)
            lateUpdates.Remove(late);
        if (component is IAfterCameras following)
            afterCameras.Remove(following);
    }

    public static void DestroyLater(IDestroyable thing) => doomed.Add(thing);

    public static void Start()
    {
        // A start hook may create objects, whose start hooks run in the same pass.
        for (var i = 0; i < toStart.Count; i++)
            if (toStart[i] is { IsActive: true, IsStarted: false } component)
                component.Start();
        toStart.Clear();
    }

    public static void Update() => updates.Run(static component => component.Update());

    public static void LateUpdate() => lateUpdates.Run(static late =>
    {
        // What was made after this frame's start hooks has not had its own.
        var component = (Component)late;
        if (!component.IsStarted)
            component.Start();
        if (component.IsActive)
            late.LateUpdate();
    });

    public static void AfterCameras() => afterCameras.Run(static component => component.AfterCameras());

    public static void DestroyDoomed()
    {
        for (var i = 0; i < doomed.Count; i++)
            if (doomed[i] is Scenode node)
                node.DestroyNow();
            else
                ((Component)doomed[i]).DestroyNow();
        doomed.Clear();
    }

    public static void Focus(bool focused) => TellAll(component => component.OnFocus(focused));

    public static void Background(bool isAway) => TellAll(component => component.OnBackground(isAway));

    static void TellAll(Action<Component> tell)
    {
        foreach (var scene in Scenes.All.ToList())
            foreach (var component in scene.Roots.ToList().SelectMany(root => root.AllBelow<Component>()).ToList())
                Guard.Run(() => tell(component), component);
    }
}
