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
    readonly MemberInfo member;

    internal AuthoredMember(MemberInfo member)
    {
        Name = member.Name;
        Default = member.GetCustomAttribute<System.ComponentModel.DefaultValueAttribute>()?.Value;
        // A property that code can only read is set where it keeps its value.
        if (member is PropertyInfo { CanWrite: false } readOnly)
            member = readOnly.DeclaringType!.GetField($"<{member.Name}>k__BackingField",
                BindingFlags.Instance | BindingFlags.NonPublic)
                ?? throw new InvalidOperationException(
                    $"{readOnly.DeclaringType.Name}.{member.Name} is authored, but has no setter and keeps no value.");
        if (member is FieldInfo field)
        {
            Type = field.FieldType;
            get = field.GetValue;
            set = field.SetValue;
        }
        else
        {
            var property = (PropertyInfo)member;
            Type = property.PropertyType;
            get = property.GetValue;
            set = property.SetValue;
        }
        isOptional = new(() => Type.IsValueType || AllowsNull(member));
        Entry = AuthoredText.EntryOf(Type);
        IsReference = IsNodeOrComponent(Entry ?? Type);
        this.member = member;
    }

    public string Name { get; }

    public Type Type { get; }

    /// <summary>The type of a list's entries; null for anything that is not a list.</summary>
    internal Type? Entry { get; }

    /// <summary>Whether the value is a node or a component, or a list of them.</summary>
    internal bool IsReference { get; }

    /// <summary>Whether a template may leave the member out. Only what can be null can be required.</summary>
    public bool IsOptional => isOptional.Value;

    public object? Default { get; }

    public object? Get(object owner) => get(owner);

    public void Set(object owner, object? value) => set(owner, value);

    internal static bool IsNodeOrComponent(Type type) => type == typeof(Scenode) || type.IsAssignableTo(typeof(Component))
        || type.IsInterface && !type.IsAssignableTo(typeof(System.Collections.IEnumerable));

    static bool AllowsNull(MemberInfo member) => (member is FieldInfo field
        ? new NullabilityInfoContext().Create(field)
        : new NullabilityInfoContext().Create((PropertyInfo)member)).ReadState != NullabilityState.NotNull;

    /// <summary>Emits code that copies the value from the first argument of a method to its second.</summary>
    internal void EmitCopy(ILGenerator il)
    {
        var owner = member.DeclaringType!;
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Castclass, owner);
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, owner);
        il.EmitRead(member);
        if (Cloning.MayHoldReferences(Type))
        {
            il.Emit(OpCodes.Ldarg_2);
            il.Emit(OpCodes.Call, Cloning.ValueCopier);
            il.Emit(OpCodes.Castclass, Type);
        }
        il.EmitWrite(member);
    }
}
