/*
 * Checks that the marks over units show while a turn is being chosen and vanish while a skill's
 * show plays. States are put on every unit, the first skill is used, and the marks must be back at
 * the next turn.
 */
using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

/// <summary>The marks over units with a state, and their absence in close shots.</summary>
public sealed class StateMarkTests
{
    [Fact]
    public async Task No_mark_is_in_the_picture_while_a_skill_is_filmed()
    {
        await using var player = await new Fight
        {
            Party = [53, 52, 51, 50], Waves = [[Foe.Dragon + 1]], Prepare = static data =>
            {
                // Full SP makes the skill usable in the very first turn.
                foreach (var skill in data.friends.SelectMany(static friend => friend.Skills))
                    skill.SP = skill.Data.SP;
            }
        }.Start();
        await player.WaitForTurn();
        foreach (var unit in Context.Status.Characters)
        {
            AddState.AddStateBarrierImmediately(unit, turn: 9, rate: 100, fix: 0);
            AddState.AddStateCounterAttackImmediately(unit, turn: 9, rate: 100, DurationType.Turn);
            AddState.AddStatePoisonImmediately(unit, unit, turn: 9, DamageType.Fix, damage: 1);
        }
        // The commands returned above are not played, so the marks are brought up to date by hand.
        // Nine turns keep the states from running out before the last check.
        Context.Effects.RefreshMarks();
        await player.Wait(1.5);
        await player.Screenshot("battle/stage/marks");
        Assert.True(Context.Effects.AreMarksShown);

        await player.Command("skill1");
        await player.WaitFor(static () => Rehearsal.Playing is not null, "the show");
        Assert.False(Context.Effects.AreMarksShown);
        await player.Film("battle/stage/marks-in-show", moments: 16, every: 0.4);

        await player.WaitForTurn();
        Assert.True(Context.Effects.AreMarksShown);
    }
}
