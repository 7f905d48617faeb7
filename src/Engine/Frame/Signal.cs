using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Tells everyone who listens that something has happened. Code subscribes to it as to any stream;
/// a template binds methods of components to it.
/// </summary>
[AuthoredRecord]
public class Signal<T> : Observable<T>
{
    Subject<T>? listeners;

    [Authored] public List<Binding>? Bindings { get; set; }

    public void Send(T value)
    {
        if (Bindings is { } bindings)
            foreach (var binding in bindings)
                Guard.Run(() => binding.Call(value), binding.Target);
        listeners?.OnNext(value);
    }

    /// <summary>Drops all listeners that came from code; what a template bound stays.</summary>
    public void Clear() => listeners = null;

    /// <summary>Tells the listeners that nothing will come any more.</summary>
    public void End()
    {
        var ended = listeners;
        listeners = null;
        ended?.OnCompleted(Result.Success);
    }

    protected override IDisposable SubscribeCore(Observer<T> observer) => (listeners ??= new Subject<T>()).Subscribe(observer.Wrap());
}

/// <summary>A signal that says only that something happened.</summary>
public sealed class Signal : Signal<Unit>
{
    public void Send() => Send(Unit.Default);
}

/// <summary>A method of a component that a template has bound to a signal.</summary>
[AuthoredRecord]
public sealed class Binding
{
    [Authored] public Component Target { get; set; } = null!;

    [Authored] public string Method { get; set; } = "";

    /// <summary>Handed to the method instead of the signal's value.</summary>
    [Authored] public object? Argument { get; set; }

    /// <summary>The bound method of a type: it takes one argument or none.</summary>
    public static MethodInfo? Find(Type type, string method) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(found => found.Name == method && found.GetParameters().Length < 2)
            .MaxBy(found => found.GetParameters().Length);

    internal void Call<T>(T value)
    {
        if (Target.IsGone())
            return;
        var found = Find(Target.GetType(), Method)
            ?? throw new MissingMethodException($"{Target.GetType().Name} has no method \"{Method}\" with one argument or none.");
        found.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, found.GetParameters().Length == 0 ? null : [Argument ?? value], null);
    }
}
