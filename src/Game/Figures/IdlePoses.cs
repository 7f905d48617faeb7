namespace Nerith.Figures;

/// <summary>Where a heroine stands and waits for the player. The columns of idle_poses.txt have the same order.</summary>
public enum IdlePlace { Home, Visit, DressRoom, Growth, PhotoStudio }

/// <summary>How each heroine stands at each place, so that she does not have the same pose everywhere.</summary>
public static class IdlePoses
{
    const string Usual = "idle";

    static readonly Lazy<Dictionary<int, string[]>> rows = new(static () =>
        TableText.Lines("idle_poses").ToDictionary(static line => int.Parse(line[0]), static line => line[1..]));

    /// <summary>
    /// The name of the clip in which a heroine stands idle at a place. For the photo studio, it is one of the studio's
    /// poses.
    /// </summary>
    public static string Of(int heroineId, IdlePlace place) =>
        rows.Value.TryGetValue(heroineId, out var poses) ? poses[(int)place] : Usual;
}
