using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>The authored members of a type, in the order in which they are declared, base types first.</summary>
public sealed class AuthoredType
{
    static readonly ConcurrentDictionary<Type, AuthoredType> known = new();
    readonly Dictionary<string, AuthoredMember> byName;

    AuthoredType(Type type)
    {
        const BindingFlags own =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var inherited = type.BaseType is { } parent ? Of(parent) : null;
        // Asked for all members, the runtime would keep an object for each method in memory for good.
        var declared = ((MemberInfo[])[.. type.GetFields(own), .. type.GetProperties(own)])
            .Where(static member => member.IsDefined(typeof(AuthoredAttribute), false))
            .OrderBy(static member => member.MetadataToken)
            .Select(static member => new AuthoredMember(member)).ToList();
        Members = [.. inherited?.Members ?? [], .. declared];
        Copy = inherited?.Copy + Copier(type, declared);
        byName = [];
        foreach (var member in Members)
            byName[member.Name] = member;
        New = type.IsAbstract || type.GetConstructor(own, []) is not { } constructor ? null : Maker(type, constructor);
    }

    public IReadOnlyList<AuthoredMember> Members { get; }

    /// <summary>Makes an object of the type; null if it has no constructor without arguments.</summary>
    public Func<object>? New { get; }

    /// <summary>Copies all authored members from one object of the type to another; null if there are none.</summary>
    internal CopyMembers? Copy { get; }

    public AuthoredMember? this[string name] => byName.GetValueOrDefault(name);

    public static AuthoredType Of(Type type) => known.GetOrAdd(type, static key => new AuthoredType(key));

    // A dynamic method without an owner is compiled where it is made: on the thread that reads a template, not in the
    // frame that first copies it.

    static Func<object> Maker(Type type, ConstructorInfo constructor)
    {
        var method = new DynamicMethod($"New{type.Name}", typeof(object), [], restrictedSkipVisibility: true);
        var il = method.GetILGenerator();
        il.Emit(OpCodes.Newobj, constructor);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<object>>();
    }

    static CopyMembers? Copier(Type type, List<AuthoredMember> members)
    {
        if (members.Count == 0)
            return null;
        var method = new DynamicMethod($"Copy{type.Name}", null,
            [typeof(object), typeof(object), typeof(Dictionary<object, object>)],
            restrictedSkipVisibility: true);
        var il = method.GetILGenerator();
        foreach (var member in members)
            member.EmitCopy(il);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<CopyMembers>();
    }
}

/// <param name="copies">The objects that have been copied so far, each with its copy.</param>
delegate void CopyMembers(object from, object to, Dictionary<object, object> copies);
