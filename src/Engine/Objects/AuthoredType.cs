using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>What templates may say about a type, in the order in which it is declared, base types first.</summary>
public sealed class AuthoredType
{
    static readonly ConcurrentDictionary<Type, AuthoredType> known = new();
    readonly Dictionary<string, AuthoredMember> byName;

    AuthoredType(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var members = new List<AuthoredMember>();
        for (var level = type; level is not null; level = level.BaseType)
            members.InsertRange(0, level.GetMembers(own)
                .Where(member => member.IsDefined(typeof(AuthoredAttribute), false))
                .OrderBy(member => member.MetadataToken)
                .Select(member => new AuthoredMember(member)));
        Members = members;
        byName = [];
        foreach (var member in members)
            byName[member.Name] = member;
        New = type.IsAbstract || type.GetConstructor(own, []) is not { } constructor ? null : Maker(type, constructor);
    }

    public IReadOnlyList<AuthoredMember> Members { get; }

    /// <summary>Makes an object of the type; null where it has no constructor without arguments.</summary>
    public Func<object>? New { get; }

    public AuthoredMember? this[string name] => byName.GetValueOrDefault(name);

    public static AuthoredType Of(Type type) => known.GetOrAdd(type, static key => new AuthoredType(key));

    static Func<object> Maker(Type type, ConstructorInfo constructor)
    {
        var method = new DynamicMethod($"New{type.Name}", typeof(object), [], type, true);
        var il = method.GetILGenerator();
        il.Emit(OpCodes.Newobj, constructor);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<object>>();
    }
}
