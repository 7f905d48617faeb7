namespace Nerith.Battle;

/// <summary>How a skill is used: for nothing, for SP, or once by another player's heroine.</summary>
public enum SkillType { Normal = 1, Skill, Assist }

/// <summary>The group in which a skill is listed.</summary>
public enum SkillCategory { Attack = 1, Assist, Magic, Support }

/// <summary>How strong a skill is, from E up.</summary>
public enum SkillRank { None, E, D, C, B, A, S }

/// <summary>The side that an effect reaches, seen from its user.</summary>
public enum SkillEffectTargetType { Self = 1, Proponent, Opponent }

/// <summary>How many units an effect reaches.</summary>
public enum SkillEffectRangeType { Self = 1, All, Select }

/// <summary>The units that a skill is aimed at: a side, and one or all of it.</summary>
public enum SkillTargetType { Self = 1, ProponentAll, OpponentAll, ProponentSelect, OpponentSelect }

/// <summary>Whether a skill for a whole side also reaches its user.</summary>
public enum SkillTargetIncludeOwn { No, Yes }

/// <summary>What makes a unit a fitting target.</summary>
public enum SkillTargetConditionType
{
    HP_Greater_Zero = 1, HP_Equal_Zero, HP_Equal_Zero_Or_Less_Max, HP_Less_Max, Always, BadState = 10, Debuff
}

/// <summary>Which unit takes the place of a target that no longer fits.</summary>
public enum SkillTargetAlternativeType { Random, ByOrderInTeam, ByElementCompatibility, ByHP, ByDebuff, ByBadStatus }

/// <summary>The side that a skill's text names.</summary>
public enum SkillDispTargetType { Self = 1, Proponent, Opponent }

/// <summary>The range that a skill's description names.</summary>
public enum SkillDispRangeType { Self = 1, All, Select }

/// <summary>What an effect of a skill does; the hundreds are its group.</summary>
public enum SkillEffectType
{
    ApplyDamage = 101, ApplyBreak, PursuitBreak,
    AddBuff = 201,
    AddResistedElement = 301, AddResistedBadState,
    Recover = 401, Resurrection, RecoverByDamage,
    RemoveResistAndBuff = 410, RemoveBadStateAndDebuff, RemoveDebuff, RemoveBadState, SPRecover,
    AddState = 501,
    BuffRobbery = 601, Summons, SelfDestruct, NoTimePoison, ThrustDebuff, AddSBuffByTrun
}

/// <summary>What an amount of damage is worked out from. A reversal leaves the target what it had lost, and so may heal it.</summary>
public enum DamageType { None, Rate, Fix, ByDef, ByMaxHP, ByRestHP, ByDebuffNum, ByUseSkillNum, Reversal }

/// <summary>From what the amount of a healing follows.</summary>
public enum RecoverType { None, Rate, Fix, ByDef, ByMaxHP, ByRestHP, ByDebuffNum, ByUseSkillNum }

/// <summary>The AP of a skill by its rank.</summary>
public static class SkillRankExtensions
{
    public static int GetAP(this SkillRank rank) => rank switch
    {
        SkillRank.None => 5,
        SkillRank.E => 10,
        SkillRank.D => 25,
        SkillRank.C => 35,
        SkillRank.B => 40,
        SkillRank.A => 45,
        SkillRank.S => 50,
        _ => throw Unknown.Value(rank)
    };
}
