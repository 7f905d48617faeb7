/*
 * Turns an action row into a skill and a target. MatchAction lets Describes pick the skills that
 * the row means, Utility drop those that cannot be used now, and then takes the first that suits
 * the target. A missing row, an unknown kind or no fitting skill gives the default result, whose
 * IsMatch is false.
 */
namespace Nerith.Battle.Algo.Gambit;

/// <summary>
/// The "do" of a gambit: the first usable skill that the row describes and that can be aimed at the condition's target.
/// </summary>
public sealed class GambitAction(AlgoArg algoArg, Func<int, MBattleGambitAction?> rows)
{
    public GambitActionResult MatchAction(int id, ICharacterStatus active, ICharacterStatus? target)
    {
        if (rows(id) is not { } row)
            return default;
        // The query is lazy: usability is checked just for skills that the row describes, and the
        // search ends at the first fit.
        var skill = Utility.GetUseableSkills(algoArg, active, (skill, slot) => Describes(row, skill.Data, slot))
            .FirstOrDefault(skill => target is null || Utility.IsMatchSkillTarget(skill, active, target));
        // A condition may hold without naming a target; the skill then finds its own, which may be
        // a fallen unit. If it finds none, no further skill is tried.
        return skill is not null && (target ?? Utility.GetSkillTarget(skill, algoArg.BattleContext, active)) is { } aim
            ? new(skill, aim)
            : default;
    }

    /// <summary>Rows count their kinds from 1.</summary>
    static bool Describes(MBattleGambitAction row, ISkillData skill, int slot) => (ActionType)(row.ActionId - 1) switch
    {
        ActionType.SkillSlot => slot == row.Param1,
        ActionType.SkillType => IsOfType(skill, (SkillType)row.Param1),
        ActionType.SkillID => skill.SkillID == row.Param1,
        _ => false
    };

    static bool IsOfType(ISkillData skill, SkillType type) => type switch
    {
        SkillType.PAttack => skill.Category == SkillCategory.Attack,
        SkillType.MAttack => skill.Category == SkillCategory.Magic,
        SkillType.PAssist or SkillType.MAssist => skill.Category is SkillCategory.Assist or SkillCategory.Support,
        SkillType.Resurrection => skill.HasEffect(SkillEffectType.Resurrection),
        SkillType.Recover => skill.HasEffect(SkillEffectType.Recover),
        SkillType.GoodState => AddsState(skill, StateCategory.Good),
        SkillType.BadState => AddsState(skill, StateCategory.Bad),
        _ => false
    };

    /// <summary>
    /// Values[0] is read only after the type check, so an AddState effect needs at least one value.
    /// </summary>
    static bool AddsState(ISkillData skill, StateCategory category) =>
        skill.Effects.Any(effect =>
            effect.Type == SkillEffectType.AddState && ((StateType)effect.Values[0]).GetStateCategory() == category);
}

public readonly record struct GambitActionResult(ICharacterSkill? Skill, ICharacterStatus? TargetCharacter)
{
    public bool IsMatch => TargetCharacter is not null;
}

/// <summary>
/// The order is part of the row format: ActionId 1 means SkillSlot, 2 SkillType and 3 SkillID.
/// </summary>
public enum ActionType { SkillSlot, SkillType, SkillID, Suicide, Num }

public enum Slot { Normal, Main, Sub1, Sub2, Num }

/// <summary>
/// Param1 is cast to this without the shift that ActionId gets, so 0 means PAttack.
/// </summary>
public enum SkillType { PAttack, MAttack, PAssist, MAssist, Resurrection, Recover, GoodState, BadState }
