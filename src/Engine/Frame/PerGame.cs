namespace Nerith.Engine;

/// <summary>
/// A static value that is made anew whenever the engine starts, so that a second game in the same process never meets
/// what the first one left. Use it wherever a class has a single instance. An object that was set is forgotten when it is
/// destroyed, because all of its scene would stay in memory with it.
/// </summary>
public sealed class PerGame<T>(Func<T> make)
{
    int game = -1;
    T? value;

    public T Value
    {
        get
        {
            if (!Exists)
            {
                value = make();
                game = Loop.Game;
            }
            return value!;
        }
        set
        {
            if (Exists && value is IDestroyable && ReferenceEquals(value, this.value))
                return;
            game = Loop.Game;
            this.value = value;
            if (value is IDestroyable thing)
                ForgetWhenDestroyed(thing);
        }
    }

    /// <summary>Forgets the value; the next use makes another.</summary>
    public void Reset()
    {
        game = -1;
        value = default;
    }

    // On its own, so that setting the same value in each frame allocates nothing.
    void ForgetWhenDestroyed(IDestroyable thing) => thing.WhenDestroyed(() =>
    {
        if (ReferenceEquals(thing, value))
            Reset();
    });

    /// <summary>Whether it has been used since the engine started.</summary>
    public bool Exists => game == Loop.Game;
}
