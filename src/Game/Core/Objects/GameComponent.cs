namespace Nerith.General;

/// <summary>
/// The one component of its kind in a game, on an object of its own that outlives all scenes. It is made when it is first asked
/// for, and anew if somebody has destroyed it.
/// </summary>
public sealed class GameComponent<T> where T : Component, new()
{
    readonly PerGame<T?> held = new(static () => null);

    /// <summary>Null as long as nobody has asked for it. For those who clean up and must not make one by asking.</summary>
    public T? Existing => held.Value.Alive();

    public T Value => Existing ?? (held.Value = Make());

    /// <summary>The next use makes another, though this one may live on until the frame ends.</summary>
    public void Forget() => held.Reset();

    static T Make()
    {
        var node = new Scenode(typeof(T).Name);
        Scenes.Keep(node);
        return node.Add<T>();
    }
}
