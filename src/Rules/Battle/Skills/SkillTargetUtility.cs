using static Nerith.Battle.SkillTargetConditionType;
using Units = System.Collections.Generic.IEnumerable<Nerith.Battle.ICharacterStatus>;

namespace Nerith.Battle;

/// <summary>
/// Finds the units that a skill may be aimed at, and the one that takes the place of a target that no longer fits.
/// </summary>
public static class SkillTargetUtility
{
    /// <summary>The units that may be chosen, in the order of their team.</summary>
    public static List<ICharacterStatus> Candidates(IBattleStatus status, ICharacterStatus user, ISkillData skill) =>
        [.. status.SideAimedAt(user, skill).Where(unit => (unit == user || !skill.Target.IsSelf()) && skill.Fits(user, unit))];

    /// <summary>Whether anybody on the side that a skill is aimed at fits it.</summary>
    public static bool HasTarget(IBattleStatus status, ICharacterStatus user, ISkillData skill)
    {
        foreach (var unit in status.SideAimedAt(user, skill))
            if (skill.Fits(user, unit))
                return true;
        return false;
    }

    /// <summary>
    /// Whether the target that was chosen earlier is still valid when the skill is used. Of the condition, only whether
    /// the target lives is checked again.
    /// </summary>
    public static bool CheckCondition(SkillTargetConditionType condition, ICharacterStatus? character) => condition switch
    {
        HP_Greater_Zero or HP_Less_Max or BadState or Debuff => character.IsAlive(),
        HP_Equal_Zero_Or_Less_Max or Always => true,
        HP_Equal_Zero => character is { HP: 0 },
        _ => throw Unknown.Value(condition)
    };

    public static ICharacterStatus? GetAlternative(ICharacterStatus user, Units candidates, SkillTargetIncludeOwn includeOwn,
        SkillTargetConditionType condition, SkillTargetAlternativeType alternative) => Alternative(
            candidates.Where(
                unit => (includeOwn == SkillTargetIncludeOwn.Yes || unit != user) && CheckCondition(condition, unit)),
            alternative).FirstOrDefault();

    /// <summary>The candidates, the most preferred first; equals keep their order.</summary>
    public static Units Alternative(Units candidates, SkillTargetAlternativeType alternative) => alternative switch
    {
        SkillTargetAlternativeType.Random => ByRandom(candidates),
        SkillTargetAlternativeType.ByOrderInTeam => ByOrderInTeam(candidates),
        SkillTargetAlternativeType.ByElementCompatibility => ByElementCompatibility(candidates),
        SkillTargetAlternativeType.ByHP => ByHP(candidates),
        SkillTargetAlternativeType.ByDebuff => ByDebuff(candidates),
        SkillTargetAlternativeType.ByBadStatus => ByBadStatus(candidates),
        _ => throw Unknown.Value(alternative)
    };

    static bool Fits(this ISkillData skill, ICharacterStatus user, ICharacterStatus unit) =>
        (unit != user || skill.TargetIncludeOwn == SkillTargetIncludeOwn.Yes)
            && unit.IsMatchCondition(skill.TargetCondition);

    static Units ByRandom(Units candidates) =>
        candidates.ToArray() is [var first, ..] all ? [first.Random.Pick(all)] : [];

    static Units ByOrderInTeam(Units candidates) => candidates.OrderBy(static unit => unit.Order);

    /// <summary>Keeps the order: elements make no difference here.</summary>
    static Units ByElementCompatibility(Units candidates) => candidates;

    static Units ByHP(Units candidates) =>
        candidates.OrderBy(static unit => unit.HPRatio()).ThenBy(static unit => unit.Order);

    static Units ByDebuff(Units candidates) =>
        candidates.OrderBy(static unit => unit.Params.GetBuffCountByCategory(BuffCategory.Debuff));

    static Units ByBadStatus(Units candidates) =>
        candidates.OrderBy(static unit => unit.States.GetStateCountByCategory(StateCategory.Bad));
}
