/*
 * Gives an animation access to a member that it knows only by name, with every supported type
 * carried in a Vector4. Find picks the owner on the node and asks Access.To for a pair of
 * delegates, which are emitted as IL once for a type and member and then shared through a static
 * cache. Read and Write call those delegates, and deal with a single part of the value if the name
 * asks for one. Packing holds the conversions that the emitted code calls.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Nerith.Engine;

/// <summary>
/// An animated field or property of a component or node, or one part of it, such as the x of a position.
/// </summary>
sealed class MemberValue : AnimatedValue
{
    /// <summary>
    /// The place of a letter in its string is the index of that part in the Vector4, so the order
    /// must match how Packing lays out vectors and colors.
    /// </summary>
    const string Parts = "XYZW", ColorParts = "RGBA";
    /// <summary>
    /// A null is kept as well, so a name that leads to nothing is looked up by reflection only once
    /// per type.
    /// </summary>
    static readonly ConcurrentDictionary<(Type, string), Access?> known = new();

    readonly object owner;
    readonly Access access;
    /// <summary>
    /// The index of the animated part, or -1 for the whole member.
    /// </summary>
    readonly int part;

    MemberValue(IDestroyable owner, Access access, int part) : base(owner)
    {
        this.owner = owner;
        this.access = access;
        this.part = part;
    }

    public override bool IsRotation => access.IsRotation;

    /// <summary>Finds "Component.Member" or "Component.Member.Part" on a node; null if it has no such value.</summary>
    public static MemberValue? Find(Scenode node, string name)
    {
        var words = name.Split('.');
        // "Node" means the node itself. Any other word picks the first component whose class, or a
        // base class of it, has that name.
        IDestroyable? owner = words[0] == "Node"
            ? node
            : node.Components.FirstOrDefault(component => IsA(component.GetType(), words[0]));
        if (owner is null || words.Length is < 2 or > 3)
            return null;
        if (known.GetOrAdd((owner.GetType(), words[1]), Access.To) is not { } access)
            return null;
        // No letter is in both strings, so at least one search gives -1 and Math.Max keeps the
        // other. For "Transform.LocalPosition.Y" they give 1 and -1, hence part 1.
        var part = words.Length == 2 ? -1 : Math.Max(Parts.IndexOf(words[2][0]), ColorParts.IndexOf(words[2][0]));
        return new MemberValue(owner, access, part);
    }

    /// <summary>
    /// A single part always travels in X, whichever part it is, and Write expects it there.
    /// </summary>
    protected override Vector4 Read()
    {
        var value = access.Read(owner);
        return part < 0 ? value : new Vector4(value[part], 0, 0, 0);
    }

    protected override void Write(Vector4 value)
    {
        if (part >= 0)
        {
            // The member can only be set as a whole, so its present value is read first to keep
            // the other parts. With part 1, writing 5 to (1, 2, 3) gives (1, 5, 3).
            var number = value.X;
            value = access.Read(owner);
            value[part] = number;
        }
        access.Write(owner, value);
    }

    static bool IsA(Type? type, string name)
    {
        for (; type is not null; type = type.BaseType)
            if (type.Name == name)
                return true;
        return false;
    }

    /// <summary>Reads and writes a member of a type without leaving anything to the garbage collector.</summary>
    sealed record Access(Func<object, Vector4> Read, Action<object, Vector4> Write, bool IsRotation)
    {
        /// <summary>
        /// Looks for a property first and then for a field, public or not. The result is null if
        /// there is neither, or if no Pack overload takes its type.
        /// </summary>
        public static Access? To((Type Owner, string Name) member)
        {
            const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
            MemberInfo? found = member.Owner.GetProperty(member.Name, any);
            found ??= member.Owner.GetField(member.Name, any);
            var type = (found as PropertyInfo)?.PropertyType ?? (found as FieldInfo)?.FieldType;
            if (type is null || typeof(Packing).GetMethod(nameof(Packing.Pack), [type]) is not { } pack)
                return null;
            // The way back is found by its return type, not by its name. A new animated type
            // therefore needs both a Pack overload and a method here that returns it.
            var unpack = typeof(Packing).GetMethods().First(method => method.ReturnType == type);
            return new Access(Reader(found!, pack), Writer(found!, unpack), type == typeof(Quaternion));
        }

        static Func<object, Vector4> Reader(MemberInfo member, MethodInfo pack)
        {
            // Skipping the visibility checks lets the emitted code reach members that are not
            // public, and Packing, which is private.
            var method = new DynamicMethod($"Read{member.Name}", typeof(Vector4), [typeof(object)],
                restrictedSkipVisibility: true);
            var il = method.GetILGenerator();
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Castclass, member.DeclaringType!);
            il.EmitRead(member);
            il.Emit(OpCodes.Call, pack);
            il.Emit(OpCodes.Ret);
            return method.CreateDelegate<Func<object, Vector4>>();
        }

        static Action<object, Vector4> Writer(MemberInfo member, MethodInfo unpack)
        {
            var method = new DynamicMethod($"Write{member.Name}", null, [typeof(object), typeof(Vector4)],
                restrictedSkipVisibility: true);
            var il = method.GetILGenerator();
            // The owner has to be on the stack before the unpacked value, as setting a member
            // takes them in that order.
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Castclass, member.DeclaringType!);
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Call, unpack);
            il.EmitWrite(member);
            il.Emit(OpCodes.Ret);
            return method.CreateDelegate<Action<object, Vector4>>();
        }
    }

    /// <summary>The types that can be animated.</summary>
    static class Packing
    {
        public static Vector4 Pack(float value) => new(value, 0, 0, 0);
        public static Vector4 Pack(int value) => new(value, 0, 0, 0);
        public static Vector4 Pack(bool value) => new(value ? 1 : 0, 0, 0, 0);
        public static Vector4 Pack(Vector2 value) => new(value, 0, 0);
        public static Vector4 Pack(Vector3 value) => new(value, 0);
        public static Vector4 Pack(Quaternion value) => value.AsVector4();
        public static Vector4 Pack(Color value) => new(value.R, value.G, value.B, value.A);

        public static float Number(Vector4 value) => value.X;
        /// <summary>
        /// Blended values fall between whole numbers, so they are rounded and not cut off: 1.9
        /// gives 2. Halves go to the even neighbour, so 2.5 gives 2 as well.
        /// </summary>
        public static int Whole(Vector4 value) => (int)MathF.Round(value.X);
        /// <summary>
        /// A blend from off to on, which Pack stores as 0 and 1, switches halfway.
        /// </summary>
        public static bool IsOn(Vector4 value) => value.X >= 0.5f;
        public static Vector2 Plane(Vector4 value) => new(value.X, value.Y);
        public static Vector3 Space(Vector4 value) => new(value.X, value.Y, value.Z);
        public static Quaternion Rotation(Vector4 value) => value.AsQuaternion();
        public static Color Color(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
    }
}
