namespace Nerith.General;

/// <summary>
/// The one component of its kind in a game, on an object of its own that outlives all scenes. It is made when it is
/// first asked for, and anew if somebody has destroyed it.
/// </summary>
public sealed class GameComponent<T> where T : Component, new()
{
    readonly PerGame<T?> held = new(static () => null);

    /// <summary>
    /// Null until <see cref="Value"/> has been used. For clean-up code, which must not create a component.
    /// </summary>
    public T? Existing => held.Value.Alive();

    public T Value => Existing ?? (held.Value = Make());

    /// <summary>
    /// Makes the next use create another component, even if this one lives until the end of the frame.
    /// </summary>
    public void Forget() => held.Reset();

    static T Make()
    {
        var node = new Scenode(typeof(T).Name);
        Scenes.Keep(node);
        return node.Add<T>();
    }
}
