namespace Nerith.Battle;

/// <summary>What a battle is fought for.</summary>
public enum BattleType { Normal, Raid, PvP, PvPMock, Tower }

public static class BattleTypeExtensions
{
    /// <summary>Whether the other side is another player's heroines.</summary>
    public static bool IsPvP(this BattleType type) => type is BattleType.PvP or BattleType.PvPMock;
}
