using System.Reflection;

namespace Nerith.Engine;

// Events, and the methods that they call.
sealed partial class Binder
{
    static Type? EventValue(Type type)
    {
        for (var level = type; level is not null; level = level.BaseType)
            if (level.IsGenericType && level.GetGenericTypeDefinition() == typeof(AuthoredEvent<>))
                return level.GetGenericArguments()[0];
        return null;
    }

    object MakeEvent(Type type, Type value, Reference reference, Component? owner)
    {
        var made = Activator.CreateInstance(type)!;
        var calls = reference.Text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select(text => MakeCall(text, value, reference, owner)).ToArray();
        AuthoredType.Of(type)[nameof(AuthoredEvent<>.Calls)]!.Set(made, calls);
        return made;
    }

    /// <summary>
    /// "Close" is a method of the nearest component around, "page.Show(3)" one of a component on the node called page.
    /// </summary>
    AuthoredCall MakeCall(string text, Type value, Reference reference, Component? owner)
    {
        var bracket = text.IndexOf('(');
        if (bracket >= 0 && !text.EndsWith(')'))
            throw AuthoredText.Wrong(text, "a method with one argument, such as Show(3)");
        var argument = bracket < 0 ? null : text[(bracket + 1)..^1];
        var name = bracket < 0 ? text : text[..bracket];
        var dot = name.LastIndexOf('.');
        var targets = dot < 0
            ? Around(reference.Node).SelectMany(node => node.Components).Where(component => component != owner)
            : Named(name[..dot], reference);
        name = name[(dot + 1)..];
        var known = new HashSet<string>();
        foreach (var target in targets)
            foreach (var method in Methods(target.GetType(), dot >= 0))
            {
                known.Add(PlainName(method));
                if (PlainName(method) == name && TryCall(target, method, argument, value) is { } call)
                    return call;
            }
        if (known.Contains(name))
            throw new FormatException($"{name} does not take {DescribeArgument(argument, value)}");
        var where = dot < 0 ? "around" : "there";
        throw new FormatException($"no component {where} has a method \"{name}\"{Faults.DidYouMean(name, known)}");
    }

    static string DescribeArgument(string? argument, Type value)
    {
        if (!string.IsNullOrEmpty(argument))
            return $"\"{argument}\"";
        return value == typeof(Unit) ? "no argument" : $"a {value.Name}";
    }

    /// <summary>
    /// What can have the method: the components of the node with this name, then its transform, then the node itself.
    /// </summary>
    IEnumerable<IDestroyable> Named(string name, Reference reference) =>
        Nearest(name, typeof(Scenode), reference) is { } node
        ? node.Components.Skip(1).Append<IDestroyable>(node.Transform).Append(node)
        : throw new FormatException($"there is nothing called \"{name}\"{Faults.DidYouMean(name, nodes.Keys.Select(node => node.Name))}");

    static IEnumerable<Scenode> Around(Scenode node)
    {
        for (var level = node; level is not null; level = level.Parent)
            yield return level;
    }

    /// <summary>
    /// The methods and property setters that a template may call. Those that every component has count only where the
    /// target is named. Of the engine's components only public ones count: an inner step of theirs would otherwise
    /// silently take a call that is meant for a component further out.
    /// </summary>
    static IEnumerable<MethodInfo> Methods(Type type, bool all)
    {
        const BindingFlags own =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var top = all ? typeof(object) : typeof(Component);
        for (var level = type; level is not null && level != typeof(object) && level != top; level = level.BaseType)
            foreach (var method in level.GetMethods(own))
                if (!method.IsGenericMethod && method.GetParameters().Length <= 1 && !method.Name.StartsWith("get_")
                    && (method.IsPublic || level.Assembly != typeof(Component).Assembly))
                    yield return method;
    }

    static string PlainName(MethodInfo method) => method.Name.StartsWith("set_") ? method.Name[4..] : method.Name;

    static AuthoredCall? TryCall(IDestroyable target, MethodInfo method, string? argument, Type value)
    {
        var parameter = method.GetParameters().FirstOrDefault()?.ParameterType;
        if (parameter is null)
            return string.IsNullOrEmpty(argument) ? new AuthoredCall { Target = target, Method = method } : null;
        if (argument is null)
            return parameter.IsAssignableFrom(value) ? new AuthoredCall { Target = target, Method = method } : null;
        return AuthoredText.CanRead(parameter)
            ? new AuthoredCall { Target = target, Method = method, Argument = AuthoredText.Read(parameter, argument) }
            : null;
    }
}
