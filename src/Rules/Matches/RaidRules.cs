namespace Nerith.Rules;

/// <summary>How long a raid's boss can be fought, and what a battle costs.</summary>
public static class RaidRules
{
    /// <summary>Counted from the discovery: three seconds less than an hour.</summary>
    public const int Seconds = 3597;

    /// <summary>What a battle costs. A helper pays nothing for the first one.</summary>
    public static int StaminaFor(this MRaidBattle row, bool hasTakenPart) => hasTakenPart ? row.NeedStamina : 0;
}
