namespace Nerith.General;

/// <summary>A shared resource that counts its users. Once it is disposed, it no longer counts.</summary>
public sealed class ReferenceResource<T>(T resource) : IDisposable where T : class
{
    readonly ReferenceCount count = new(safe: true);
    T? resource = resource;

    /// <summary>Called with the new count for each new user.</summary>
    public Action<int>? OnReference { get; set; } = static _ => { };

    /// <summary>Called with the new count when a user has given its reference back.</summary>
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

    /// <summary>
    /// One user's reference. If a user forgets to dispose it, the garbage collector gives it back, on the main thread.
    /// </summary>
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
