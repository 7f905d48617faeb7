namespace Nerith.Engine;

/// <summary>Changes one value from what it is to another.</summary>
sealed class ValueTween<T>(Func<T> get, Action<T> set, T to, double seconds, Func<T, T, float, T> mix, IDestroyable? owner)
    : Tween(seconds, Eases.Default, owner)
{
    T from = default!;

    private protected override void Begin() => from = get();

    private protected override void Show(int pass, double share) =>
        set(mix(from, to, (float)share + (Kind == LoopKind.Incremental ? pass : 0)));
}
