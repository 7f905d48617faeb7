namespace Nerith.ADV;

/// <summary>
/// A cache of loaded templates and clips by name. It counts their users, and releases an asset when the last one has
/// gone.
/// </summary>
public sealed class ModelResource
{
    readonly Dictionary<string, ObjRef> resources = [];

    public IReadOnlyDictionary<string, ObjRef> ResourceDic => resources;

    /// <summary>Adds a loaded asset. If the name is taken, the old asset stays and the new one is released.</summary>
    public void Addtion(string name, object loaded)
    {
        if (!resources.TryAdd(name, new ObjRef(loaded)))
            ResourceLoader.Release(loaded);
    }

    public bool Exist(string name) => resources.ContainsKey(name);

    public object? GetObject(string name) => resources.GetValueOrDefault(name)?.Prefab;

    public void Increment(string name)
    {
        if (resources.TryGetValue(name, out var held))
            held.RefCount++;
    }

    /// <summary>Removes one user. The asset is released with its last user, or if it never had one.</summary>
    public void Decrement(string name)
    {
        if (!resources.TryGetValue(name, out var held) || --held.RefCount > 0)
            return;
        resources.Remove(name);
        ResourceLoader.Release(held.Prefab);
    }

    public void Clear()
    {
        foreach (var held in resources.Values)
            ResourceLoader.Release(held.Prefab);
        resources.Clear();
    }
}

/// <summary>A loaded asset and the number of its users.</summary>
public sealed class ObjRef(object prefab)
{
    public object Prefab { get; } = prefab;
    public int RefCount { get; set; }
}
