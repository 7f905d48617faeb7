using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>Lets methods that are written while the game runs treat fields and properties alike.</summary>
static class MemberCode
{
    /// <summary>Puts the member's value in the place of its owner.</summary>
    public static void EmitRead(this ILGenerator il, MemberInfo member)
    {
        if (member is FieldInfo field)
            il.Emit(OpCodes.Ldfld, field);
        else
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member).GetMethod!);
    }

    /// <summary>Takes a value, and its owner from below it.</summary>
    public static void EmitWrite(this ILGenerator il, MemberInfo member)
    {
        if (member is FieldInfo field)
            il.Emit(OpCodes.Stfld, field);
        else
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member).SetMethod!);
    }
}
