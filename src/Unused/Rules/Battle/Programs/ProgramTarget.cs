/*
 * Finds targets in two stages: Get picks a group by ActionTargetType, and GetEnemies narrows it by
 * ActionTargetConditionType. Despite its name, GetEnemies can return allies or the unit itself,
 * depending on the group. CompareStatus supplies the comparison for the two conditions on
 * parameters.
 */
namespace Nerith.Battle;

/// <summary>The units that a program's skill may be aimed at.</summary>
public sealed class ProgramTarget(
    ICharacterStatus own, ICharacterStatus[] proponent, ICharacterStatus[] opponent, ICharacterStatus boss)
    : IProgramTarget
{
    /// <summary>
    /// This and ActionTargetType start as None, for which GetEnemies and Get throw, so set both
    /// before asking.
    /// </summary>
    public ActionTargetConditionType ActionTargetConditionType { get; set; }
    /// <summary>
    /// Its meaning depends on the types: a character ID, a percentage or the number of an
    /// eStatusType. With the ID group, the same number also serves the condition.
    /// </summary>
    public int ConditionValue { get; set; }
    public ActionTargetType ActionTargetType { get; set; }
    public int Value { get; set; }

    /// <summary>
    /// The two teams are returned as the very arrays given to the constructor, so callers must not
    /// change them; the other groups are new arrays.
    /// </summary>
    public ICharacterStatus[] Get() => ActionTargetType switch
    {
        ActionTargetType.Opponent => opponent,
        ActionTargetType.Proponent => proponent,
        ActionTargetType.Own => [own],
        ActionTargetType.Boss => [boss],
        ActionTargetType.ID => [.. proponent.Concat(opponent).Where(unit => unit.Data.CharacterID == ConditionValue)],
        _ => throw new NotImplementedException($"Programs cannot aim at {ActionTargetType}.")
    };

    /// <summary>The units of <see cref="Get"/> that meet the condition.</summary>
    public IEnumerable<ICharacterStatus> GetEnemies()
    {
        var all = Get();
        // Status_Greater keeps the units that nobody exceeds, so ties stay: of 10, 30 and 30, both
        // 30s remain. Status_Less does the same for the lowest. Random narrows nothing here. At 50
        // percent, a unit at exactly half HP meets both HP conditions. The filters run when the
        // result is enumerated and read ConditionValue then.
        return ActionTargetConditionType switch
        {
            ActionTargetConditionType.Random => all,
            ActionTargetConditionType.Status_Greater => all.Where(unit => !all.Any(other => CompareStatus(other, unit))),
            ActionTargetConditionType.Status_Less => all.Where(unit => !all.Any(other => CompareStatus(unit, other))),
            ActionTargetConditionType.HP_Greater_Percent => all.Where(unit => unit.HPRatio() >= ConditionValue / 100f),
            ActionTargetConditionType.HP_Less_Percent => all.Where(unit => unit.HPRatio() <= ConditionValue / 100f),
            ActionTargetConditionType.BadStatus => all.Where(static unit => unit.IsBadStatus()),
            ActionTargetConditionType.Debuff => all.Where(static unit => unit.Params.GetHasDebuff()),
            ActionTargetConditionType.Buff => all.Where(static unit => unit.Params.GetHasBuff()),
            _ => throw new NotImplementedException($"Programs cannot ask for {ActionTargetConditionType}.")
        };
    }

    /// <summary>Whether the first has more of the parameter that the condition names.</summary>
    public bool CompareStatus(ICharacterStatus a, ICharacterStatus b) =>
        a.Params.CompareParamByType(b.Params, (eStatusType)ConditionValue);
}

public interface IProgramTarget
{
    ActionTargetConditionType ActionTargetConditionType { get; }
    int ConditionValue { get; }
    ActionTargetType ActionTargetType { get; }
    int Value { get; }
}

public enum ActionTargetType { None, Opponent, Proponent, Own, Boss, ID }

public enum ActionTargetConditionType
{
    None, Random, Status_Greater, Status_Less, HP_Greater_Percent, HP_Less_Percent, BadStatus, Debuff, Buff, Own_Attack,
    Proponent_Attack, Leader_Attack, Roll, Proponent_Aim, Proponent_Not_Aim, Dead
}
