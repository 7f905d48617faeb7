using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>One authored field or property of a type.</summary>
public sealed class AuthoredMember
{
    readonly Func<object, object?> get;
    readonly Action<object, object?> set;
    readonly Lazy<bool> isOptional;

    internal AuthoredMember(MemberInfo member)
    {
        Name = member.Name;
        Default = member.GetCustomAttribute<System.ComponentModel.DefaultValueAttribute>()?.Value;
        // A property that code can only read is set where it keeps its value.
        if (member is PropertyInfo { CanWrite: false } readOnly)
            member = readOnly.DeclaringType!.GetField($"<{member.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)
                ?? throw new InvalidOperationException(
                    $"{readOnly.DeclaringType.Name}.{member.Name} is authored, but has no setter and keeps no value.");
        if (member is FieldInfo field)
            (Type, get, set) = (field.FieldType, field.GetValue, field.SetValue);
        else
        {
            var property = (PropertyInfo)member;
            (Type, get, set) = (property.PropertyType, property.GetValue, property.SetValue);
        }
        isOptional = new(() => Type.IsValueType || Allows(member));
        Entry = AuthoredText.EntryOf(Type);
        IsReference = LeadsToThing(Entry ?? Type);
        Copy = Copier(member, Type);
    }

    public string Name { get; }

    public Type Type { get; }

    /// <summary>The type of a list's entries; null for anything that is no list.</summary>
    internal Type? Entry { get; }

    /// <summary>Whether it leads to a node or a component, or to a list of them.</summary>
    internal bool IsReference { get; }

    /// <summary>Whether a template may leave it out. Only what can be null can be required.</summary>
    public bool IsOptional => isOptional.Value;

    public object? Default { get; }

    /// <summary>Carries a plain value from one object to another of the same type; null where references need care.</summary>
    internal Action<object, object>? Copy { get; }

    public object? Get(object owner) => get(owner);

    public void Set(object owner, object? value) => set(owner, value);

    internal static bool LeadsToThing(Type type) => type == typeof(Scenode) || type.IsAssignableTo(typeof(Component))
        || type.IsInterface && !type.IsAssignableTo(typeof(System.Collections.IEnumerable));

    static bool Allows(MemberInfo member) => (member is FieldInfo field
        ? new NullabilityInfoContext().Create(field)
        : new NullabilityInfoContext().Create((PropertyInfo)member)).ReadState != NullabilityState.NotNull;

    static Action<object, object>? Copier(MemberInfo member, Type type)
    {
        if (Cloning.NeedsCare(type))
            return null;
        var owner = member.DeclaringType!;
        var method = new DynamicMethod($"Copy{member.Name}", null, [typeof(object), typeof(object)], owner, true);
        var il = method.GetILGenerator();
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Castclass, owner);
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, owner);
        if (member is FieldInfo field)
        {
            il.Emit(OpCodes.Ldfld, field);
            il.Emit(OpCodes.Stfld, field);
        }
        else
        {
            var property = (PropertyInfo)member;
            il.Emit(OpCodes.Callvirt, property.GetMethod!);
            il.Emit(OpCodes.Callvirt, property.SetMethod!);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object>>();
    }
}
