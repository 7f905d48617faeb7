namespace Nerith.General;

/// <summary>Random numbers for rules that run in the game. Whatever the player keeps is drawn by the server.</summary>
public sealed class GameRandom : IRandom
{
    GameRandom() { }

    public static GameRandom Instance { get; } = new();

    public int Range(int least, int limit) => Chance.Game.Range(least, limit);

    public float Range(float least, float most) => Chance.Game.Range(least, most);
}
