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
        var inherited = type.BaseType is { } parent ? Of(parent) : null;
        // Whoever asks for all members leaves an object for each method behind for good.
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

    /// <summary>Makes an object of the type; null where it has no constructor without arguments.</summary>
    public Func<object>? New { get; }

    /// <summary>Carries all members from one object to another of the type; null where it has none.</summary>
    internal CopyMembers? Copy { get; }

    public AuthoredMember? this[string name] => byName.GetValueOrDefault(name);

    public static AuthoredType Of(Type type) => known.GetOrAdd(type, static key => new AuthoredType(key));

    // A dynamic method without an owner is compiled right where it is made: by a thread that reads a template, not in the frame
    // that copies it first.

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
        var method = new DynamicMethod($"Copy{type.Name}", null, [typeof(object), typeof(object), typeof(Dictionary<object, object>)],
            restrictedSkipVisibility: true);
        var il = method.GetILGenerator();
        foreach (var member in members)
            member.EmitCopy(il);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<CopyMembers>();
    }
}

/// <param name="copies">What has been copied so far, beside its copy.</param>
delegate void CopyMembers(object from, object to, Dictionary<object, object> copies);
