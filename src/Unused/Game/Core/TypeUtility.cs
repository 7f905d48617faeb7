using System.Collections.Concurrent;

namespace Nerith;

/// <summary>Finds the program's types by the full names that authored data stores.</summary>
public static class TypeUtility
{
    static readonly ConcurrentDictionary<string, Type> cache = new();

    public static Type? GetFromFullName(string fullName)
    {
        if (cache.TryGetValue(fullName, out var known))
            return known;
        var type = AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(fullName))
            .FirstOrDefault(found => found is not null);
        return type is null ? null : cache[fullName] = type;
    }
}
