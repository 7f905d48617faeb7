namespace Nerith.Battle;

/// <summary>Waits for the next value of a stream; a routine can ask for it in every frame.</summary>
public sealed class Signal<TResult> : ISignal<TResult>, IDisposable
{
    readonly IDisposable subscription;

    public Signal(Observable<TResult> source) => subscription = source.Subscribe(value =>
    {
        Result = value;
        IsSignaled = true;
    });

    public bool IsSignaled { get; private set; }
    public TResult Result { get; private set; } = default!;

    public void Reset()
    {
        IsSignaled = false;
        Result = default!;
    }

    public void Dispose() => subscription.Dispose();
}

/// <summary>Holds the latest value of a stream, for a routine that checks it once in every frame.</summary>
public interface ISignal<out TResult>
{
    bool IsSignaled { get; }
    TResult Result { get; }
}

/// <summary>
/// A signal that converts the values of its stream, such as a button's number into a skill. Values are ignored until <see
/// cref="Reset"/> sets the conversion.
/// </summary>
public sealed class Signal<TSource, TResult> : ISignal<TResult>, IDisposable
{
    readonly Signal<TResult> signal;
    Func<TSource, TResult>? predicate;

    public Signal(Observable<TSource> source) =>
        signal = new(source.Where(_ => predicate is not null).Select(value => predicate!(value)));

    public bool IsSignaled => signal.IsSignaled;
    public TResult Result => signal.Result;

    public void Reset(Func<TSource, TResult> predicate)
    {
        signal.Reset();
        this.predicate = predicate;
    }

    public void Dispose() => signal.Dispose();
}

/// <summary>Makes signals of streams.</summary>
public static class SignalExtensions
{
    public static Signal<TResult> AsSignal<TResult>(this Observable<TResult> source) => new(source);

    public static Signal<TSource, TResult> AsSignal<TSource, TResult>(this Observable<TSource> source) => new(source);
}
