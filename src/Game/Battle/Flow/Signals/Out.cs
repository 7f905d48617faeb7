namespace Nerith.Battle;

/// <summary>Holds the result of a routine for the routine that waits for it.</summary>
public sealed class Out<T> where T : class
{
    T? value;

    public bool HasValue => value is not null;

    [System.Diagnostics.CodeAnalysis.AllowNull]
    public T Value
    {
        get => value ?? throw new InvalidOperationException($"No value accepted. type = {typeof(T).Name}");
        set => this.value = value;
    }
}
