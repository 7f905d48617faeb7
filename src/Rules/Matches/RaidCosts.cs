namespace Nerith.Rules;

public static class RaidCosts
{
    /// <summary>What a battle against a raid's boss costs. Whoever comes to help pays nothing for the first one.</summary>
    public static int StaminaFor(this MRaidBattle row, bool hasTakenPart) => hasTakenPart ? row.NeedStamina : 0;
}
