using System.Reflection;

namespace Nerith.Battle;

public static class EnumExtensions
{
    /// <summary>What the player reads for a member: its label, or else its name.</summary>
    public static string ToLabel<T>(this T value) where T : struct, Enum =>
        typeof(T).GetField(value.ToString())?.GetCustomAttribute<EnumLabelAttribute>()?.Label ?? value.ToString();

    /// <summary>Whether or not the number names a member.</summary>
    public static T IntToEnum<T>(this int value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), value);
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute(string label) : Attribute
{
    public string Label => label;
}
