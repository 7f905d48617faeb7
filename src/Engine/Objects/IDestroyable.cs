using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>Something that can be destroyed while others still hold a reference to it.</summary>
public interface IDestroyable
{
    bool IsAlive { get; }

    /// <summary>Runs an action when the thing is destroyed; at once if it already is.</summary>
    void WhenDestroyed(Action action);
}

public static class DestroyableExtensions
{
    /// <summary>
    /// The thing itself, or null once it is destroyed. Everything that keeps a node or a component in a field,
    /// a static or a closure asks this way before it uses it.
    /// </summary>
    public static T? Alive<T>(this T? thing) where T : class, IDestroyable => thing is { IsAlive: true } ? thing : null;

    public static bool IsGone([NotNullWhen(false)] this IDestroyable? thing) => thing is not { IsAlive: true };
}
