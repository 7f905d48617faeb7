using System.Collections.Concurrent;

namespace Nerith.Engine;

/// <summary>
/// Loads the content that comes with the program, by its path in the content folder without an ending:
/// <c>Assets.Load&lt;Scenode&gt;("Prefabs/UI")</c>. What is loaded once is shared by all who ask.
/// </summary>
public static class Assets
{
    static readonly ConcurrentDictionary<(Type, string), Entry> entries = new();

    /// <summary>
    /// Registers how files with these endings become assets of a type. The function may be called on any thread.
    /// </summary>
    public static void Register<T>(Func<AssetFile, T> read, params string[] endings) where T : class =>
        AssetKinds.Add(read, endings);

    /// <summary>Loads an asset before the call returns; null if there is none.</summary>
    public static T? Load<T>(string path) where T : class => (T?)Load(typeof(T), path);

    /// <summary>Loads an asset in the background and delivers it in a later frame.</summary>
    public static Pending<T> LoadAsync<T>(string path) where T : class =>
        Pending<T>.From(Task.Run(() => Load<T>(path)));

    /// <summary>
    /// Makes an asset and drops it, before many like it are read at once. The runtime compiles code to its best only when it has run often,
    /// and until then the threads that run it slow each other down.
    /// </summary>
    public static void Rehearse<T>(string path) where T : class
    {
        var asset = Entry.Make(typeof(T), Plain(path)) ?? throw new ArgumentException($"There is no {typeof(T).Name} {path}.");
        (asset as IDisposable)?.Dispose();
    }

    /// <summary>
    /// Releases all assets that nobody uses any more; those in use stay shared. The memory is free after the next
    /// garbage collection.
    /// </summary>
    public static void ForgetUnused()
    {
        foreach (var entry in entries.Values)
            entry.Loosen();
    }

    internal static object? Load(Type type, string path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        path = Plain(path);
        var entry = entries.GetOrAdd((type, path), _ => new Entry());
        if (!Templates.CanRead(type))
            return entry.Get(type, path);
        // Templates may refer to each other in a circle. One thread at a time reads them, so that two never wait for
        // each other.
        lock (Templates.Reading)
            return entry.Get(type, path);
    }

    /// <summary>
    /// Paths may begin with "Assets/" and carry an ending; both are left out. A blank at the end belongs to some names,
    /// but to no file.
    /// </summary>
    internal static string Plain(string path)
    {
        path = path.Replace("Assets/", "");
        var dot = path.IndexOf('.');
        return (dot < 0 ? path : path[..dot]).TrimEnd();
    }

    internal static void Forget(Func<Type, bool> which)
    {
        foreach (var key in entries.Keys.Where(key => which(key.Item1)))
            entries.TryRemove(key, out _);
    }

    sealed class Entry
    {
        readonly WeakReference<object?> loose = new(null);
        object? held;

        public object? Get(Type type, string path)
        {
            lock (loose)
                return held ??= loose.TryGetTarget(out var known) ? known : Make(type, path);
        }

        public void Loosen()
        {
            // The thread that holds the lock is loading the asset, so it is in use, and the game need not wait for it.
            if (!Monitor.TryEnter(loose))
                return;
            // One that has been loosened before, and is still in use, stays known.
            if (held is not null)
                loose.SetTarget(held);
            held = null;
            Monitor.Exit(loose);
        }

        public static object? Make(Type type, string path) =>
            AssetKinds.EndingsOf(type).Select(ending => Find($"{path}.{ending}"))
                .FirstOrDefault(file => file is not null) is { } file
                ? AssetKinds.Make(type, file)
                : null;

        /// <summary>Where a newer game was unpacked over an older one, files of that may still lie beside the archive.</summary>
        static AssetFile? Find(string path) => PackedFile.Find(path) ?? (AssetFile?)ContentFile.Find(path);
    }
}
