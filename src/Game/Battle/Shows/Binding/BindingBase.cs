using static Nerith.Battle.SkillSystemUtility;

namespace Nerith.Battle;

/// <summary>One tie between a timeline and the object that plays a part in it.</summary>
[AuthoredRecord]
public abstract class BindingBase
{
    [Authored] public VirtualScenode Tag { get; set; }

    /// <summary>Who plays the part; for <see cref="VirtualScenode.Prefab"/> that is the authored object itself.</summary>
    protected Scenode? PlayerIn(IVirtualScenodeContainer container, Scenode own) =>
        Tag == VirtualScenode.Prefab ? own : container.Get<Scenode>(Tag);
}

/// <summary>Gives a track what it acts on.</summary>
public sealed class TrackBinding : BindingBase
{
    [Authored] public string TrackName { get; set; } = "";

    /// <summary>Leads further down from the object that plays the part.</summary>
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

/// <summary>Gives a meaning to a name that clips use. Each clip takes the component that it needs from the node.</summary>
public sealed class ClipBinding : BindingBase
{
    [Authored] public string ExposedName { get; set; } = "";

    /// <summary>Leads further down from the object that plays the part.</summary>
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

/// <summary>Sets a field of a component in the authored object. A part that nobody plays empties the field.</summary>
public sealed class Binding : BindingBase
{
    /// <summary>Timelines are downloaded, so they may set these fields and no others.</summary>
    static readonly Dictionary<(string Component, string Field), Func<Scenode, Transform?, bool>> allowed = new([
        Allow<VirtualCamera>("Follow", static (camera, value) => camera.Follow = value),
        Allow<VirtualCamera>("LookAt", static (camera, value) => camera.LookAt = value),
        Allow<AimConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<ParentConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<PositionConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<RotationConstraint>("Source", ParentConstraintExtensions.SetSource),
        Allow<ScaleConstraint>("Source", ParentConstraintExtensions.SetSource),
    ]);

    /// <summary>Leads to the component's node.</summary>
    [Authored] public string Path { get; set; } = "";

    [Authored] public string ComponentType { get; set; } = "";
    [Authored] public string PropertyName { get; set; } = "";

    /// <summary>Leads further down from the object that plays the part.</summary>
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
