namespace Nerith.General;

/// <summary>Lets code without an object of its own run routines; they outlive every scene.</summary>
public sealed class CoroutineHandler : Component
{
    static CoroutineHandler? m_Instance;

    public static CoroutineHandler Instance
    {
        get
        {
            if (m_Instance.Alive() is { } host)
                return host;
            var node = new Scenode("CoroutineHandler");
            Scenes.Keep(node);
            return m_Instance = node.Add<CoroutineHandler>();
        }
    }

    public static Routine StartStaticCoroutine(IEnumerator<Wait> routine) => Instance.Run(routine);

    public static void StopStaticCoroutine(Routine? handle) => handle?.Stop();

    protected override void OnDisable()
    {
        if (m_Instance == this)
            m_Instance = null;
        Node.Destroy();
    }
}

/// <summary>Routines one after the other; the next one starts in the step in which the last has ended.</summary>
public sealed class CoroutineQueue
{
    readonly Queue<IEnumerator<Wait>> queue = new();

    public void Append(IEnumerator<Wait> routine) => queue.Enqueue(routine);

    public IEnumerator<Wait> Execute()
    {
        while (queue.TryPeek(out var head))
        {
            yield return Wait.For(head);
            queue.Dequeue();
        }
    }
}
