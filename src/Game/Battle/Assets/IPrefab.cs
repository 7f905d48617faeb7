using System.Runtime.CompilerServices;

namespace Nerith.Battle;

/// <summary>A template with a pool of copies. A copy that is released is used again.</summary>
public interface IPrefab : ILoadable, IAssetSource<Scenode>
{
    /// <summary>Makes copies in advance.</summary>
    void Pool(int count);

    PrefabReference GetClone(Transform? parent);
    PrefabReference<T> GetCloneComponent<T>(Transform? parent) where T : class, IPrefabInstance;

    /// <summary>Makes a copy once the template is loaded. Until then, the returned reference has no value.</summary>
    PrefabReference GetCloneAsync(Action<PrefabReference> made, Transform? parent);

    void Release(Scenode? clone);
    Scenode? GetPrefab();
}

/// <summary>A component whose object may come from a pool.</summary>
public interface IPrefabInstance
{
    private static readonly ConditionalWeakTable<IPrefabInstance, IPrefab> pools = [];

    Scenode Node { get; }

    /// <summary>The pool from which the object came; null for one that came from none, as all do in the game.</summary>
    IPrefab? Prefab
    {
        get => pools.TryGetValue(this, out var pool) ? pool : null;
        set
        {
            pools.Remove(this);
            if (value is not null)
                pools.Add(this, value);
        }
    }
}

/// <summary>An instance taken from a pool, which goes back there with <see cref="Release"/>.</summary>
public readonly record struct PrefabReference(IPrefab? Source, int Id)
{
    public Scenode? Value => Source?.Refer(Id);

    public void Release() => Source?.Release(Id);
}

/// <summary>A component of an instance taken from a pool.</summary>
public readonly record struct PrefabReference<T>(IPrefab? Source, int Id) where T : class, IPrefabInstance
{
    public T? Value => Source?.Refer(Id)?.Get<T>()?.SetSource(Source);

    public void Release() => Source?.Release(Id);
}

/// <summary>Ties instances to the pool from which they come.</summary>
public static class PrefabInstanceExtensions
{
    public static void ReturnToPool(this IPrefabInstance? instance) => instance?.Prefab?.Release(instance.Node);

    public static T SetSource<T>(this T instance, IPrefab pool) where T : IPrefabInstance
    {
        instance.Prefab = pool;
        return instance;
    }
}
