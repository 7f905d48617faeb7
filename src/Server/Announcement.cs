using System.Reflection;

namespace Nerith.Server;

/// <summary>
/// Something that has happened to a player. The feature that brings it about raises it, and need not know who listens.
/// </summary>
public abstract record Announcement;

/// <summary>
/// Marks a static method that takes the player and one kind of <see cref="Announcement"/>. It runs at once, within the
/// call: what it changes is in the answer, and is undone if the call fails.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ListenerAttribute : Attribute;

/// <summary>All methods with a <see cref="ListenerAttribute"/>, by the kind of announcement that they take.</summary>
static class Listeners
{
    static readonly ILookup<Type, MethodInfo> all = Marked.Methods<ListenerAttribute>()
        .ToLookup(static listener => listener.Method.GetParameters()[1].ParameterType, static listener => listener.Method);

    public static void Tell(Player player, Announcement news)
    {
        foreach (var listener in all[news.GetType()])
            listener.Invoke(null, BindingFlags.DoNotWrapExceptions, binder: null, [player, news], culture: null);
    }
}
