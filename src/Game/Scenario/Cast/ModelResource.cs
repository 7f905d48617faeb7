namespace Nerith.ADV;

/// <summary>Holds loaded templates and clips by name, and gives each back to the loader when its last user has gone.</summary>
public sealed class ModelResource
{
    readonly Dictionary<string, ObjRef> resources = [];

    public IReadOnlyDictionary<string, ObjRef> ResourceDic => resources;

    /// <summary>Takes over a load. If the name is taken, what it holds stays, and the newcomer is given back at once.</summary>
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

    /// <summary>Also gives back what was loaded and never used.</summary>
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

/// <summary>Something loaded, and how many models are made of it.</summary>
public sealed class ObjRef(object prefab)
{
    public object Prefab { get; } = prefab;
    public int RefCount { get; set; }
}
