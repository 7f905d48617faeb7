using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>
/// Something outside the timeline that a clip needs, by the name under which its director knows it:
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
    /// <summary>The thing itself, or what its node has of a type. A figure's animator lies below it, on its model.</summary>
    public static object? As(this IDestroyable? thing, Type type) =>
        thing is not { IsAlive: true } ? null
        : type.IsInstanceOfType(thing) ? thing
        : (thing as Scenode ?? ((Component)thing).Node) is var node && type == typeof(Scenode) ? node
        : type == typeof(Animator) ? node.Below<Animator>(inactive: true)
        : node.Components.FirstOrDefault(type.IsInstanceOfType);
}
