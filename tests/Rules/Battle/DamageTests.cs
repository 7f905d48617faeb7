/*
 * Plays skills and direct HP or gauge changes in an Arena and compares what they leave behind: HP,
 * the break gauge, states, statistics and the commands returned for display. A typical test
 * creates units, prepares them, calls arena.Use and reads the target. HP, gauge and statistics
 * carry over from one use to the next within a test, so the order of steps matters. xUnit builds a
 * new instance for each case, so no case sees another's arena. Rates count in thousandths, and
 * fractions are dropped: 250 of 999 HP is 249.
 */
using static Nerith.Battle.Tests.Arena;
using static Nerith.General.eElementType;

namespace Nerith.Battle.Tests;

public sealed class DamageTests
{
    readonly Arena arena = new();

    /// <summary>
    /// The physical and magical halves are worked out apart and added: at rates of 500 each, 250 +
    /// 160 = 410. Weakness doubles the damage and the opposite halves it. A critical adds
    /// CriticalDamage, turning 500 into 750. A resistance of 250 leaves 375, one of -500 gives 750,
    /// and 1200 stops at 0 instead of healing. A rate of 9 yields 4.5, which is cut to 4.
    /// </summary>
    [Theory]
    // rates, element against fire, resistance, critical, luck: damage, break points, look
    [InlineData(1000, 0, Normal, 0, false, 1f, 500, 16, NumberEffect.Normal)]
    [InlineData(0, 1000, Normal, 0, false, 1f, 320, 10, NumberEffect.Normal)]
    [InlineData(500, 500, Earth, 0, false, 1f, 410, 13, NumberEffect.Normal)]
    [InlineData(1000, 0, Water, 0, false, 1f, 1000, 66, NumberEffect.Week)]
    [InlineData(1000, 0, Wind, 0, false, 1f, 250, 8, NumberEffect.Resist)]
    [InlineData(1000, 0, Normal, 0, true, 1f, 750, 25, NumberEffect.Critical)]
    [InlineData(1000, 0, Wind, 0, true, 1f, 375, 12, NumberEffect.Resist)]
    [InlineData(1000, 0, Fire, 250, false, 1f, 375, 12, NumberEffect.Normal)]
    [InlineData(1000, 0, Fire, -500, false, 1f, 750, 25, NumberEffect.Normal)]
    [InlineData(1000, 0, Fire, 1200, false, 1f, 0, 0, NumberEffect.Normal)]
    [InlineData(1000, 0, Normal, 0, false, 0.95f, 475, 15, NumberEffect.Normal)]
    [InlineData(1000, 0, Normal, 0, false, 1.05f, 525, 17, NumberEffect.Normal)]
    [InlineData(9, 0, Normal, 0, false, 1f, 4, 0, NumberEffect.Normal)]
    public void A_hit_follows_the_formula(
        int physical, int magical, eElementType element, int resistance, bool isCritical, float luck, int damage, int breakPoints,
        NumberEffect look)
    {
        // A chance of 1000 or 0 makes the critical certain or impossible, so the fixed roll below
        // only varies the damage.
        var user = arena.Friend(Plain with { Critical = isCritical ? 1000 : 0, CriticalDamage = 500 });
        var target = arena.Enemy(Plain with { PDefense = 500, MDefense = 125, Element = Fire, InitialMaxBreakPoint = 1000 });
        target.Resists.Fire.Set(2, new(resistance));
        arena.Dice.Real = luck;

        var shown =
            arena.Use(user, Effect(SkillEffectType.ApplyDamage, 1, physical, magical) with { Element = element }, target);

        var number = shown.All<ShowNumberText>()[0];
        // Break points are a third of the damage in thousandths of maximum HP: 500 of 10000 is 50,
        // which gives 16. A weakness doubles them on top of the doubled damage, so 1000 gives 66,
        // not 33.
        Assert.Equal((damage, breakPoints), (target.Lost(), 1000 - target.BreakPoint));
        // The look of a resisted hit outranks that of a critical, yet IsCritical stays set.
        Assert.Equal((damage, look, isCritical), (number.Number, number.Effect, number.IsCritical));
    }

