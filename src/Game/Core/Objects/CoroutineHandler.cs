namespace Nerith.General;

/// <summary>Runs routines for code that has no component. They go on through scene changes.</summary>
public sealed class CoroutineHandler : Component
{
    static readonly GameComponent<CoroutineHandler> m_Instance = new();

    public static CoroutineHandler Instance => m_Instance.Value;

    public static Routine StartStaticCoroutine(IEnumerator<Wait> routine) => Instance.Run(routine);

    public static void StopStaticCoroutine(Routine? handle) => handle?.Stop();

    protected override void OnDisable()
    {
        m_Instance.Forget();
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
