namespace Nerith.Engine;

// Finding nodes, and moving them.
public sealed partial class Scenode
{
    /// <summary>The node and everything below it, each node before its children.</summary>
    public IEnumerable<Scenode> Tree()
    {
        yield return this;
        for (var i = 0; i < children.Count; i++)
            foreach (var node in children[i].Tree())
                yield return node;
    }

    /// <summary>The node at a path of child names such as "Body/BackGround", or null.</summary>
    public Scenode? Find(string path)
    {
        var node = this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            node = node.children.Find(child => child.Name == name);
            if (node is null)
                return null;
        }
        return node;
    }

    /// <summary>The first node below this one that has the name, each node before its children.</summary>
    public Scenode? FindBelow(string name) => Tree().Skip(1).FirstOrDefault(node => node.Name == name);

    public bool IsBelow(Scenode ancestor)
    {
        for (var node = Parent; node is not null; node = node.Parent)
            if (node == ancestor)
                return true;
        return false;
    }

    /// <summary>
    /// Moves the node under another one, or to the root of its scene; its local or its world pose stays.
    /// </summary>
    public void SetParent(Scenode? parent, bool keepWorld = false)
    {
        if (parent == Parent || !IsAlive)
            return;
        if (parent is not null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"\"{Name}\" cannot be moved under \"{parent.Name}\", which lies below it.");
        var pose = keepWorld ? Transform.WorldPose : default;
        var scene = Scene ?? Scenes.Active;
        Leave();
        if (parent is not null)
            Attach(parent);
        else
        {
            scene.Add(this);
            Transform.MarkParent();
        }
        if (keepWorld)
            Transform.WorldPose = pose;
        if (parent is { IsAwake: true } && !IsAwake)
            Lifecycle.Wake(this);
        else
            RefreshActive(Parent?.ActiveInHierarchy ?? true);
    }

    public void SetLayer(int layer, bool recursive = true)
    {
        Layer = layer;
        if (recursive)
            foreach (var child in children)
                child.SetLayer(layer);
    }
}
