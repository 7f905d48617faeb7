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

    // Looking at every type takes long, and most assemblies that are loaded later are the runtime's own.
    static TypeNames() => AppDomain.CurrentDomain.AssemblyLoad += (_, load) =>
    {
        if (!BuildsOnEngine(load.LoadedAssembly))
            return;
        lock (access)
            byName = null;
    };

    /// <summary>
    /// The type with this name that is or derives from another; null if there is none. Throws if there are two.
    /// </summary>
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

    /// <summary>Whether authored files describe objects of the type by elements.</summary>
    public static bool IsWrittenAsElement(Type type) =>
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
                    && (type.IsAssignableTo(typeof(Component)) || IsWrittenAsElement(type)))
                .SelectMany(NamesOf, (type, name) => (type, name))
                .ToLookup(entry => entry.name, entry => entry.type);
    }

    static bool BuildsOnEngine(Assembly assembly) =>
        assembly.GetReferencedAssemblies().Any(static other => other.Name == typeof(Component).Assembly.GetName().Name);

    static string[] NamesOf(Type type) =>
        type.IsDefined(typeof(StandsInAttribute), false)
            ? [type.Name, type.FullName!, type.BaseType!.Name]
            : [type.Name, type.FullName!];
}
