namespace Nerith.General;

/// <summary>
/// The kinds of battle. The home's answer names one by its number if the server has kept a battle; a test is never named
/// there.
/// </summary>
public enum BattleCategory { Test, MainQuest, EventQuest, Dungeon, Raid, PvP, Mock, Tower, EventPvP }
