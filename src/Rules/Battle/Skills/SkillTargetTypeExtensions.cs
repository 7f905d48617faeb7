using static Nerith.Battle.SkillTargetType;

namespace Nerith.Battle;

/// <summary>Takes apart at whom a skill is aimed: which side, and how many of it.</summary>
public static class SkillTargetTypeExtensions
{
    public static TargetTeam GetTeam(this SkillTargetType type) =>
        Known(type) is OpponentAll or OpponentSelect ? TargetTeam.Opponent : TargetTeam.Proponent;

    public static TargetCount GetCount(this SkillTargetType type) =>
        type.IsSelectable() ? TargetCount.Single : TargetCount.Multiple;

    public static bool IsSelectable(this SkillTargetType type) =>
        Known(type) is Self or ProponentSelect or OpponentSelect;

    public static bool IsSelf(this SkillTargetType type) => Known(type) == Self;

    public static bool IsOpponentSelectable(this SkillTargetType type) => Known(type) == OpponentSelect;

    public static SkillTargetType GetSkillTargetType(
        SkillEffectTargetType target, SkillEffectRangeType range) => (target, range) switch
    {
        (_, SkillEffectRangeType.Self) => Self,
        (SkillEffectTargetType.Proponent, SkillEffectRangeType.Select) => ProponentSelect,
        (SkillEffectTargetType.Opponent, SkillEffectRangeType.Select) => OpponentSelect,
        (SkillEffectTargetType.Proponent, SkillEffectRangeType.All) => ProponentAll,
        (SkillEffectTargetType.Opponent, SkillEffectRangeType.All) => OpponentAll,
        _ => throw new ArgumentOutOfRangeException(nameof(range), $"Nothing is aimed at {target} with the range {range}.")
    };

    public static SkillTargetType GetSkillTargetType(SkillDispTargetType target, SkillDispRangeType range) =>
        GetSkillTargetType((SkillEffectTargetType)target, (SkillEffectRangeType)range);

    static SkillTargetType Known(SkillTargetType type) =>
        type is >= Self and <= OpponentSelect ? type : throw Unknown.Value(type);
}

/// <summary>Whether a skill is aimed at one unit or at many.</summary>
public enum TargetCount { Single = 1, Multiple }

/// <summary>Which units are worth a skill, by what the skill does.</summary>
public static class SkillTargetConditionTypeExtensions
{
    /// <summary>
    /// The units that fit a skill with this first effect. The player may waste a heal; a monster does not.
    /// </summary>
    public static SkillTargetConditionType GetSkillTargetConditionType(this SkillEffectType type, bool isEnemy) => type switch
    {
        SkillEffectType.Recover when isEnemy => SkillTargetConditionType.HP_Less_Max,
        SkillEffectType.Resurrection or SkillEffectType.Summons when isEnemy => SkillTargetConditionType.HP_Equal_Zero,
        SkillEffectType.Resurrection or SkillEffectType.Summons => SkillTargetConditionType.Always,
        SkillEffectType.RemoveDebuff => SkillTargetConditionType.Debuff,
        SkillEffectType.RemoveBadState => SkillTargetConditionType.BadState,
        _ => SkillTargetConditionType.HP_Greater_Zero
    };
}
