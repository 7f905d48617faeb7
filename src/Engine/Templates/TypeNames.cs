using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Finds components and records by the names that authored files use, in every assembly that builds on the engine.
/// Where two have the same name, the file has to write the namespace too.
/// </summary>
static class TypeNames
{
    static readonly Lock access = new();
    static ILookup<string, Type>? byName;

    // Most of what is loaded later is the runtime's own, often while a menu opens, and looking at every type takes long.
    static TypeNames() => AppDomain.CurrentDomain.AssemblyLoad += (_, load) =>
    {
        if (!BuildsOnEngine(load.LoadedAssembly))
            return;
        lock (access)
            byName = null;
    };

    /// <summary>The type of a name that is a kind of another; null if there is none. Two of the same name are a fault.</summary>
    public static Type? Find(string name, Type kind)
    {
        var found = Names()[name].Where(type => type.IsAssignableTo(kind)).ToList();
        if (found.Find(type => type.Name != name && type.FullName != name) is { } standIn)
            return standIn;
        return found.Count < 2 ? found.FirstOrDefault()
            : throw new FormatException($"{name} can be {string.Join(" or ", found.Select(type => type.FullName))}; write it whole");
    }

    /// <summary>The authored asset of a name, if there is one.</summary>
    public static Type? FindAsset(string name) =>
        Names()[name].FirstOrDefault(static type => type.IsDefined(typeof(AuthoredAssetAttribute), false));

    /// <summary>Whether elements describe things of the type, wherever they stand.</summary>
    public static bool IsWritten(Type type) =>
        type.IsDefined(typeof(AuthoredRecordAttribute), true) || type.IsDefined(typeof(AuthoredAssetAttribute), true);

    public static IEnumerable<string> All(Type kind) =>
        Names().SelectMany(group => group).Where(type => type.IsAssignableTo(kind)).Select(type => type.Name).Distinct();

    static ILookup<string, Type> Names()
    {
        lock (access)
            return byName ??= AppDomain.CurrentDomain.GetAssemblies()
                .Where(assembly => assembly == typeof(Component).Assembly || BuildsOnEngine(assembly))
                .SelectMany(assembly => assembly.GetTypes())
                .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false }
                    && (type.IsAssignableTo(typeof(Component)) || IsWritten(type)))
                .SelectMany(NamesOf, (type, name) => (type, name))
                .ToLookup(entry => entry.name, entry => entry.type);
    }

    static bool BuildsOnEngine(Assembly assembly) =>
        assembly.GetReferencedAssemblies().Any(static other => other.Name == typeof(Component).Assembly.GetName().Name);

    static string[] NamesOf(Type type) =>
        type.IsDefined(typeof(StandsInAttribute), false) ? [type.Name, type.FullName!, type.BaseType!.Name] : [type.Name, type.FullName!];
}
