using System.Reflection;

namespace Nerith.Server;

/// <summary>Finds the methods that features mark with an attribute, so that no list has to name them all.</summary>
static class Marked
{
    public const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>All methods with the attribute, in the same order on every run.</summary>
    public static IEnumerable<(MethodInfo Method, T Mark)> Methods<T>() where T : Attribute =>
        from type in typeof(Marked).Assembly.GetTypes().OrderBy(static type => type.FullName, StringComparer.Ordinal)
        from method in type.GetMethods(AnyStatic).OrderBy(static method => method.MetadataToken)
        let mark = method.GetCustomAttribute<T>()
        where mark is not null
        select (method, mark);
}
