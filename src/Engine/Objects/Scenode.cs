using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// An object of a scene: a name, a place in a tree, and components. A node made in code wakes at once;
/// the nodes of a template sleep (no hook runs) and serve as the original of its copies.
/// </summary>
public sealed partial class Scenode : IDestroyable
{
    readonly List<Component> components = [];
    readonly List<Scenode> children = [];
    Action? whenDestroyed;
    bool activeSelf = true;

    /// <summary>
    /// Makes an awake node, under the given parent or at the root of the active scene.
    /// Below an interface element it is one too: its transform is a <see cref="Quadnode"/>.
    /// </summary>
    public Scenode(string name, Scenode? parent = null)
        : this(name, parent?.Transform is Quadnode ? new Quadnode() : new Transform(), parent) { }

    internal Scenode(string name, Transform transform, Scenode? parent) : this(name, transform)
    {
        if (parent is not null)
            Attach(parent);
        else
            Scenes.Active.Add(this);
        Lifecycle.Wake(this);
    }

    internal Scenode(string name, Transform transform)
    {
        Name = name;
        Transform = transform;
        transform.Node = this;
        components.Add(transform);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>
    /// The layer, from 0 to 31, by which cameras choose what they draw, and rays what they hit. See
    /// <see cref="Layers"/>.
    /// </summary>
    public int Layer { get; set; }

    public Transform Transform { get; }

    public Scenode? Parent { get; private set; }

    public IReadOnlyList<Scenode> Children => children;

    public IReadOnlyList<Component> Components => components;

    // The same without an interface in between, for what looks at every node in every frame.

    internal ReadOnlySpan<Scenode> ChildSpan => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    /// <summary>The scene that the node belongs to; null while it sleeps in a template.</summary>
    public Scene? Scene { get; private set; }

    public bool IsAlive { get; private set; } = true;

    /// <summary>Whether its components' hooks run; false for the nodes of a template.</summary>
    public bool IsAwake { get; private set; }

    /// <summary>The node's own switch, whatever its ancestors' say.</summary>
    public bool ActiveSelf
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value || !IsAlive)
                return;
            activeSelf = value;
            RefreshActive(Parent?.ActiveInHierarchy ?? true);
            Parent?.Transform.MarkChildren();
        }
    }

    /// <summary>Whether the node and all its ancestors are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; } = true;

    /// <summary>The place among the siblings, which is also the order in which the interface draws them.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.Transform.MarkChildren();
        }
    }

    List<Scenode> Siblings => Parent?.children ?? Scene?.RootList ?? [this];

    /// <summary>A copy beside this node, named after it, whose inner references lead to the copies.</summary>
    public Scenode Clone() => Instantiate(Parent);

    /// <summary>
    /// An awake copy under a parent, or at the root of the active scene. All creation hooks run in this call.
    /// </summary>
    public Scenode Instantiate(Scenode? parent = null)
    {
        var copy = Cloning.Copy(this);
        copy.Name = Name + "(Clone)";
        if (parent is not null)
            copy.Attach(parent);
        else
            Scenes.Active.Add(copy);
        if (parent is null or { IsAwake: true })
            Lifecycle.Wake(copy);
        return copy;
    }

    /// <summary>Runs the action once when the node is destroyed; at once if it already is.</summary>
    public void WhenDestroyed(Action action)
    {
        if (IsAlive)
            whenDestroyed += action;
        else
            action();
    }

    /// <summary>
    /// Destroys the node and all below it at the end of the frame; until then nothing about it changes.
    /// </summary>
    public void Destroy() => Lifecycle.DestroyLater(this);

    /// <summary>Destroys the node and all below it before this call returns.</summary>
    public void DestroyNow()
    {
        if (!IsAlive)
            return;
        Die();
        Leave();
        Disown();
    }

    /// <summary>
    /// Unlinks the destroyed nodes from each other. A reference to one of them, such as the last that was tapped, would
    /// otherwise keep the whole scene in memory.
    /// </summary>
    void Disown()
    {
        foreach (var child in children)
        {
            child.Parent = null;
            child.Disown();
        }
    }

    void Die()
    {
        for (var i = children.Count - 1; i >= 0; i--)
            if (i < children.Count)
                children[i].Die();
        for (var i = components.Count - 1; i >= 0; i--)
            if (i < components.Count)
                components[i].Die();
        // A hook may have added a child meanwhile, such as the next dialog of a queue.
        while (children.Find(static child => child.IsAlive) is { } late)
            late.Die();
        IsAlive = false;
        var actions = whenDestroyed;
        whenDestroyed = null;
        Guard.Raise(actions, this);
    }

    internal void Attach(Scenode parent)
    {
        Parent = parent;
        parent.children.Add(this);
        Transform.MarkParent();
        parent.Transform.MarkChildren();
        EnterScene(parent.Scene);
    }

    internal void Attach(Component component)
    {
        component.Node = this;
        components.Add(component);
    }

    internal void Detach(Component component) => components.Remove(component);

    internal void EnterScene(Scene? scene)
    {
        Scene = scene;
        foreach (var child in children)
            child.EnterScene(scene);
    }

    internal void Leave()
    {
        if (Parent is not null)
        {
            Parent.children.Remove(this);
            Parent.Transform.MarkChildren();
        }
        else
            Scene?.RootList.Remove(this);
        Parent = null;
    }

    /// <summary>Marks the tree awake and collects its components in creation order.</summary>
    internal void WakeTree(bool parentActive, List<Component> woken)
    {
        IsAwake = true;
        ActiveInHierarchy = parentActive && activeSelf;
        woken.AddRange(components);
        foreach (var child in children)
            child.WakeTree(ActiveInHierarchy, woken);
    }

    void RefreshActive(bool parentActive)
    {
        var active = parentActive && activeSelf;
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        for (var i = 0; i < components.Count && ActiveInHierarchy == active; i++)
            components[i].Refresh();
        for (var i = 0; i < children.Count && ActiveInHierarchy == active; i++)
            children[i].RefreshActive(active);
    }

    public override string ToString() => Name;
}
