namespace Nerith.Engine;

/// <summary>
/// Resolves the references of a template once all of its nodes exist: nodes and components by name, methods for events,
/// and assets by path. A field that the template does not mention gets the node below that has its name.
/// </summary>
sealed partial class Binder(Faults faults, Func<Type, string, object?> assets)
{
    readonly record struct Reference(string Text, object Writing, Scenode Node, SourceLocation Location);

    readonly Dictionary<(object Owner, AuthoredMember Member), Reference> written = [];
    readonly List<(object Thing, object? Writing, SourceLocation Location)> things = [];
    readonly Dictionary<Scenode, (HashSet<object> Writings, SourceLocation Location)> nodes = [];

    /// <summary>All nodes of the template by name, once they exist.</summary>
    ILookup<string, Scenode> byName = null!;

    public void Register(Scenode node, Scope scope, SourceLocation location)
    {
        if (nodes.TryGetValue(node, out var known))
            known.Writings.Add(scope.Writing);
        else
            nodes[node] = ([scope.Writing], location);
    }

    public void Register(Component component, Scope scope, SourceLocation location) => things.Add((component, scope.Writing, location));

    public void Register(object record, SourceLocation location) => things.Add((record, null, location));

    /// <summary>An asset from another file. Throws if there is none.</summary>
    public object Load(Type type, string path) =>
        assets(type, path) ?? throw new FormatException($"there is no {type.Name} at \"{path}\"");

    /// <summary>
    /// Remembers a reference that the template gives, to be resolved at the end. The last one for a member counts.
    /// </summary>
    public void Write(object owner, AuthoredMember member, string text, Scope scope, Scenode node, SourceLocation location) =>
        written[(owner, member)] = new Reference(text, scope.Writing, node, location);

    public void Bind()
    {
        byName = nodes.Keys.Where(static node => node.Parent is null).SelectMany(static root => root.Tree())
            .ToLookup(static node => node.Name, new Namesakes());
        foreach (var ((owner, member), reference) in written)
            faults.Try(reference.Location, () => member.Set(owner, Resolve(member.Type, reference, owner)));
        foreach (var (thing, writing, location) in things)
            foreach (var member in AuthoredType.Of(thing.GetType()).Members)
                if (!member.Type.IsValueType && !written.ContainsKey((thing, member)))
                    faults.Try(location, () => BindUnwritten(thing, member, writing));
        foreach (var (thing, _, location) in things)
            if (thing is IChecked checkable)
                faults.Try(location, checkable.Check);
    }

    object? Resolve(Type type, Reference reference, object owner)
    {
        // An event that calls nothing is still one to which code may listen.
        if (EventValue(type) is { } value)
            return MakeEvent(type, value, reference, owner as Component);
        if (reference.Text.Length == 0)
            return null;
        return AuthoredText.EntryOf(type) is { } entry
            ? AuthoredText.MakeList(type,
                [.. AuthoredText.Split(reference.Text).Select(text => ResolveOne(entry, reference with { Text = text }))])
            : ResolveOne(type, reference);
    }

    object ResolveOne(Type type, Reference reference)
    {
        if (!AuthoredMember.IsNodeOrComponent(type))
            return Load(type, reference.Text);
        if (Nearest(reference.Text, type, reference) is { } node)
            return As(node, type)!;
        if (assets(typeof(Scenode), reference.Text) is Scenode template)
            return As(template, type) ?? throw new FormatException($"the template \"{reference.Text}\" has no {type.Name}");
        var hint = Faults.DidYouMean(reference.Text,
            nodes.Keys.Where(other => As(other, type) is not null).Select(other => other.Name));
        throw new FormatException($"there is no {type.Name} called \"{reference.Text}\", here or as a template{hint}");
    }

    static object? As(Scenode node, Type type) =>
        type == typeof(Scenode) ? node : node.Components.FirstOrDefault(type.IsInstanceOfType);

    /// <summary>
    /// Finds the nearest node of a path: below the node itself, then below each of its ancestors. Nodes written in the
    /// same file or part come first.
    /// </summary>
    Scenode? Nearest(string path, Type type, Reference reference)
    {
        if (path == ".")
            return reference.Node;
        var names = path.Split('/', 2);
        foreach (var writing in new[] { reference.Writing, null })
            for (var from = reference.Node; from is not null; from = from.Parent)
            {
                if (Below(from, names[0], writing, node => Fits(node) is not null) is { } found)
                    return Fits(found);
                if (from.Parent is { } parent && IsSame(parent.Name, names[0]) && Fits(parent) is { } above)
                    return above;
            }
        // The objects of a scene stand side by side, with nothing around them.
        return Below(null, names[0], null, node => Fits(node) is not null) is { } beside
            ? Fits(beside)
            : null;

        Scenode? Fits(Scenode node)
        {
            var end = names.Length == 1 ? node : node.Find(names[1]);
            return end is not null && As(end, type) is not null ? end : null;
        }
    }

    /// <summary>
    /// The highest node with a name below another, or in the whole template. Throws if there are two at the same depth.
    /// </summary>
    Scenode? Below(Scenode? top, string name, object? writing, Func<Scenode, bool> fits)
    {
        Scenode? found = null, other = null;
        var least = int.MaxValue;
        foreach (var node in byName[name])
        {
            if (Depth(node, top) is not { } depth || depth > least || writing is not null && !Belongs(node, writing)
                || !fits(node))
                continue;
            if (depth == least)
                other ??= node;
            else
            {
                found = node;
                other = null;
                least = depth;
            }
        }
        if (other is not null)
            throw new FormatException($"\"{name}\" can be the one in line {nodes[found!].Location.Line} "
                + $"or in line {nodes[other].Location.Line}; write a path or rename one");
        return found;
    }

    bool Belongs(Scenode node, object writing) =>
        nodes.TryGetValue(node, out var known) && known.Writings.Contains(writing);

    /// <summary>
    /// How many levels a node lies below another, or below the root for null; null if it does not lie there.
    /// </summary>
    static int? Depth(Scenode node, Scenode? top)
    {
        var depth = 0;
        for (var above = node.Parent; above != top; above = above.Parent, depth++)
            if (above is null)
                return null;
        return depth;
    }

    /// <summary>Names in templates and in code differ at most in the size of their first letter.</summary>
    static bool IsSame(string a, string b) =>
        a.Length == b.Length && a.Length > 0 && char.ToLowerInvariant(a[0]) == char.ToLowerInvariant(b[0])
            && a.AsSpan(1).SequenceEqual(b.AsSpan(1));

    sealed class Namesakes : IEqualityComparer<string>
    {
        public bool Equals(string? a, string? b) => IsSame(a!, b!);

        public int GetHashCode(string name) => name.Length < 2 ? name.Length : string.GetHashCode(name.AsSpan(1));
    }
}
