namespace Nerith.Formats;

/// <summary>
/// Why a program cannot run, where its user can do something about it. Messages of exceptions are for logs; the game
/// tells its player by this, in the player's language.
/// </summary>
public enum Hindrance { RunningAlready, FullDisk, DamagedRecords, RecordsInUse, NewerRecords, NoGraphics }

public static class Hindrances
{
    /// <summary>Notes on an error what hinders the program.</summary>
    public static T Because<T>(this T error, Hindrance hindrance) where T : Exception
    {
        error.Data[nameof(Hindrance)] = hindrance;
        return error;
    }

    /// <summary>What was noted on an error; null if nothing was.</summary>
    public static Hindrance? Find(Exception error) => error.Data[nameof(Hindrance)] as Hindrance?;
}
