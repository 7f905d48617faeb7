using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Something that happens on a component and carries a value. Templates bind it to methods of other components
/// (<c>changed="SetVolume"</c>, <c>changed="page.Show(3)"</c>); code subscribes to it. Bound methods come first.
/// </summary>
[AuthoredRecord]
public class AuthoredEvent<T> : Observable<T>
{
    Subject<T>? subscribers;

    [Authored] internal AuthoredCall[]? Calls;

    /// <summary>Whether a template has bound a method to the event, or code has subscribed to it.</summary>
    public bool IsHeard => subscribers is not null || Calls is { Length: > 0 };

    public void Invoke(T value)
    {
        foreach (var call in Calls ?? [])
            call.Run(value);
        subscribers?.OnNext(value);
    }

    /// <summary>Ends the subscriptions from code; what a template has bound stays.</summary>
    public void Clear() => subscribers = null;

    /// <summary>Removes the methods that a template has bound.</summary>
    public void Unbind() => Calls = null;

    protected override IDisposable SubscribeCore(Observer<T> observer) =>
        (subscribers ??= new Subject<T>()).Subscribe(observer.Wrap());
}

/// <summary>
/// Something that happens on a component, without a value: <c>clicked="Close"</c>, <c>clicked="CountUp(10)"</c>.
/// </summary>
[AuthoredRecord]
public sealed class AuthoredEvent : AuthoredEvent<Unit>
{
    public void Invoke() => Invoke(Unit.Default);
}

/// <summary>A method of a component or node that a template has bound to an event.</summary>
[AuthoredRecord]
sealed class AuthoredCall
{
    [Authored] public IDestroyable Target = null!;
    [Authored] public MethodInfo Method = null!;

    /// <summary>
    /// The argument in the template's brackets. Without it, a method with a parameter gets the event's own value.
    /// </summary>
    [Authored] public object? Argument;

    public void Run(object? value)
    {
        if (!Target.IsAlive)
            return;
        try
        {
            object?[] arguments = Method.GetParameters().Length == 0 ? [] : [Argument ?? value];
            Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        catch (Exception error)
        {
            Log.Error(error, Target);
        }
    }
}
