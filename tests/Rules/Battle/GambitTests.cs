/*
 * Runs a GambitManager over a small battle and checks which skill it picks and at whom it aims. A
 * gambit pairs a condition, which finds a unit, with an action, which finds a skill. If either
 * half comes up empty, the choice falls back to the attack on the first enemy, "0 E1", so that
 * result often means that the gambit did not apply.
 */
using Nerith.Battle.Algo.Gambit;
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class GambitTests
{
    const int Hp = 1, State = 2, Raised = 3, Lowered = 4, Usable = 5, Turn = 6, Charged = 7;
    const int BySlot = 1, ByType = 2, ById = 3, Suicide = 4;
    const int Allies = (int)Target.Proponent, Foes = (int)Target.Opponent, AtMost = (int)Comparison.Less;

    /// <summary>
    /// HP is compared as a percentage: 3333 of 10000 passes "at most 33" but not 32. For states, a
    /// last value of 1 asks that nobody in the group has it: F2's poison fails the condition even
    /// though F1 is clean, while the absent stun picks F1.
    /// </summary>
    [Theory]
    // F2 has a third of her HP and is poisoned, E2 is weak to fire; the skills are an attack, a heal, and a stun
    // without SP.
    [InlineData(Hp, Allies, 33, AtMost, BySlot, 1, "1 F2")]
    [InlineData(Hp, Allies, 32, AtMost, BySlot, 1, "0 E1")]
    [InlineData(Hp, Allies, 33, AtMost, BySlot, 0, "0 E1")]   // an attack is not aimed at her
    [InlineData(State, (int)StateType.Poison, Allies, 0, ByType, (int)Algo.Gambit.SkillType.Recover, "1 F2")]
    [InlineData(State, (int)StateType.Poison, Allies, 1, BySlot, 1, "0 E1")]
    [InlineData(State, (int)StateType.Stun, Allies, 1, BySlot, 1, "1 F1")]
    [InlineData(Lowered, (int)eStatusType.Fire, Foes, 0, BySlot, 0, "0 E2")]
    [InlineData(Raised, (int)eStatusType.Fire, Foes, 0, BySlot, 0, "0 E1")]
    [InlineData(Usable, 2, 1, 0, ById, 11, "1 F1")]
    [InlineData(Charged, 2, 0, 0, ById, 11, "0 E1")]
    [InlineData(Turn, 0, 0, 0, ByType, (int)Algo.Gambit.SkillType.BadState, "0 E1")]
    [InlineData(Turn, 0, 0, 0, Suicide, 1, "0 E1")]
    public void A_gambit_decides_when_both_halves_find_something(
        int condition, int first, int second, int third, int action, int parameter, string command)
    {
        var arena = new Arena();
        var heal = Help(Effect(SkillEffectType.Recover)) with { SkillID = 11 };
        var unit = arena.Friend(Plain with { Skills = [Attack, heal, Skill(Inflict(StateType.Stun)) with { SP = 5 }] });
        var ally = arena.Friend();
        ally.HP = 3333;
        // Names follow the order of creation: the poisoner made here is E1, and the next line
        // makes E2.
        AddState.AddStatePoisonImmediately(ally, arena.Enemy(), 2, DamageType.Fix, 1);
        arena.Enemy().Resists.Fire.Set(2, new(-100));
        var gambits = new GambitManager(new(arena.Battle),
            id => id == 1 ? new(id, "", condition, first, second, third) : null, id => new(id, "", action, parameter));

        // No condition exists for 404, so that gambit must be skipped without an error and the
        // next one tried.
        var input = gambits.Execute(unit, [new(404, 1), new(1, 1)]).Input;

        Assert.Equal(command, $"{Array.IndexOf(unit.Skills, input.skill)} {input.selectedTarget}");
    }
}
