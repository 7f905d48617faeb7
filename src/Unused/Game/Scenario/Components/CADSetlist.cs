namespace Nerith.QuarnScriptEngine;

/// <summary>
/// Named sets of objects, of which one is shown, initially the first. If two sets have the same name, the first one
/// counts.
/// </summary>
public sealed class CADSetlist : Component
{
    [Authored] readonly List<Data> cadsets = [];

    public string CurrentId { get; private set; } = "";

    /// <summary>Shows the set with this name and hides all others. An unknown name hides all.</summary>
    public void Set(string id)
    {
        Log.Info($"CADSet {Node.Name} {id}");
        CurrentId = id;
        foreach (var node in cadsets.DistinctBy(static set => set.Id).SelectMany(static set => set.Cads))
            node.Alive()?.ActiveSelf = false;
        foreach (var node in GetCADSet(id)?.Where(static node => node.IsAlive) ?? [])
        {
            node.ActiveSelf = true;
            TakeLayer(node);
        }
    }

    public void Reset() => Set(cadsets.FirstOrDefault()?.Id ?? "");

    public IReadOnlyList<Scenode>? GetCADSet(string id) => cadsets.Find(set => set.Id == id)?.Cads;

    protected override void OnCreate() => Reset();

    void TakeLayer(Scenode node)
    {
        node.Layer = Node.Layer;
        foreach (var child in node.Children.Where(static child => child.ActiveSelf))
            TakeLayer(child);
    }

    [AuthoredRecord]
    public sealed class Data
    {
        [Authored] public string Id { get; set; } = "";
        [Authored] public List<Scenode> Cads { get; set; } = [];
    }
}
