namespace Nerith.General;

/// <summary>Counts users. With <c>safe</c>, several threads may count at once.</summary>
public sealed class ReferenceCount(bool safe)
{
    int count;

    public int GetCount() => count;

    public int Increment() => safe ? Interlocked.Increment(ref count) : ++count;

    public int Decrement() => safe ? Interlocked.Decrement(ref count) : --count;

    public bool IsSeeing() => (safe ? Volatile.Read(ref count) : count) > 0;

    public ReferenceHandle CreateReference() => new(this);
}

/// <summary>Holds one count until it is disposed.</summary>
public sealed class ReferenceHandle : IDisposable
{
    ReferenceCount? referenceCount;

    public ReferenceHandle(ReferenceCount referenceCount)
    {
        ReferenceCount = this.referenceCount = referenceCount;
        referenceCount.Increment();
    }

    public ReferenceCount ReferenceCount { get; }

    public void Dispose() => Interlocked.Exchange(ref referenceCount, null)?.Decrement();
}
