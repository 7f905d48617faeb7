namespace Nerith.General;

/// <summary>Lets rules draw from the game's own random numbers. What the player keeps is drawn by the server.</summary>
public sealed class GameRandom : IRandom
{
    GameRandom() { }

    public static GameRandom Instance { get; } = new();

    public int Range(int least, int limit) => Chance.Game.Range(least, limit);

    public float Range(float least, float most) => Chance.Game.Range(least, most);
}
