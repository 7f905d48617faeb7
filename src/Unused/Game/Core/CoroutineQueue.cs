namespace Nerith.General;

/// <summary>Runs routines one after the other. The next one starts in the frame in which the last has ended.</summary>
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
