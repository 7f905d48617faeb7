using System.Reflection;

namespace Nerith.Battle;

/// <summary>What the player reads for the members of an enum.</summary>
public static class EnumExtensions
{
    /// <summary>What the player reads for a member: its label, or else its name.</summary>
    public static string ToLabel<T>(this T value) where T : struct, Enum =>
        typeof(T).GetField(value.ToString())?.GetCustomAttribute<EnumLabelAttribute>()?.Label ?? value.ToString();
}

/// <summary>The name by which the player knows a member of an enum.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute(string label) : Attribute
{
    public string Label => label;
}
