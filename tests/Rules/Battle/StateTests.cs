/*
 * Tests what states do to the unit that holds them: how long they last, which of them replace one
 * another, and how they change damage, SP and the freedom to act. A state is given by a skill
 * through arena.Use or directly by the AddState methods; then turns pass or hits land, and the
 * test reads HP, SP, the states left or the view commands. xUnit builds the class anew for each
 * case, so units and dice are not shared. Giving a state draws a number too, so dice are loaded
 * just before the draw that matters.
 */
using static Nerith.Battle.AddState;
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class StateTests
{
    readonly Arena arena = new();
    readonly CharacterStatus friend, ally, enemy;

    public StateTests()
    {
        friend = arena.Friend(Plain with
        {
            MaxHP = 5000, PoisonRES = 300, InitialSP = 40,
            Skills =
            [
                Attack,
                Skill(Hit(1)) with { SP = 40, Category = SkillCategory.Attack },
                Skill(Hit(1)) with { SP = 40, Category = SkillCategory.Magic }
            ]
        });
        ally = arena.Friend();
        enemy = arena.Enemy(Plain with { CriticalDamage = 500 });
    }

    /// <summary>
    /// RecoverSaving is left out because giving it throws. A StateType added later joins the tests
    /// on this list by itself.
    /// </summary>
    public static TheoryData<StateType> EveryState =>
        [.. Enum.GetValues<StateType>().Except([StateType.None, StateType.RecoverSaving])];

    [Theory, MemberData(nameof(EveryState))]
    public void Every_state_lasts_its_turns_and_leaves_nothing_behind(StateType state)
    {
        // Provoke and Sacrifice stay with the one who gives them, so the ally holds them though
        // the skill is aimed at the friend.
        var holder = state is StateType.Provoke or StateType.Sacrifice ? ally : friend;
        arena.Use(ally, Inflict(state, 1000, 1, 10), friend);
        PassTurn(holder);
        Assert.Equal([state], StatesOf(holder));
        PassTurn(holder);
        Assert.Empty(StatesOf(holder));

        // 4000 is below the MaxHP of 5000, so a leftover heal would show as well as leftover
        // damage.
        friend.HP = 4000;
        Assert.Empty(PassTurn(friend).Leaves());
        arena.Use(enemy, Hit(100), friend);
        Assert.Equal((3900, true), (friend.HP, friend.Actionability() && !friend.Skills[1].Seal));
    }

    /// <summary>
    /// States that stack keep all three durations. Of the others, 7 replaces 5, and then 6 is
    /// turned away as shorter.
    /// </summary>
    [Theory, MemberData(nameof(EveryState))]
    public void A_second_state_stacks_or_must_last_longer(StateType state)
    {
        var stacks =
            state is StateType.Poison or StateType.Burn or StateType.SPPoison or StateType.SkillSeal or StateType.Regenerate
            or StateType.SPRegenerate;
        var holder = state is StateType.Provoke or StateType.Sacrifice ? ally : friend;
        foreach (var turns in (int[])[5, 7, 6])
            arena.Use(ally, Inflict(state, 1000, 1, 10) with { Turn = turns }, friend);

        // The protector's own last action has already counted.
        int[] remaining = stacks ? [5, 7, 6] : state == StateType.Sacrifice ? [6] : [7];
        Assert.Equal(remaining, holder.States.GetStates().Select(held => held.Duration.RemainingTurn));
    }

    /// <summary>
    /// The unit's own 300 and the added 200 lower 800 to 300, so a draw of 299 succeeds and 300
    /// fails.
    /// </summary>
    [Theory]
    [InlineData(299, true)]
    [InlineData(300, false)]
    public void Both_resistances_lower_the_chance(int draw, bool takes)
    {
        arena.Use(ally, Effect(SkillEffectType.AddResistedBadState, (int)StateType.Poison, 1000, 200), friend);
        arena.Dice.Load(draw);
        arena.Use(enemy, Inflict(StateType.Poison, 800, 2, 10), friend);
        Assert.Equal(takes, friend.IsBadStatus());
    }

    [Fact]
    public void A_unit_with_twelve_states_takes_no_more_and_draws_nothing()
    {
        // Twelve states are taken with one draw each; the thirteenth is refused before its draw.
        for (var i = 0; i < 13; i++)
            AddStateRegenerateImmediately(friend, 2, 1);
        Assert.Equal((12, 12), (StatesOf(friend).Length, arena.Dice.Draws));
    }

    /// <summary>
    /// For poison the first number is the kind of damage: 1 takes 100 thousandths of 5000, which is
    /// 500, and 2 takes 100 points. A critical adds the enemy's CriticalDamage of 500, half as much
    /// again, so 466 becomes 699.
    /// </summary>
    [Theory]
    [InlineData(StateType.Poison, 2, 100, false, 100)]
    [InlineData(StateType.Poison, 1, 100, false, 500)]
    [InlineData(StateType.Poison, 2, 100, true, 150)]
    [InlineData(StateType.Poison, 1, 100, true, 750)]
    [InlineData(StateType.Burn, 333, 0, false, 466)]
    [InlineData(StateType.Burn, 333, 0, true, 699)]
    public void Poison_and_burns_hurt_when_the_holder_is_picked(
        StateType state, int first, int second, bool isCritical, int damage)
    {
        arena.Use(enemy, Inflict(state, 1000, first, second), friend);
        // The buff comes after the state was given and still counts, so a critical is settled when
        // the state hurts, not when it is inflicted.
        if (isCritical)
            Buff(enemy, eStatusType.CTR, 1000);

        var number = Assert.Single(friend.Events.CharacterInputBegin.Execute().All<ShowNumberText>());

        Assert.Equal((damage, damage, isCritical), (friend.Lost(), number.Number, number.IsCritical));
    }

    [Fact]
    public void A_unit_is_marked_by_the_state_that_felled_it_until_it_is_raised()
    {
        friend.HP = 1;
        // The burn is given first and takes the last point, so it is the state recorded, though
        // the poison would have sufficed.
        AddStateBurnImmediately(friend, enemy, 2, 100);
        AddStatePoisonImmediately(friend, enemy, 2, DamageType.Fix, 100);
        PassTurn(friend);
        Assert.Equal((0, true, StateType.Burn), (friend.HP, friend.BadStateDead, friend.DeadState));
        friend.AddHP(1);
        Assert.False(friend.BadStateDead);
    }

    [Fact]
    public void Regeneration_comes_before_poison_and_heals_as_often_as_it_has_turns()
    {
        // 50 + 300 - 100 + 300 = 550, and the third turn adds nothing. Were the poison to act
        // first, the unit would fall at 50 HP, although it was the first to be given.
        friend.HP = 50;
        AddStatePoisonImmediately(friend, enemy, 1, DamageType.Fix, 100);
        AddStateRegenerateImmediately(friend, 2, 300);
        for (var turn = 0; turn < 3; turn++)
            PassTurn(friend);
        Assert.Equal(550, friend.HP);
    }

    /// <summary>
    /// The first number is a chance for SPPoison but the gain itself for SPRegenerate. Both skills
    /// change from 20, yet the change is shown once for the unit.
    /// </summary>
    [Theory]
    [InlineData(StateType.SPPoison, 1000, (int)DamageType.Fix, 15, 5)]
    [InlineData(StateType.SPPoison, 1000, (int)DamageType.Rate, 250, 10)]   // of the cost, 40
    [InlineData(StateType.SPRegenerate, 15, 0, 0, 35)]
    public void SP_is_drained_or_gained_every_turn(StateType state, int first, int second, int third, int charge)
    {
        friend.Skills[1].SP = friend.Skills[2].SP = 20;
        arena.Use(enemy, Inflict(state, first, second, third, 3), friend);
        var shown = PassTurn(friend).All<ShowSpText>();
        Assert.Equal([charge, charge], friend.TakeBySkills().Select(skill => skill.SP));
        Assert.Equal(charge - 20, Assert.Single(shown).Number);
    }

    /// <summary>
    /// Paralysis holds when the draw is not above its rate: at 300, a draw of 300 stops the unit
    /// and 301 lets it act, and even a rate of 0 stops it on 0.
    /// </summary>
    [Theory]
    [InlineData(StateType.Stun, 0, 999, false)]
    [InlineData(StateType.Freeze, 0, 999, false)]
    [InlineData(StateType.Sleep, 0, 999, false)]
    [InlineData(StateType.Paralyze, 300, 300, false)]
    [InlineData(StateType.Paralyze, 300, 301, true)]
    [InlineData(StateType.Paralyze, 0, 0, false)]
    public void One_who_is_held_back_pays_nothing(StateType state, int rate, int draw, bool acts)
    {
        arena.Use(enemy, Inflict(state, 1000, rate), friend);
        arena.Dice.Load(draw);
        var shown = arena.Use(friend, friend.Skills[1], enemy);
        Assert.Equal((acts, acts ? 0 : 40), (shown.All<PlaySkill>().Any(), friend.Skills[1].SP));
        Assert.Equal(acts, shown.All<SetStatusView>().Any());
    }

    [Fact]
    public void Paralysis_draws_nothing_for_one_who_sleeps_already()
    {
        AddStateSleepImmediately(friend, 1000, 2);
        AddStateParalyzeImmediately(friend, 2, rate: 0);
        var draws = arena.Dice.Draws;
        Assert.Equal((false, draws), (friend.Actionability(), arena.Dice.Draws));
    }

    [Fact]
    public void A_hit_wakes_but_poison_does_not()
    {
        AddStateSleepImmediately(friend, 1000, 5);
        AddStatePoisonImmediately(friend, enemy, 1, DamageType.Fix, 10);
        PassTurn(friend);
        Assert.True(friend.States.HavingStateByType(StateType.Sleep));

        // The 110 lost are 10 from the poison and 100 from the hit, so the hit that wakes does its
        // full damage.
        Assert.Equal(VFXID.Sleep, Assert.Single(arena.Use(enemy, Hit(100), friend).All<StopVFX>()).Started.VfxID);
        Assert.Equal((false, 110), (friend.States.HavingStateByType(StateType.Sleep), friend.Lost()));
    }

    [Fact]
    public void The_end_of_one_seal_leaves_the_others()
    {
        AddStateSkillSealImmediately(friend, 1, SkillCategory.Attack);
        AddStateSkillSealImmediately(friend, 2, SkillCategory.Magic);
        Assert.Equal([true, false, false], friend.Skills.Select(friend.CanUseSkill));
        PassTurn(friend);
        Assert.Equal([true, true, false], friend.Skills.Select(friend.CanUseSkill));
    }

    /// <summary>
    /// The share goes first: 1000 less 30% is 700, and less 50 points is 650. Of 60 there are 42
    /// left, fewer than the 50 points, and the damage stops at 0.
    /// </summary>
    [Theory]
    [InlineData(1000, 650)]
    [InlineData(60, 0)]
    public void A_barrier_takes_a_share_and_then_points(int damage, int taken)
    {
        AddStateBarrierImmediately(friend, 2, rate: 300, fix: 50);
        arena.Use(enemy, Hit(damage), friend);
        Assert.Equal(taken, friend.Lost());
    }

    [Theory]
    [InlineData(SkillType.Normal, 1000)]
    [InlineData(SkillType.Skill, 500)]
    [InlineData(SkillType.Assist, 500)]
    public void Fluff_softens_skills_and_lets_plain_attacks_through(SkillType blow, int taken)
    {
        AddStateBarrierImmediately(enemy, 2, rate: 500, fix: 0, isSoft: true);
        arena.Use(friend, Skill(Hit(1000)) with { Type = blow }, enemy);
        Assert.Equal(taken, enemy.Lost());
    }

    [Theory]
    [InlineData(true, 1000)]
    [InlineData(false, 500)]
    public void A_protector_takes_what_is_left_and_no_barrier_brings_it_back(bool protectsFirst, int taken)
    {
        // The two states work in the order they were given. Behind the barrier the ally takes the
        // 500 that are left; if the protector comes first, the whole 1000 has moved to the ally
        // before the barrier is reached.
        Action[] steps =
            [() => AddStateSacrificeImmediately(friend, ally, 2), () => AddStateBarrierImmediately(friend, 2, 500, 0)];
        steps[protectsFirst ? 0 : 1]();
        steps[protectsFirst ? 1 : 0]();
        arena.Use(enemy, Hit(1000), friend);
        Assert.Equal((0, taken), (friend.Lost(), ally.Lost()));
    }

    /// <summary>
    /// A fifth of 1000 is 200, capped at 100, and a fifth of 300 is 60. The enemy's barrier stops
    /// the whole hit, so the healing cannot be taken from the HP lost.
    /// </summary>
    [Theory]
    [InlineData(1000, 100)]
    [InlineData(300, 60)]
    public void Absorption_heals_by_the_hit_before_it_is_softened(int damage, int healed)
    {
        friend.HP = 1000;
        AddStateAbsorptionImmediately(friend, 2, rate: 200, max: 100);
        AddStateBarrierImmediately(enemy, 2, 1000, 0);
        arena.Use(friend, Hit(damage), enemy);
        Assert.Equal(1000 + healed, friend.HP);
    }

    /// <summary>
    /// A saving of 330 takes 13.2 off the cost of 40 and leaves 13 SP; the saving of 100 would have
    /// left 4.
    /// </summary>
    [Fact]
    public void A_deeper_saving_replaces_a_longer_one()
    {
        AddStateSPSavingImmediately(friend, 5, 100);
        AddStateSPSavingImmediately(friend, 1, 330);
        arena.Use(friend, friend.Skills[1], enemy);
        Assert.Equal(13, friend.Skills[1].SP);
    }

    [Theory]
    [InlineData(StateType.CounterAttack, SkillType.Skill, 500)]
    [InlineData(StateType.CounterAttack, SkillType.Normal, 0)]
    [InlineData(StateType.Reflection, SkillType.Skill, 200)]
    [InlineData(StateType.Reflection, SkillType.Normal, 0)]
    [InlineData(StateType.ReflectAll, SkillType.Normal, 700)]
    [InlineData(StateType.ReflectAll, SkillType.Assist, 0)]
    public void A_stance_turns_back_the_hits_it_answers(StateType stance, SkillType hit, int returned)
    {
        arena.Use(ally, Inflict(stance, 500, (int)DurationType.Turn), friend);
        // The barrier of one point tells the outcomes apart: an unanswered hit costs the friend
        // 999, an answered one nothing.
        AddStateBarrierImmediately(friend, 2, 0, 1);
        arena.Use(enemy, Skill(Hit(1000)) with { Type = hit }, friend);
        Assert.Equal((returned, returned > 0 ? 0 : 999), (enemy.Lost(), friend.Lost()));
    }

    [Fact]
    public void A_stance_of_uses_replaces_one_of_turns_and_ends_with_its_last_use()
    {
        // The second stance replaces the first though its count is lower, and the third, with
        // duration type 7, is not taken. Two hits are answered with 100 each, and the last costs
        // the full 1000.
        AddStateCounterAttackImmediately(friend, 9, 100, DurationType.Turn);
        AddStateCounterAttackImmediately(friend, 2, 100, DurationType.Times);
        AddStateCounterAttackImmediately(friend, 9, 100, (DurationType)7);
        arena.Use(enemy, Skill(Hit(1000), Hit(1000), Hit(1000)), friend);
        Assert.Equal((200, 1000), (enemy.Lost(), friend.Lost()));
    }

    [Fact]
    public void One_felled_by_a_counter_inflicts_nothing_more()
    {
        enemy.HP = 1;
        AddStateCounterAttackImmediately(friend, 1, 100, DurationType.Times);
        // The counter fells the enemy between two effects of one skill, so the stun must not
        // follow. The counter's single use is spent as well, which leaves the list empty.
        arena.Use(enemy, Skill(Hit(1000), Inflict(StateType.Stun, 1000)), friend);
        Assert.Empty(StatesOf(friend));
    }
}
