using System.Collections;

namespace Nerith.Engine;

/// <summary>
/// Leads the references of a template to what they mean once all of its nodes stand: nodes and components by name,
/// methods for events, and assets by path. What the template leaves open goes to the node below that has the field's name.
/// </summary>
sealed partial class Binder(Faults faults, Func<Type, string, object?> assets)
{
    readonly record struct Written(string Text, object Writing, Scenode Node, Place Place);

    readonly Dictionary<(object Owner, AuthoredMember Member), Written> written = [];
    readonly List<(object Thing, object? Writing, Place Place)> things = [];
    readonly Dictionary<Scenode, (HashSet<object> Writings, Place Place)> nodes = [];

    public void Know(Scenode node, Scope scope, Place place)
    {
        if (nodes.TryGetValue(node, out var known))
            known.Writings.Add(scope.Writing);
        else
            nodes[node] = ([scope.Writing], place);
    }

    public void Know(Component component, Scope scope, Place place) => things.Add((component, scope.Writing, place));

    public void Know(object record, Place place) => things.Add((record, null, place));

    /// <summary>Something that the template needs from another file; missing is a fault.</summary>
    public object Load(Type type, string path) => assets(type, path) ?? throw new FormatException($"there is no {type.Name} at \"{path}\"");

    /// <summary>Remembers what the template says about a reference. What is said last counts.</summary>
    public void Write(object owner, AuthoredMember member, string text, Scope scope, Scenode node, Place place) =>
        written[(owner, member)] = new Written(text, scope.Writing, node, place);

    public void Bind()
    {
        foreach (var ((owner, member), wish) in written)
            faults.Try(wish.Place, () => member.Set(owner, Resolve(member.Type, wish, owner)));
        foreach (var (thing, writing, place) in things)
            foreach (var member in AuthoredType.Of(thing.GetType()).Members)
                if (!written.ContainsKey((thing, member)))
                    faults.Try(place, () => BindUnwritten(thing, member, writing));
        foreach (var (thing, _, place) in things)
            if (thing is IChecked checkable)
                faults.Try(place, checkable.Check);
    }

    static bool IsReference(Type type) =>
        type == typeof(Scenode) || type.IsAssignableTo(typeof(Component)) || type.IsInterface && !type.IsAssignableTo(typeof(IEnumerable));

    object? Resolve(Type type, Written wish, object owner)
    {
        // An event that calls nothing is still one to which code may listen.
        if (EventValue(type) is { } value)
            return MakeEvent(type, value, wish, owner as Component);
        if (wish.Text.Length == 0)
            return null;
        return AuthoredText.EntryOf(type) is { } entry
            ? AuthoredText.MakeList(type, [.. AuthoredText.Split(wish.Text).Select(text => ResolveOne(entry, wish with { Text = text }))])
            : ResolveOne(type, wish);
    }

    object ResolveOne(Type type, Written wish)
    {
        if (!IsReference(type))
            return Load(type, wish.Text);
        if (Nearest(wish.Text, type, wish) is { } node)
            return As(node, type)!;
        if (assets(typeof(Scenode), wish.Text) is Scenode template)
            return As(template, type) ?? throw new FormatException($"the template \"{wish.Text}\" has no {type.Name}");
        var hint = Faults.DidYouMean(wish.Text, nodes.Keys.Where(other => As(other, type) is not null).Select(other => other.Name));
        throw new FormatException($"there is no {type.Name} called \"{wish.Text}\", here or as a template{hint}");
    }

    static object? As(Scenode node, Type type) => type == typeof(Scenode) ? node : node.Components.FirstOrDefault(type.IsInstanceOfType);

    /// <summary>Looks below the node itself, then below each of its ancestors; first among nodes written in the same place.</summary>
    Scenode? Nearest(string path, Type type, Written wish)
    {
        if (path == ".")
            return wish.Node;
        var names = path.Split('/', 2);
        foreach (var writing in new[] { wish.Writing, null })
            for (var from = wish.Node; from is not null; from = from.Parent)
            {
                if (Below(from.Children, names[0], writing, node => Fits(node) is not null) is { } found)
                    return Fits(found);
                if (from.Parent is { } parent && IsSame(parent.Name, names[0]) && Fits(parent) is { } above)
                    return above;
            }
        // The objects of a scene stand side by side, with nothing around them.
        return Below([.. nodes.Keys.Where(node => node.Parent is null)], names[0], null, node => Fits(node) is not null) is { } beside
            ? Fits(beside)
            : null;

        Scenode? Fits(Scenode node) =>
            (names.Length == 1 ? node : node.Find(names[1])) is { } end && As(end, type) is not null ? end : null;
    }

    /// <summary>The least deep node of a name; two at the same depth are a fault.</summary>
    Scenode? Below(IReadOnlyList<Scenode> top, string name, object? writing, Func<Scenode, bool> fits)
    {
        for (var level = top; level.Count > 0; level = [.. level.SelectMany(node => node.Children)])
        {
            var found = level.Where(node => IsSame(node.Name, name)
                && (writing is null || nodes.TryGetValue(node, out var known) && known.Writings.Contains(writing)) && fits(node)).ToList();
            if (found is [var one, var other, ..])
                throw new FormatException($"\"{name}\" can be the one in line {nodes[one].Place.Line} "
                    + $"or in line {nodes[other].Place.Line}; write a path or rename one");
            if (found.Count == 1)
                return found[0];
        }
        return null;
    }

    /// <summary>Names in templates and in code differ at most in the size of their first letter.</summary>
    static bool IsSame(string a, string b) =>
        a.Length == b.Length && a.Length > 0 && char.ToLowerInvariant(a[0]) == char.ToLowerInvariant(b[0])
            && a.AsSpan(1).SequenceEqual(b.AsSpan(1));
}
