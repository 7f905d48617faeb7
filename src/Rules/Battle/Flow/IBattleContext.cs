namespace Nerith.Battle;

/// <summary>What the rules know of the battle around them. The game's context adds the stage to it.</summary>
public interface IBattleContext
{
    MasterTables Master { get; }
    BattleData BattleData { get; }
    BattleType BattleType { get; }

    /// <summary>The two sides; the loop sets it anew for every wave.</summary>
    IBattleStatus Status { get; set; }

    AutoType AutoType { get; set; }
    bool IsAuto => AutoType != AutoType.Off;

    /// <summary>Whether the battle ran into the turn limit.</summary>
    bool IsTurnOver { get; set; }
}

/// <summary>Automatic play: with basic attacks only, or with skills too.</summary>
public enum AutoType { Off, On_SkillOff, On_SkillOn }

/// <summary>How fast a battle is shown.</summary>
public enum SpeedType { Normal, Double, Quad }

/// <summary>Whether a battle is decided, and for whom.</summary>
public enum BattleResult { Default, Win, Lose }

/// <summary>How the server is told that a battle ended; a raid reports its turns as <see cref="Continue"/>.</summary>
public enum BattleEndType { None, Win, Lose, ForceQuit, Continue }
