namespace Nerith.Battle.Algo.Gambit;

/// <summary>
/// Chooses by a list of "if this, do that": the first pair whose two halves both find something decides.
/// </summary>
/// <param name="conditions">Finds the row of a condition by its id. The game builds these rows itself, and those of the
/// actions.</param>
public sealed class GambitManager(
    AlgoArg algoArg, Func<int, MBattleGambitCondition?> conditions, Func<int, MBattleGambitAction?> actions)
{
    readonly GambitCondition gambitCondition = new(algoArg, conditions);
    readonly GambitAction gambitAction = new(algoArg, actions);

    public AutoSkillInput Execute(ICharacterStatus activeCharacter, IEnumerable<GambitData> gambits)
    {
        foreach (var gambit in gambits)
        {
            var condition = gambitCondition.MatchCondition(gambit.ConditionId, activeCharacter);
            if (!condition.IsMatch)
                continue;
            var action = gambitAction.MatchAction(gambit.ActionId, activeCharacter, condition.TargetCharacter);
            if (action.Skill is { } skill)
                return new(new(skill, activeCharacter, action.TargetCharacter));
        }

        var first = activeCharacter.Skills[(int)Slot.Normal];
        return new(
            new(first, activeCharacter, Utility.GetSkillTargetAlive(first, algoArg.BattleContext, activeCharacter)));
    }
}

public sealed record GambitData(int ConditionId, int ActionId);
