/*
 * Keeps a value and calls OnChanged only when SetValueIfNotEqual stores a different one.
 */
namespace Nerith.Scenario;

/// <summary>A value that reports its changes.</summary>
public sealed class Selectable<T>(T? value = default)
{
    public T? Value { get; private set; } = value;

    public Action<T>? OnChanged { get; set; }

    public void SetValueIfNotEqual(T other)
    {
        if (EqualityComparer<T>.Default.Equals(Value, other))
            return;
        // Stored before the call, so that handlers already read the new Value.
        Value = other;
        OnChanged?.Invoke(other);
    }
}
