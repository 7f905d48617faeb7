namespace Nerith.Battle.Algo.Gambit;

/// <summary>The "if" of a gambit. If its row is missing, or of an unknown kind, the condition is not met.</summary>
public sealed class GambitCondition(AlgoArg algoArg, Func<int, MBattleGambitCondition?> rows)
{
    public GambitConditionResult MatchCondition(int id, ICharacterStatus active)
    {
        if (rows(id) is not { } row)
            return default;
        var status = (eStatusType)row.Param1;
        var skill = active.Skills.ElementAtOrDefault(row.Param1);

        // Rows count their kinds from 1.
        return (ConditionType)(row.ConditionId - 1) switch
        {
            ConditionType.HP =>
                First(row.Param1, unit => Utility.EvaluateComparison(HPPercent(unit), row.Param2, (Comparison)row.Param3)),
            ConditionType.Status => Holder(unit => Utility.IsStateType((StateType)row.Param1, unit)),
            ConditionType.Buff => Holder(unit => Utility.IsBuffDebuff(isBuff: true, status, unit)),
            ConditionType.Debuff => Holder(unit => Utility.IsBuffDebuff(isBuff: false, status, unit)),
            ConditionType.Skill => new(IsAsWanted(skill is not null && Utility.IsUseableSkill(algoArg, active, skill))),
            ConditionType.SkillCharge => new(IsAsWanted(skill is not null && active.CanUseSP(skill))),
            ConditionType.Turn => new(algoArg.BattleContext.BattleData.currentTurnNum == row.Param1),
            _ => default
        };

        bool IsAsWanted(bool holds) => holds == ((OnOff)row.Param2 == OnOff.On);

        GambitConditionResult First(int group, Predicate<ICharacterStatus> test) =>
            Array.Find(Utility.GetTargets(algoArg, active, (Target)group), test) is { } unit ? new(true, unit) : default;

        // Somebody who has it; or, when nobody is to have it and nobody does, the first of the group.
        GambitConditionResult Holder(Predicate<ICharacterStatus> has) => First(row.Param2, has) switch
        {
            var somebody when (OnOff)row.Param3 == OnOff.On => somebody,
            { IsMatch: true } => default,
            _ => First(row.Param2, static _ => true)
        };
    }

    static int HPPercent(ICharacterStatus unit)
    {
        var maxHP = unit.Params.MaxHP.Value;
        return maxHP > 0 ? (int)(unit.HP * 100L / maxHP) : 0;
    }
}

public readonly record struct GambitConditionResult(bool IsMatch, ICharacterStatus? TargetCharacter = null);

public enum ConditionType { HP, Status, Buff, Debuff, Skill, Turn, SkillCharge, Num }

public enum Target { Self, Proponent, Opponent, Num }

/// <summary>At least, at most, exactly.</summary>
public enum Comparison { Gather, Less, Equal, Num }

public enum OnOff { On, Off, Num }
