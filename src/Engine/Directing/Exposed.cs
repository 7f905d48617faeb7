using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>
/// A reference from a clip to an object outside the timeline, by the name under which its director knows it:
/// <c>[Authored] public Exposed&lt;Transform&gt; Target { get; set; }</c>, then <c>Target.In(Director)</c>.
/// </summary>
public readonly record struct Exposed<T>(string Name) : IParsable<Exposed<T>> where T : class
{
    public T? In(Director? director) => director?.Resolve(Name ?? "").As(typeof(T)) as T;

    public static Exposed<T> Parse(string text, IFormatProvider? provider = null) => new(text);

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Exposed<T> exposed)
    {
        exposed = new(text ?? "");
        return text is not null;
    }
}

static class Exposures
{
    /// <summary>
    /// The object itself if it is of the type, or the component of that type on its node. A figure's animator lies
    /// below its node, on the model.
    /// </summary>
    public static object? As(this IDestroyable? thing, Type type)
    {
        if (thing is not { IsAlive: true })
            return null;
        if (type.IsInstanceOfType(thing))
            return thing;
        var node = thing as Scenode ?? ((Component)thing).Node;
        if (type == typeof(Scenode))
            return node;
        if (type == typeof(Animator))
            return node.Below<Animator>(inactive: true);
        return node.Components.FirstOrDefault(type.IsInstanceOfType);
    }
}
