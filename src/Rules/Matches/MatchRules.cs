namespace Nerith.Rules;

/// <summary>What ranked matches pay and what a rank asks for.</summary>
public static class MatchRules
{
    /// <summary>Medals for a victory, multiplied by the rival's rank. A streak adds to them.</summary>
    public const int MedalsPerRank = 100;

    /// <summary>Medals for a cheer, for the player who sends it and for the one who gets it.</summary>
    public const int MedalsPerCheer = 10;

    /// <summary>How many matches lead to one for a high bounty.</summary>
    public const int HighBountyRound = 3;

    /// <summary>How often a rival's bounty is paid in that match.</summary>
    public const int HighBountyTimes = 5;

    /// <summary>Cheers to choose from; their ids count from 1.</summary>
    public const int Stamps = 12;

    const int LongestStreak = 10, BonusPercent = 10;

    /// <summary>The second victory in a row brings a tenth more, the third two tenths, and so on.</summary>
    public static int StreakBonus(int rivalRank, int streak) =>
        rivalRank * MedalsPerRank * BonusPercent / 100 * Math.Clamp(streak - 1, 0, LongestStreak);

    /// <summary>The money on a player's head.</summary>
    public static int Bounty(int rank, int streak) => 100 * rank * (3 + Math.Min(streak, LongestStreak));

    public static int EventPoints(int rivalRank, bool hasWon) => hasWon ? 100 + 10 * rivalRank : 20;

    /// <summary>Whether a player's victories suffice for the next rank.</summary>
    public static bool HasEarnedNextRank(this MasterTables master, int rank, int totalWins, int streak) =>
        master.Find<MMatchRank>(rank + 1) is { } next && totalWins >= next.TotalWins && streak >= next.ContinuityWins;
}
