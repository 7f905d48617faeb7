namespace Nerith.Battle;

/// <summary>What a battle is fought for.</summary>
public enum BattleType { Normal, Raid, PvP, PvPMock, Tower }
