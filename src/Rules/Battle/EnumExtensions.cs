using System.Reflection;

namespace Nerith.Battle;

/// <summary>What the player reads for the members of an enum, and members by their number.</summary>
public static class EnumExtensions
{
    /// <summary>What the player reads for a member: its label, or else its name.</summary>
    public static string ToLabel<T>(this T value) where T : struct, Enum =>
        typeof(T).GetField(value.ToString())?.GetCustomAttribute<EnumLabelAttribute>()?.Label ?? value.ToString();

    /// <summary>Whether or not the number names a member.</summary>
    public static T IntToEnum<T>(this int value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), value);
}

/// <summary>The name by which the player knows a member of an enum.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute(string label) : Attribute
{
    public string Label => label;
}
