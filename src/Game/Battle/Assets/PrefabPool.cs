/*
 * Lends copies of one template and takes them back for reuse. Each copy has a slot in the indexed
 * list, and callers hold a reference of pool and slot id, which Refer turns into the living node
 * or null. GetClone loads at once if it must, while GetCloneAsync reserves a used slot without a
 * node, which NotifyAsyncObservers fills when the load ends.
 */
namespace Nerith.Battle;

/// <summary>Clones a template when no returned instance is free, and otherwise lends that one again.</summary>
public abstract class PrefabPool(AssetPath path, string name) : Loadable<Scenode>(name), IPrefab
{
    readonly IndexedList<Instance> instances = new();

    public int GetUsedInstanceCount() => instances.Count(instance => instance.IsUsed);

    public Scenode? GetPrefab() => Cache;

    public void Pool(int count)
    {
        Load();
        instances.EnsureCapacity(count);
        for (var i = 0; i < count; i++)
            Reserve(new Instance { Scenode = Make(null) });
    }

    public PrefabReference GetClone(Transform? parent) => new(this, Take(parent));

    public PrefabReference<T> GetCloneComponent<T>(Transform? parent) where T : class, IPrefabInstance =>
        new(this, Take(parent));

    public PrefabReference GetCloneAsync(Action<PrefabReference> made, Transform? parent)
    {
        if (!IsCached)
        {
            LoadAsync();
            return new(this, Reserve(new Instance { IsUsed = true, AsyncCallback = made, Parent = parent }));
        }
        // With the template at hand, the callback runs before this method returns, so it must use
        // its argument and not the caller's variable for the result.
        var clone = GetClone(parent);
        made(clone);
        return clone;
    }

    public Scenode? Refer(int id) => instances.Contains(id) ? instances[id].Scenode.Alive() : null;

    public void Release(Scenode? clone)
    {
        if (instances.FirstOrDefault(instance => instance.Scenode.Alive() == clone.Alive()) is { } found)
            Release(found.Id);
    }

    public void Release(int id)
    {
        // A living copy is hidden, detached and kept for the next Take. A slot whose copy is
        // destroyed or still awaited is removed instead, and with it the waiting callback.
        if (Refer(id) is { } clone)
        {
            instances[id].IsUsed = false;
            clone.ActiveSelf = false;
            clone.SetParent(null, keepWorld: true);
        }
        else if (instances.Contains(id))
            instances.Remove(id);
    }

    public override void Unload(bool force)
    {
        // Slots that wait for the template are marked as used too, so they also prevent an
        // unforced unload.
        if (!force && GetUsedInstanceCount() > 0)
            return;
        // Forgetting the request first means that a load which ends later is ignored and cannot
        // fill the emptied pool.
        ClearCache();
        foreach (var instance in instances)
            instance.Scenode.Alive()?.Destroy();
        instances.Clear();
    }

    protected override void NotifyAsyncObservers()
    {
        foreach (var instance in instances)
        {
            if (instance.AsyncCallback is not { } made)
                continue;
            // Cleared before the call, so that a later load does not make a second copy for this
            // slot.
            instance.AsyncCallback = null;
            instance.Scenode = Make(instance.Parent);
            made(new(this, instance.Id));
        }
    }

    int Take(Transform? parent)
    {
        Load();
        // Copies that were destroyed elsewhere are passed over, as they cannot be shown again.
        if (instances.FirstOrDefault(instance => instance is { IsUsed: false, Scenode.IsAlive: true }) is not { } idle)
            return Reserve(new Instance { Scenode = Make(parent), IsUsed = true });
        idle.IsUsed = true;
        idle.Scenode!.ActiveSelf = true;
        idle.Scenode.SetParent(parent?.Node, keepWorld: true);
        return idle.Id;
    }

    int Reserve(Instance instance) => instance.Id = instances.Add(instance);

    /// <summary>
    /// A template that does not exist still yields an empty node named after its path, so callers
    /// get a living copy.
    /// </summary>
    Scenode Make(Transform? parent) => Cache?.Instantiate(parent?.Node) ?? new Scenode(path.Path);

    sealed class Instance
    {
        public int Id;
        public Scenode? Scenode;
        public bool IsUsed;

        // Both only while the template is being waited for.
        public Action<PrefabReference>? AsyncCallback;
        public Transform? Parent;
    }
}

/// <summary>A pool for a template of the downloaded content.</summary>
public sealed class AssetBundlePrefab(AssetPath path) : PrefabPool(path, BuiltInName(path));

/// <summary>A pool for a template that came with the program.</summary>
public sealed class ResourcePrefab(AssetPath path) : PrefabPool(path, path.Path);
