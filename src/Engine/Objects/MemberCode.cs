using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>
/// Emits code that reads and writes fields and properties alike, for methods that are generated at run time.
/// </summary>
static class MemberCode
{
    /// <summary>Takes the owner from the stack and puts the member's value there.</summary>
    public static void EmitRead(this ILGenerator il, MemberInfo member)
    {
        if (member is FieldInfo field)
            il.Emit(OpCodes.Ldfld, field);
        else
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member).GetMethod!);
    }

    /// <summary>Takes the value and then the owner from the stack, and sets the member.</summary>
    public static void EmitWrite(this ILGenerator il, MemberInfo member)
    {
        if (member is FieldInfo field)
            il.Emit(OpCodes.Stfld, field);
        else
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member).SetMethod!);
    }
}
