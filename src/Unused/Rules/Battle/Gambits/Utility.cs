/*
 * Holds the checks that GambitCondition and GambitAction share. Some methods read a unit's states,
 * buffs and resistances, translating an eStatusType into an element or a state where one
 * corresponds. Others find the skills a unit can use now and the unit a skill would be aimed at,
 * through GetSkillTargetMain. Nothing is stored here, so the answers follow the battle as it
 * stands when asked.
 */
namespace Nerith.Battle.Algo.Gambit;

/// <summary>What both halves of a gambit ask about units and skills.</summary>
public static class Utility
{
    /// <summary>The units of a group in the order of their team, the fallen included.</summary>
    public static ICharacterStatus[] GetTargets(AlgoArg algoArg, ICharacterStatus active, Target group) => group switch
    {
        Target.Self => [active],
        Target.Proponent => algoArg.BattleContext.Status.Side(active, TargetTeam.Proponent),
        Target.Opponent => algoArg.BattleContext.Status.Side(active, TargetTeam.Opponent),
        _ => []
    };

    public static bool IsStateType(StateType type, ICharacterStatus character) =>
        character.States.HavingStateByType(type);

    /// <summary>A resistance that a skill gave counts as a buff of its parameter, a weakness as a debuff.</summary>
    public static bool IsBuffDebuff(bool isBuff, eStatusType type, ICharacterStatus character)
    {
        // An element is tried first, then a state; for any other type there is no resistance, and
        // the null makes both comparisons below false.
        var resist = IsParamToElement(type, out var element) ? character.Resists.GetResistByType(element)
            : IsParamToStateType(type, out var state) ? character.Resists.GetResistByType(state)
            : null;
        var param = character.Params.GetParamByType(type);
        return isBuff ? param.Buffs.Exists() || resist?.Value.Int > 0 : param.Debuffs.Exists() || resist?.Value.Int < 0;
    }

    /// <summary>
    /// Relies on both enums listing the elements from Fire on in the same order: one past
    /// eStatusType.Fire becomes one past eElementType.Fire. The default element stands for "not an
    /// element".
    /// </summary>
    public static bool IsParamToElement(eStatusType type, out eElementType element)
    {
        element = type is >= eStatusType.Fire and <= eStatusType.Wind
            ? eElementType.Fire + (type - eStatusType.Fire)
            : default;
        return element != default;
    }

    /// <summary>
    /// Maps name by name, not by offset; StateType.None reports that the parameter belongs to no
    /// state.
    /// </summary>
    public static bool IsParamToStateType(eStatusType type, out StateType state)
    {
        state = type switch
        {
            eStatusType.Sleep => StateType.Sleep,
            eStatusType.Poison => StateType.Poison,
            eStatusType.Stun => StateType.Stun,
            eStatusType.Freeze => StateType.Freeze,
            eStatusType.Burn => StateType.Burn,
            eStatusType.SPPoison => StateType.SPPoison,
            eStatusType.SealedSkill => StateType.SkillSeal,
            eStatusType.Paralyze => StateType.Paralyze,
            _ => StateType.None
        };
        return state != StateType.None;
    }

    /// <summary>
    /// The filter must come first, because its number is the place in Skills. If unusable skills
    /// were dropped before it and slot 0 were one of them, the skill in slot 1 would be counted as
    /// 0.
    /// </summary>
    public static IEnumerable<ICharacterSkill> GetUseableSkills(
        AlgoArg algoArg, ICharacterStatus active, Func<ICharacterSkill, int, bool> filter) =>
        active.Skills.Where(filter).Where(skill => IsUseableSkill(algoArg, active, skill));

    /// <summary>Seals and SP bind heroines, but not monsters.</summary>
    public static bool IsUseableSkill(AlgoArg algoArg, ICharacterStatus active, ICharacterSkill skill) =>
        active.Team == Team.Friend || algoArg.IsPvP() ? active.CanUseSkill(skill) : active.HasExpiredCoolTime(skill);

    /// <summary>
    /// Compares sides as the acting unit sees them; whether the target is alive is not asked.
    /// </summary>
    public static bool IsMatchSkillTarget(ICharacterSkill skill, ICharacterStatus active, ICharacterStatus target) =>
        skill.Data.Target.GetTeam() == (target.Team == active.Team ? TargetTeam.Proponent : TargetTeam.Opponent);

    /// <summary>
    /// Accepts the first unit aimed at, alive or fallen.
    /// </summary>
    public static ICharacterStatus? GetSkillTarget(ICharacterSkill skill, IBattleContext context, ICharacterStatus active) =>
        GetSkillTargetMain(skill, context, active, static _ => true);

    public static ICharacterStatus? GetSkillTargetAlive(
        ICharacterSkill skill, IBattleContext context, ICharacterStatus active) =>
        GetSkillTargetMain(skill, context, active, static unit => unit.IsAlive());

    /// <summary>
    /// A skill aimed at oneself returns the acting unit before the filter is asked, so even
    /// GetSkillTargetAlive does not test it. Otherwise the first unit that passes is taken, or null
    /// if none does.
    /// </summary>
    public static ICharacterStatus? GetSkillTargetMain(
        ICharacterSkill skill, IBattleContext context, ICharacterStatus active, Predicate<ICharacterStatus> filter) =>
        skill.Data.Target.IsSelf() ? active : Array.Find(context.Status.SideAimedAt(active, skill.Data), filter);

    /// <summary>
    /// Both bounds are inclusive: 50 against a threshold of 50 meets Gather, Less and Equal alike.
    /// </summary>
    public static bool EvaluateComparison<T>(
        T value, T threshold, Comparison comparison) where T : IComparable<T> => comparison switch
    {
        Comparison.Gather => value.CompareTo(threshold) >= 0,
        Comparison.Less => value.CompareTo(threshold) <= 0,
        Comparison.Equal => value.CompareTo(threshold) == 0,
        _ => false
    };
}
