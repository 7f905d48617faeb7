namespace Nerith.General;

/// <summary>Something shared by several holders, who are counted. Once disposed, it counts no more.</summary>
public sealed class ReferenceResource<T>(T resource) : IDisposable where T : class
{
    readonly ReferenceCount count = new(safe: true);
    T? resource = resource;

    /// <summary>Told the new count after each holder who comes.</summary>
    public Action<int>? OnReference { get; set; } = static _ => { };

    /// <summary>Told the new count after each holder who leaves.</summary>
    public Action<int>? OnRelease { get; set; } = static _ => { };

    public int RefCount => count.GetCount();

    internal T? Resource => resource;

    public Referenced CreateReference() => new(resource, this);

    public void Accesss(Action<T?>? access) => access?.Invoke(resource);

    public void Dispose()
    {
        OnReference = null;
        OnRelease = null;
        resource = null;
    }

    void CountUp()
    {
        if (OnReference is { } tell)
            tell(count.Increment());
    }

    void CountDown()
    {
        if (OnRelease is { } tell)
            tell(count.Decrement());
    }

    /// <summary>One holder's share. Forgotten ones are given back on the main thread, as if they had been disposed.</summary>
    public sealed class Referenced : IDisposable
    {
        readonly ReferenceResource<T> reference;
        int isReference = 1;

        internal Referenced(T? resource, ReferenceResource<T> reference)
        {
            (Resource, this.reference) = (resource, reference);
            reference.CountUp();
        }

        ~Referenced()
        {
            var forgotten = reference;
            if (isReference == 1)
                MainThread.Post(forgotten.CountDown);
        }

        public T? Resource { get; }

        public void Dispose()
        {
            GC.SuppressFinalize(this);
            if (Interlocked.Exchange(ref isReference, 0) == 1)
                reference.CountDown();
        }
    }
}
