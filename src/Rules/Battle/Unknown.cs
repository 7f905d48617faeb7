using System.Runtime.CompilerServices;

namespace Nerith.Battle;

/// <summary>The error for numbers that no rule covers.</summary>
static class Unknown
{
    /// <summary>The error for a number, usually from master data, that no rule covers.</summary>
    public static ArgumentOutOfRangeException Value<T>(T value, [CallerArgumentExpression(nameof(value))] string name = "")
        where T : Enum => new(name, value, $"The battle has no rule for this {typeof(T).Name} here.");
}
