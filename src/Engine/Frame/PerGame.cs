namespace Nerith.Engine;

/// <summary>
/// A static value that begins anew whenever the engine starts, so that a second game in the same process never meets
/// what the first one left. Services that live as long as the program keep their instance in one.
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
