using System.Collections;
using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Leads the references of a template to what they mean once all of its nodes stand: nodes and components by name,
/// methods for events, and assets by path. What the template leaves open goes to the node below that has the field's name.
/// </summary>
sealed class Binder(Faults faults, Func<Type, string, object?> assets)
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
            Try(wish.Place, () => member.Set(owner, Resolve(member.Type, wish, owner)));
        foreach (var (thing, writing, place) in things)
            foreach (var member in AuthoredType.Of(thing.GetType()).Members)
                if (!written.ContainsKey((thing, member)))
                    Try(place, () => BindUnwritten(thing, member, writing));
        foreach (var (thing, _, place) in things)
            if (thing is IChecked checkable)
                Try(place, checkable.Check);
    }

    // References by name

    static bool IsReference(Type type) =>
        type == typeof(Scenode) || type.IsAssignableTo(typeof(Component)) || type.IsInterface && !type.IsAssignableTo(typeof(IEnumerable));

    object? Resolve(Type type, Written wish, object owner)
    {
        if (wish.Text.Length == 0)
            return null;
        if (EventValue(type) is { } value)
            return MakeEvent(type, value, wish, owner as Component);
        return AuthoredText.EntryOf(type) is { } entry
            ? AuthoredText.MakeList(type, [.. AuthoredText.Split(wish.Text).Select(text => ResolveOne(entry, wish with { Text = text }))])
            : ResolveOne(type, wish);
    }

    object ResolveOne(Type type, Written wish)
    {
        if (IsReference(type))
        {
            if (Nearest(wish.Text, type, wish) is { } node)
                return As(node, type)!;
            if (assets(typeof(Scenode), wish.Text) is Scenode template)
                return As(template, type) ?? throw new FormatException($"the template \"{wish.Text}\" has no {type.Name}");
            throw new FormatException($"there is no {type.Name} called \"{wish.Text}\", here or as a template{Faults.DidYouMean(wish.Text, nodes.Keys.Where(other => As(other, type) is not null).Select(other => other.Name))}");
        }
        return Load(type, wish.Text);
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

        Scenode? Fits(Scenode node) => (names.Length == 1 ? node : node.Find(names[1])) is { } end && As(end, type) is not null ? end : null;
    }

    /// <summary>The least deep node of a name; two at the same depth are a fault.</summary>
    Scenode? Below(IReadOnlyList<Scenode> top, string name, object? writing, Func<Scenode, bool> fits)
    {
        for (var level = top; level.Count > 0; level = [.. level.SelectMany(node => node.Children)])
        {
            var found = level.Where(node => IsSame(node.Name, name) && (writing is null || nodes.TryGetValue(node, out var known) && known.Writings.Contains(writing)) && fits(node)).ToList();
            if (found.Count > 1)
                throw new FormatException($"\"{name}\" can be the one in line {nodes[found[0]].Place.Line} or in line {nodes[found[1]].Place.Line}; write a path or rename one");
            if (found.Count == 1)
                return found[0];
        }
        return null;
    }

    /// <summary>Names in templates and in code differ at most in the size of their first letter.</summary>
    static bool IsSame(string a, string b) =>
        a.Length == b.Length && a.Length > 0 && char.ToLowerInvariant(a[0]) == char.ToLowerInvariant(b[0]) && a.AsSpan(1).SequenceEqual(b.AsSpan(1));

    // References that are not written

    void BindUnwritten(object thing, AuthoredMember member, object? writing)
    {
        if (thing is Component component && writing is not null && FindNamesake(component, member, writing) is { } found)
            member.Set(thing, found);
        else if (!member.IsOptional && member.Get(thing) is null)
            throw new FormatException(Missing(thing, member));
    }

    /// <summary>
    /// What a field means that the template does not mention: the node below with its name; for a list, what that node
    /// holds; for a field that must be bound, else the one component of its type beside it.
    /// </summary>
    object? FindNamesake(Component component, AuthoredMember member, object writing)
    {
        var list = AuthoredText.EntryOf(member.Type);
        var (type, children) = (list ?? member.Type, component.Node.Children);
        if (!IsReference(type))
            return null;
        if ((Below(children, member.Name, writing, Fits) ?? Below(children, member.Name, null, Fits)) is { } node)
            return list is null ? As(node, type) : AuthoredText.MakeList(member.Type, [.. node.Children.Select(child => As(child, type)).Where(entry => entry is not null)]);
        return member.IsOptional || list is not null ? null
            : component.Node.Components.FirstOrDefault(other => other != component && other.GetType() == type);

        bool Fits(Scenode candidate) => list is null ? As(candidate, type) is not null : candidate.Children.Any(child => As(child, type) is not null);
    }

    string Missing(object thing, AuthoredMember member)
    {
        var name = char.ToLowerInvariant(member.Name[0]) + member.Name[1..];
        if (thing is not Component component || !IsReference(member.Type))
            return $"{thing.GetType().Name} needs {name}=\"…\"";
        var below = component.Node.Tree().Skip(1).Where(node => As(node, member.Type) is not null).Select(node => node.Name);
        return $"{thing.GetType().Name} needs {name}, and no {member.Type.Name} below it has this name{Faults.DidYouMean(name, below)}";
    }

    // Events

    static Type? EventValue(Type type)
    {
        for (var level = type; level is not null; level = level.BaseType)
            if (level.IsGenericType && level.GetGenericTypeDefinition() == typeof(AuthoredEvent<>))
                return level.GetGenericArguments()[0];
        return null;
    }

    object MakeEvent(Type type, Type value, Written wish, Component? owner)
    {
        var made = Activator.CreateInstance(type)!;
        var calls = wish.Text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select(text => MakeCall(text, value, wish, owner)).ToArray();
        AuthoredType.Of(type)[nameof(AuthoredEvent<>.Calls)]!.Set(made, calls);
        return made;
    }

    /// <summary>"Close" on the nearest component around, "page.Show(3)" on one of the node called page.</summary>
    AuthoredCall MakeCall(string text, Type value, Written wish, Component? owner)
    {
        var bracket = text.IndexOf('(');
        var argument = bracket < 0 ? null : text.EndsWith(')') ? text[(bracket + 1)..^1] : throw AuthoredText.Wrong(text, "a method with one argument, such as Show(3)");
        var name = bracket < 0 ? text : text[..bracket];
        var dot = name.LastIndexOf('.');
        var targets = dot < 0
            ? Around(wish.Node).SelectMany(node => node.Components).Where(component => component != owner)
            : Nearest(name[..dot], typeof(Scenode), wish) is { } node ? node.Components.Skip(1).Append<IMortal>(node.Transform).Append(node)
            : throw new FormatException($"there is nothing called \"{name[..dot]}\"{Faults.DidYouMean(name[..dot], nodes.Keys.Select(other => other.Name))}");
        name = name[(dot + 1)..];
        var known = new HashSet<string>();
        foreach (var target in targets)
            foreach (var method in Methods(target.GetType(), dot >= 0))
            {
                known.Add(PlainName(method));
                if (PlainName(method) == name && TryCall(target, method, argument, value) is { } call)
                    return call;
            }
        throw new FormatException(known.Contains(name)
            ? $"{name} does not take {(argument is { Length: > 0 } ? $"\"{argument}\"" : value == typeof(Unit) ? "no argument" : $"a {value.Name}")}"
            : $"no component {(dot < 0 ? "around" : "there")} has a method \"{name}\"{Faults.DidYouMean(name, known)}");
    }

    static IEnumerable<Scenode> Around(Scenode node)
    {
        for (var level = node; level is not null; level = level.Parent)
            yield return level;
    }

    /// <summary>Own methods and property setters; what every component has only when the target is named.</summary>
    static IEnumerable<MethodInfo> Methods(Type type, bool all)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var level = type; level is not null && level != typeof(object) && (all || level != typeof(Component)); level = level.BaseType)
            foreach (var method in level.GetMethods(own))
                if (!method.IsGenericMethod && method.GetParameters().Length <= 1 && !method.Name.StartsWith("get_"))
                    yield return method;
    }

    static string PlainName(MethodInfo method) => method.Name.StartsWith("set_") ? method.Name[4..] : method.Name;

    static AuthoredCall? TryCall(IMortal target, MethodInfo method, string? argument, Type value)
    {
        var parameter = method.GetParameters().FirstOrDefault()?.ParameterType;
        if (parameter is null)
            return string.IsNullOrEmpty(argument) ? new AuthoredCall { Target = target, Method = method } : null;
        if (argument is null)
            return parameter.IsAssignableFrom(value) ? new AuthoredCall { Target = target, Method = method } : null;
        return AuthoredText.CanRead(parameter) ? new AuthoredCall { Target = target, Method = method, Argument = AuthoredText.Read(parameter, argument) } : null;
    }

    void Try(Place place, Action bind)
    {
        try
        {
            bind();
        }
        catch (Exception error) when (error is FormatException or KeyNotFoundException)
        {
            faults.Add(place, error.Message);
        }
        catch (TemplateException error)
        {
            faults.Add(error);
        }
    }
}
