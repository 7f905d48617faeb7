namespace Nerith.Battle;

/// <summary>The kinds of battle that the rules tell apart.</summary>
public enum BattleType { Normal, Raid, PvP, PvPMock, Tower }

/// <summary>Groups the ways in which battles are fought.</summary>
public static class BattleTypeExtensions
{
    /// <summary>Whether the enemies are another player's heroines.</summary>
    public static bool IsPvP(this BattleType type) => type is BattleType.PvP or BattleType.PvPMock;
}