    /// <summary>
    /// Damage stops at 99,999, and the gauge is charged for the capped figure: 99,999 of 1,000,000
    /// HP costs 33 points, where the uncapped 150,000 would cost 50.
    /// </summary>
    [Theory]
    [InlineData(DamageType.Rate, 150_000, 1_000_000, 99_999, 33)]
    [InlineData(DamageType.ByMaxHP, 250, 999, 249, 83)]
    [InlineData(DamageType.ByMaxHP, 100, 50_000_000, 99_999, 0)]   // the product is beyond 32 bits
    [InlineData(DamageType.Rate, 50_000, 1_000_000_000, 50_000, 0)]   // and here three times the maximum
    public void Large_numbers_are_capped_and_never_wrap(DamageType type, int rate, int maxHP, int damage, int breakPoints)
    {
        var user = arena.Friend();
        var target = arena.Enemy(Plain with { MaxHP = maxHP, InitialMaxBreakPoint = 1000 });
        arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)type, rate), target);
        Assert.Equal((damage, breakPoints), (target.Lost(), 1000 - target.BreakPoint));
    }

    /// <summary>Not in its damage, that is. A weakness still costs twice as much of the gauge.</summary>
    [Theory]
    [InlineData(Water, 66)]
    [InlineData(Wind, 33)]
    public void A_share_of_life_knows_neither_weakness_nor_resistance(eElementType element, int breakPoints)
    {
        var user = arena.Friend();
        var target = arena.Enemy(Plain with { MaxHP = 1000, Element = Fire, InitialMaxBreakPoint = 1000 });
        // A tenth of the life is 100 thousandths, hence 33 points, or 66 at a weakness. Wind stays
        // at 33 because resistance reaches the gauge only through the damage, which it leaves
        // alone here.
        var shown = arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)DamageType.ByMaxHP, 100) with { Element = element }, target);
        Assert.Equal((100, NumberEffect.Normal), (target.Lost(), shown.All<ShowNumberText>()[0].Effect));
        Assert.Equal(breakPoints, 1000 - target.BreakPoint);
    }

    /// <summary>
    /// A blow of exactly the remaining HP counts as deadly too. From 1 HP there is nothing to save,
    /// so the unit falls and the passive is not used up.
    /// </summary>
    [Theory]
    [InlineData(50, 80, 1)]
    [InlineData(50, 50, 1)]
    [InlineData(50, 20, 30)]
    [InlineData(1, 80, 0)]
    public void A_last_stand_leaves_one_HP_once(int hp, int damage, int left)
    {
        var user = arena.Enemy();
        var target = arena.Friend(
            Plain with { PassiveSkills = [PassiveSkill(SkillPassiveTriggerType.Always, SkillPassiveEffectType.LastStand, 1)] });
        target.ApplyPassive(1, SkillPassiveTriggerType.Always, [target]);
        target.HP = hp;

        arena.Use(user, Hit(damage), target);

        Assert.Equal(left, target.HP);
        // Only a rescue spends the passive: it is still held after the harmless blow (30 left) and
        // after the fall from 1 HP (0 left).
        Assert.Equal(left != 1, target.HasPassive(SkillPassiveEffectType.LastStand));
    }

    [Theory]
    [InlineData(SkillEffectType.PursuitBreak, false, 1000)]
    [InlineData(SkillEffectType.PursuitBreak, true, 2400)]
    [InlineData(SkillEffectType.ApplyDamage, true, 1000)]
    public void Only_a_pursuit_hits_the_broken_harder(SkillEffectType type, bool isBroken, int damage)
    {
        var user = arena.Friend();
        var target = arena.Enemy();
        // The gauge holds 100, so this either empties it and breaks the target or changes nothing.
        target.SubtractBreakPoint(isBroken ? 100 : 0, user);
        arena.Use(user, Effect(type, 1, 1000, 0, 2000, 1000), target);
        Assert.Equal(damage, target.Lost());
        // Pursuit damage comes off the HP but stays out of totalDamage. The plain hit on a broken
        // target shows that being broken adds nothing by itself.
        Assert.Equal(type == SkillEffectType.ApplyDamage ? damage : 0, arena.Data.totalDamage);
    }

    [Fact]
    public void Ailments_are_turned_into_damage_and_are_gone()
    {
        var user = arena.Friend();
        var target = arena.Enemy();
        Buff(target, eStatusType.PATK, -100);
        Buff(target, eStatusType.SPD, -100);
        AddState.AddStateStunImmediately(target, 2);

        arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)DamageType.ByDebuffNum), target);

        // Two debuffs and a stun make three ailments at 300 each, which is 3% of 10000 HP. This
        // damage neither wears the gauge nor enters totalDamage.
        Assert.Equal((900, 100, 0), (target.Lost(), target.BreakPoint, arena.Data.totalDamage));
        Assert.False(target.Params.GetHasDebuff() || target.IsBadStatus());
    }

    /// <summary>
    /// HP becomes 10000 minus HP, which may heal: 3000 turns into 7000. The 150 sets a floor of
    /// 1500, which keeps a full life from dropping to 0, and the fallen stay at 0.
    /// </summary>
    [Theory]
    [InlineData(8000, 2000)]
    [InlineData(3000, 7000)]
    [InlineData(10000, 1500)]
    [InlineData(1, 9999)]
    [InlineData(0, 0)]
    public void A_life_that_is_turned_upside_down_has_left_what_it_had_lost(int before, int after)
    {
        var user = arena.Enemy();
        var target = arena.Friend();
        target.HP = before;
        // The barrier must have no say: 8000 still loses the whole 6000.
        AddState.AddStateBarrierImmediately(target, turn: 2, rate: 500, fix: 0);

        arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)DamageType.Reversal, 150), target);

        Assert.Equal(after, target.HP);
    }

    /// <summary>The boss has the life of ten, so a tenth of it counts.</summary>
    [Fact]
    public void Of_a_boss_that_many_parties_fight_a_share_is_that_of_one_partys_part()
    {
        var user = arena.Friend();
        var boss = arena.Enemy(Plain with { LifeShares = 10 });

        // Shares are taken of 10000 / 10 = 1000 HP, and the losses add up: 250 from the hit, less
        // 100 healed, plus 40 from the poison, plus 30 for the poison as a single ailment.
        arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)DamageType.ByMaxHP, 250), boss);
        Assert.Equal(250, boss.Lost());
        arena.Use(boss, Effect(SkillEffectType.Recover, (int)RecoverType.Rate, 100) with { Range = SkillEffectRangeType.Self }, boss);
        Assert.Equal(150, boss.Lost());
        AddState.AddStatePoisonImmediately(boss, user, turn: 2, DamageType.Rate, damage: 40);
        // Poison bites when the turn's input begins, so the event is raised by hand.
        boss.Events.CharacterInputBegin.Execute();
        Assert.Equal(190, boss.Lost());
        arena.Use(user, Effect(SkillEffectType.ApplyDamage, (int)DamageType.ByDebuffNum), boss);
        Assert.Equal(220, boss.Lost());
    }

    [Fact]
    public void A_break_costs_one_turn_and_lengthens_the_next_gauge()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        Assert.Equal((100, 40, false), Wear(60));
        // The blow that breaks reports the next gauge, 200, as what is left. Until the enemy
        // recovers, the gauge itself reads 0 and further wear does nothing.
        Assert.Equal((40, 200, true), Wear(50));
        Assert.Equal((0, 0, false), Wear(50));

        // A broken enemy's attack has no effect. The end of the turn does not mend her; only the
        // start of her next input does.
        arena.Use(enemy, Attack, friend);
        Assert.Equal(0, friend.Lost());
        enemy.Events.TurnEnd.Execute();
        Assert.Equal((0, 0, false), Wear(50));
        Assert.Single(enemy.Events.CharacterInputBegin.Execute().All<HideBreakIcon>());
        Assert.Equal((false, 200), (enemy.IsBroken(), enemy.BreakPoint));

        // 333 thousandths of the longer gauge are 66 points, leaving 134. The second break raises
        // the maximum by another 100, to 300.
        arena.Use(friend, Effect(SkillEffectType.ApplyBreak, 333), enemy);
        Assert.Equal((134, 300, true), Wear(134));

        (int, int, bool) Wear(int points)
        {
            var result = enemy.SubtractBreakPoint(points, friend);
            return (result.before, result.after, result.reflesh);
        }
    }

    [Theory]
    [InlineData(FriendAssistType.Available, 60)]
    [InlineData(FriendAssistType.None, 0)]
    public void A_helper_wears_down_less_than_half_of_a_gauge(FriendAssistType type, int left)
    {
        var friend = arena.Friend();
        friend.AssistType = type;
        var enemy = arena.Enemy();
        // Each effect is worth 70 of 100 points, so together they would break the enemy. From a
        // helper, the whole skill takes only 40.
        arena.Use(friend, Skill(Effect(SkillEffectType.ApplyBreak, 700), Effect(SkillEffectType.ApplyBreak, 700)), enemy);
        Assert.Equal((left, left == 0), (enemy.BreakPoint, enemy.IsBroken()));
    }

    [Fact]
    public void A_break_opens_whoever_had_closed_herself_in()
    {
        var enemy = arena.Enemy();
        AddState.AddStateBarrierImmediately(enemy, 9, 850, 0);
        // One point short of a break the barrier must hold, which shows that the break removes it
        // and not the wear.
        enemy.SubtractBreakPoint(enemy.BreakPoint - 1, null);
        Assert.True(enemy.States.HavingStateByType(StateType.Barrier));
        enemy.SubtractBreakPoint(1, null);
        Assert.False(enemy.States.HavingStateByType(StateType.Barrier));
    }

    /// <summary>At a weakness, all of these blows take more than a whole gauge's worth of HP.</summary>
    [Theory]
    [InlineData(SkillType.Normal, 3)]
    [InlineData(SkillType.Skill, 2)]
    public void No_blow_breaks_an_enemy_alone(SkillType type, int blows)
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy(Plain with { Element = Fire });
        var blow = Skill(Hit(1500) with { Element = Water }) with { Type = type };
        // The check before each blow makes the last one the breaker. A normal attack is therefore
        // held below half of the gauge and a skill below the whole, however hard they hit.
        for (var struck = 1; struck <= blows; struck++)
        {
            Assert.False(enemy.IsBroken());
            arena.Use(friend, blow, enemy);
        }
        Assert.True(enemy.IsBroken());
    }

    [Fact]
    public void Who_fell_with_an_empty_gauge_returns_with_a_full_one()
    {
        var enemy = arena.Enemy();
        enemy.SubtractHP(enemy.HP, null);
        // An empty gauge does not break the fallen. Had it counted as a break, the gauge after the
        // revival would be 200 instead of 100.
        enemy.SubtractBreakPoint(100, null);
        Assert.Equal(0, enemy.BreakPoint);

        enemy.AddHP(1);
        Assert.Equal((100, false), (enemy.BreakPoint, enemy.IsBroken()));
    }

    [Fact]
    public void A_share_of_the_gauge_loses_its_fraction()
    {
        var user = arena.Friend();
        var target = arena.Enemy(Plain with { InitialMaxBreakPoint = 7 });
        arena.Use(user, Effect(SkillEffectType.ApplyBreak, 500), target);
        // Half of 7 is 3.5, and only 3 points are taken.
        Assert.Equal(7 - 3, target.BreakPoint);
    }

    [Fact]
    public void Friends_and_the_fallen_do_not_break()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        // The second effect is worth the whole gauge, so only being a friend keeps the target from
        // breaking.
        arena.Use(enemy, Skill(Hit(5000), Effect(SkillEffectType.ApplyBreak, 1000)), friend);
        arena.Use(friend, Hit(10000), enemy);
        Assert.False(friend.IsBroken() || enemy.IsBroken());
    }

    [Fact]
    public void Statistics_count_the_figure_and_what_was_meant_for_friends()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        arena.Use(enemy, Skill(Hit(70), Inflict(StateType.Barrier)), friend);
        // A barrier is no ailment, even when an enemy grants it. This has to be read here, since
        // the flag is set by the end of the test.
        Assert.False(arena.Data.badState);
        arena.Use(enemy, Effect(SkillEffectType.AddBuff, 2, (int)eStatusType.PATK, 0, 500), friend);
        arena.Use(friend, Help(Effect(SkillEffectType.Recover, 1, 100)), friend);
        enemy.HP = 300;
        arena.Use(friend, Hit(500), enemy);

        var data = arena.Data;
        // The hit of 500 on 300 HP counts in full, with 200 as overkill. The enemy's second skill
        // deals no damage but still counts as an attack, and healing does not reduce the damage
        // taken.
        Assert.Equal((200, 500, 500, 70, 2),
            (data.overkill, data.totalDamage, data.raidDamage, data.takenTotalDamage, data.totalEnemyAttack));
        Assert.True(data.badState && data.recover);
    }

    /// <summary>
    /// With 1000 HP at most, a loss of 400 is the first to flinch critically, and 300 HP or less is
    /// fainting. The stance is that after the change, so 310 - 10 already faints. Damage to the
    /// fallen and healing at full HP move nothing.
    /// </summary>
    [Theory]
    [InlineData(1000, -400, "Idle FlinchCritical")]
    [InlineData(1000, -399, "Idle Flinch")]
    [InlineData(250, -10, "Fainting Flinch")]
    [InlineData(310, -10, "Fainting Flinch")]
    [InlineData(100, -500, "Down")]
    [InlineData(0, -10, "")]
    [InlineData(0, 200, "WakeUpFainting")]
    [InlineData(0, 500, "WakeUp")]
    [InlineData(290, 50, "FaintingToIdle")]
    [InlineData(1000, 50, "")]
    public void A_change_of_HP_has_its_motion(int hp, int change, string motions)
    {
        var unit = arena.Friend(Plain with { MaxHP = 1000 });
        unit.HP = hp;
        var result = change < 0 ? unit.SubtractHP(-change, null) : unit.AddHP(change);
        Assert.Equal(Math.Clamp(hp + change, 0, 1000), unit.HP);
        Assert.Equal(motions, string.Join(" ", result.command.All<PlayMotion>().Select(motion => motion.Animation)));
    }

    [Fact]
    public void Who_falls_loses_buffs_states_and_resistances()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        Buff(enemy, eStatusType.PATK, 500);
        AddState.AddStateFreezeImmediately(enemy, 3);
        enemy.Resists.Wind.Set(3, new(300));

        var shown = arena.Use(friend, Hit(20000), enemy);

        // The fall puts the attack back to 1000 and the resistance to 0, although both effects had
        // turns left.
        Assert.Equal((1000, 0), (enemy.Params.PATK.Value, enemy.Resists.Wind.Value.Int));
        Assert.Equal(VFXID.Freeze, Assert.Single(shown.All<StopVFX>()).Started.VfxID);
        // The killer is passed along as User, and no other effect may be played.
        Assert.Equal(new(enemy, VFXID.Disappear, User: friend), Assert.Single(shown.All<PlayVFX>()));
    }
}
