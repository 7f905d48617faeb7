namespace Nerith;

/// <summary>
/// Which parts of an inspector are unfolded: one for each value, and one for each element of a list below it.
/// </summary>
public sealed class Foldouts<T>(bool _default) where T : struct, Enum
{
    readonly Dictionary<T, bool> flags = Enum.GetValues<T>().Distinct().ToDictionary(static key => key, _ => _default);
    readonly Dictionary<(T, int), bool> arrayFlags = [];

    public bool this[T key]
    {
        get => flags[key];
        set => flags[key] = value;
    }

    public bool this[T key, int index]
    {
        get => arrayFlags.TryGetValue((key, index), out var isOpen) ? isOpen : _default;
        set => arrayFlags[(key, index)] = value;
    }
}
