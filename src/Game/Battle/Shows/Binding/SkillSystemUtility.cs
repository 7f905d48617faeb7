namespace Nerith.Battle;

/// <summary>Finds nodes and components, starting from a node or a component to which a timeline is bound.</summary>
public static class SkillSystemUtility
{
    public static Scenode? GetScenode(IDestroyable? thing) => thing.Alive() switch
    {
        Component component => component.Node,
        Scenode node => node,
        _ => null
    };

    public static Transform? GetTransform(IDestroyable? thing) => GetScenode(thing)?.Transform;

    /// <summary>The thing's node, or that node's component of a type.</summary>
    public static IDestroyable? GetPart(IDestroyable? thing, Type type)
    {
        var node = GetScenode(thing);
        return type == typeof(Scenode) ? node : node?.Components.FirstOrDefault(type.IsInstanceOfType);
    }

    /// <summary>The node at a path below a thing; with an empty path, its own.</summary>
    public static Scenode? Find(IDestroyable? thing, string path) => path == "" ? GetScenode(thing) : GetScenode(thing)?.Find(path);
}

/// <summary>Changes what a constraint follows.</summary>
public static class ParentConstraintExtensions
{
    /// <summary>Replaces the first source of a constraint, with full weight.</summary>
    public static void SetSource(this Constraint? constraint, Transform? source)
    {
        if (constraint.Alive() is { } alive)
            alive.Sources = [new ConstraintSource(source), .. alive.Sources.Skip(1)];
    }
}
