using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>One authored field or property of a type.</summary>
public sealed class AuthoredMember
{
    readonly Func<object, object?> get;
    readonly Action<object, object?> set;
    readonly Lazy<bool> isOptional;

    /// <summary>The field or property that keeps the value.</summary>
    readonly MemberInfo place;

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
        place = member;
    }

    public string Name { get; }

    public Type Type { get; }

    /// <summary>The type of a list's entries; null for anything that is not a list.</summary>
    internal Type? Entry { get; }

    /// <summary>Whether it leads to a node or a component, or to a list of them.</summary>
    internal bool IsReference { get; }

    /// <summary>Whether a template may leave it out. Only what can be null can be required.</summary>
    public bool IsOptional => isOptional.Value;

    public object? Default { get; }

    public object? Get(object owner) => get(owner);

    public void Set(object owner, object? value) => set(owner, value);

    internal static bool LeadsToThing(Type type) => type == typeof(Scenode) || type.IsAssignableTo(typeof(Component))
        || type.IsInterface && !type.IsAssignableTo(typeof(System.Collections.IEnumerable));

    static bool Allows(MemberInfo member) => (member is FieldInfo field
        ? new NullabilityInfoContext().Create(field)
        : new NullabilityInfoContext().Create((PropertyInfo)member)).ReadState != NullabilityState.NotNull;

    /// <summary>Has a method carry the value from its first argument to its second.</summary>
    internal void EmitCopy(ILGenerator il)
    {
        var owner = place.DeclaringType!;
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Castclass, owner);
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, owner);
        il.EmitRead(place);
        if (Cloning.NeedsCare(Type))
        {
            il.Emit(OpCodes.Ldarg_2);
            il.Emit(OpCodes.Call, Cloning.ValueCopier);
            il.Emit(OpCodes.Castclass, Type);
        }
        il.EmitWrite(place);
    }
}
