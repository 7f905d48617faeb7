namespace Nerith.Engine;

/// <summary>
/// A static value that is made anew whenever the engine starts, so that a second game in the same process never meets
/// what the first one left. Use it wherever a class has a single instance.
/// </summary>
public sealed class PerGame<T>(Func<T> make)
{
    int game = -1;
    T? value;

    public T Value
    {
        get
        {
            if (game != Loop.Game)
                Value = make();
            return value!;
        }
        set
        {
            game = Loop.Game;
            this.value = value;
        }
    }

    /// <summary>Forgets the value; the next use makes another.</summary>
    public void Reset()
    {
        game = -1;
        value = default;
    }

    /// <summary>Whether it has been used since the engine started.</summary>
    public bool Exists => game == Loop.Game;
}
