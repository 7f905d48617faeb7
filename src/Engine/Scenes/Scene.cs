namespace Nerith.Engine;

/// <summary>A loaded set of objects. Its roots stand in the order in which they came.</summary>
public sealed class Scene(string name)
{
    internal List<Scenode> RootList { get; } = [];

    public string Name { get; } = name;

    public bool IsLoaded { get; internal set; } = true;

    /// <summary>The frame at whose end it was loaded.</summary>
    internal int FirstFrame { get; } = Time.Frame;

    public IReadOnlyList<Scenode> Roots => RootList;

    /// <summary>Every object, inactive ones included: root by root, each node before its children.</summary>
    public IEnumerable<Scenode> Everything() => RootList.ToList().SelectMany(root => root.Tree());

    /// <summary>Calls an interface on all components of the scene that implement it.</summary>
    public void Send<T>(Action<T> call) where T : class
    {
        foreach (var receiver in Everything().SelectMany(node => node.GetAll<T>()).ToList())
            Guard.Run(call, receiver);
    }

    internal void Add(Scenode root)
    {
        RootList.Add(root);
        root.EnterScene(this);
    }
}
