using static Nerith.Battle.SkillSystemUtility;

namespace Nerith.Battle;

/// <summary>Connects one part of a timeline with the object that plays it.</summary>
[AuthoredRecord]
public abstract class BindingBase
{
    [Authored] public VirtualScenode Tag { get; set; }

    /// <summary>The object that plays the part; for <see cref="VirtualScenode.Prefab"/>, the authored object itself.</summary>
    protected Scenode? PlayerIn(IVirtualScenodeContainer container, Scenode own) =>
        Tag == VirtualScenode.Prefab ? own : container.Get<Scenode>(Tag);
}

/// <summary>Binds a track to the object on which it acts.</summary>
public sealed class TrackBinding : BindingBase
{
    [Authored] public string TrackName { get; set; } = "";

    /// <summary>The path from the object that plays the part to the one that is bound; empty for that object itself.</summary>
    [Authored] public string Path { get; set; } = "";

    public bool Resolve(Director director, IVirtualScenodeContainer container)
    {
        if (director.Asset?.Outputs.FirstOrDefault(track => track.Name == TrackName) is not { } track
            || GetPart(Find(PlayerIn(container, director.Node), Path), track.TargetType) is not { } value)
            return false;
        track.Bound = value;
        return true;
    }
}

/// <summary>Sets the node for a name that clips use. Each clip takes the component that it needs from this node.</summary>
public sealed class ClipBinding : BindingBase
{
    [Authored] public string ExposedName { get; set; } = "";

    /// <summary>The path from the object that plays the part to the node; empty for that object itself.</summary>
    [Authored] public string Path { get; set; } = "";

    public bool Resolve(Director director, IVirtualScenodeContainer container)
    {
        if (Tag == VirtualScenode.None)
            return true;
        var value = Find(PlayerIn(container, director.Node), Path);
        director.SetReference(ExposedName, value);
        return value is not null;
    }
}

/// <summary>Sets a field of a component in the authored object. If nobody plays the part, the field is set to null.</summary>
public sealed class Binding : BindingBase
{
    /// <summary>The fields that may be set. There are no others, because timelines are downloaded.</summary>
    static readonly Dictionary<(string Component, string Field), Func<Scenode, Transform?, bool>> allowed = new([
        Allow<VirtualCamera>("Follow", static (camera, value) => camera.Follow = value),
        Allow<VirtualCamera>("LookAt", static (camera, value) => camera.LookAt = value),
        Allow<AimConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<ParentConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<PositionConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<RotationConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<ScaleConstraint>("Source", ParentConstraintExtensions.SetSource),
    ]);

    /// <summary>The path to the component's node.</summary>
    [Authored] public string Path { get; set; } = "";

    [Authored] public string ComponentType { get; set; } = "";
    [Authored] public string PropertyName { get; set; } = "";

    /// <summary>The path from the object that plays the part to the field's new value; empty for that object itself.</summary>
    [Authored] public string ObjPath { get; set; } = "";

    public bool Resolve(Scenode root, IVirtualScenodeContainer container)
    {
        var value = Find(PlayerIn(container, root), ObjPath)?.Transform;
        return Path != "" && root.Find(Path) is { } node
            && (value is not null || Tag != VirtualScenode.Prefab)
            && allowed.TryGetValue((ComponentType, PropertyName), out var set) && set(node, value);
    }

    static KeyValuePair<(string, string), Func<Scenode, Transform?, bool>> Allow<T>(string field, Action<T, Transform?> set)
        where T : Component => new((typeof(T).Name, field), (node, value) =>
    {
        if (node.Get<T>() is not { } component)
            return false;
        set(component, value);
        return true;
    });
}
