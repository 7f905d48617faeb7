/*
 * Plays small battles through BattleLoop and checks the steps it yields: who is picked, what is
 * executed and how the battle ends. A test puts units into the arena, where they are called F1, F2
 * or E1, E2 in the order they were added, then pulls from Steps or Picks, or calls Play. The loop
 * advances only as steps are pulled, so a driver can change speeds, answer a question or retire at
 * an exact moment, and an early Take or First leaves the rest unplayed.
 */
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class LoopTests
{
    readonly Arena arena = new();

    /// <summary>
    /// Built on first use and then kept, so that Ahead, Retire and ActionFailed reach the same loop
    /// that Steps is running.
    /// </summary>
    BattleLoop Loop => field ??= new(arena.Battle);

    static CharacterData Speed(int speed) => Plain with { Agility = speed };

    static MissionData Mission(MissionCondition condition) => new("", (int)condition, 0, false, default, 0, 0, 0);

    /// <summary>Who is picked in the first turn.</summary>
    string Picks(Action<BattleStep>? driver = null) => string.Join(" ",
        Steps(driver).TakeWhile(step => step is not TurnCompleted).OfType<UnitPicked>().Select(pick => pick.Actor));

    /// <summary>
    /// The driver sees a step before the test does and before the loop moves on, so whatever it
    /// changes already counts for the next step. Nothing runs until the result is enumerated.
    /// </summary>
    IEnumerable<BattleStep> Steps(Action<BattleStep>? driver = null)
    {
        foreach (var step in Loop.Run())
        {
            driver?.Invoke(step);
            yield return step;
        }
    }

    /// <summary>
    /// Two blows of 5000 fell an enemy of 10000 HP. Turn 1 therefore runs in full, with a
    /// CommandWanted for the friend only, while turn 2 breaks off at WaveWon and has no
    /// TurnCompleted.
    /// </summary>
    [Fact]
    public void The_steps_of_a_battle_come_in_their_order()
    {
        arena.Friend(Plain with { PAttack = 5000 });
        arena.Enemy(Plain with { InitialMaxBreakPoint = 1000 });
        Assert.Equal(
            "WaveOpens TurnStarts UnitPicked WaveFirstMove CommandWanted CommandChosen ActionExecuted ActionDone " +
            "UnitPicked CommandChosen ActionExecuted ActionDone TurnCompleted " +
            "TurnStarts UnitPicked CommandWanted CommandChosen ActionExecuted ActionDone WaveWon BattleWon",
            string.Join(" ", Steps().Select(step => step.GetType().Name)));
    }

    [Fact]
    public void The_fastest_is_next_friends_before_enemies_and_the_fallen_keep_their_place()
    {
        arena.Enemy(Speed(90));
        arena.Enemy(Speed(100));
        arena.Friend(Speed(90));
        arena.Friend(Speed(90)).HP = 0;
        var slow = arena.Friend(Speed(10));
        arena.Friend(Speed(120));

        // Rates are in thousandths: once E2 has acted, F3 rises from 10 to 10 * (1 + 9) = 100 and
        // passes those who wait with 90. Among these F1 and F2 come before E1, and F2 is picked
        // although it has no HP.
        Assert.Equal("F4 E2 F3 F1 F2 E1", Picks(step =>
        {
            if (step is ActionDone { Actor.Team: Team.Enemy })
                Buff(slow, eStatusType.SPD, 9000);
        }));
    }

    [Fact]
    public void Who_is_announced_as_next_acts_next_whatever_has_changed_the_speeds()
    {
        // Without attack nobody falls, so the five units can go on for 200 picks, which is 40
        // turns.
        ICharacterStatus[] units = [.. new[] { 100, 95, 60 }.Select(speed => arena.Friend(Speed(speed) with { PAttack = 0 })),
            .. new[] { 98, 90 }.Select(speed => arena.Enemy(Speed(speed) with { PAttack = 0 }))];
        var luck = new Random(1);
        ICharacterStatus? next = null;
        List<string> announced = [], picked = [];
        // The count is asked before each step is handled, so the battle stops right after the
        // 200th pick and both lists have the same length.
        foreach (var step in Steps().TakeWhile(_ => picked.Count < 200))
            if (step is UnitPicked pick)
            {
                picked.Add($"{pick.Actor}");
                // Nothing has been announced before the first pick, so that one is compared with
                // itself.
                announced.Add($"{next ?? pick.Actor}");
            }
            else if (step is ActionDone)
            {
                Buff(units[luck.Next(units.Length)], eStatusType.SPD, luck.Next(-400, 600), id: luck.Next(1, 4), turns: luck.Next(1, 4));
                // At ActionDone the unit that has just acted is still the first in Ahead, so the
                // next one is at index 1. It is read after the buff, since a changed speed may
                // change the answer.
                next = Loop.Ahead.ElementAt(1);
            }
        Assert.Equal(announced, picked);
    }

    [Fact]
    public void The_order_of_the_next_turn_is_known_though_speeds_run_out_before_it()
    {
        var slow = arena.Friend(Speed(80) with { PAttack = 0 });
        arena.Friend(Speed(100) with { PAttack = 0 });
        arena.Enemy(Speed(90) with { PAttack = 0 });
        // 80 * 1.5 = 120 puts F1 first in turn 1. The buff lasts one turn, so in turn 2 F1 is back
        // at 80 and comes last.
        Buff(slow, eStatusType.SPD, 500, turns: 1);
        List<string> ahead = [], picked = [];
        foreach (var pick in Steps().OfType<UnitPicked>().Take(6))
        {
            picked.Add($"{pick.Actor}");
            // Ahead is read once, at the first pick, while the buff still holds. It must list six
            // units, the whole of this turn and the next, and foresee that F1 drops back.
            if (ahead.Count == 0)
                ahead.AddRange(Loop.Ahead.Select(static unit => $"{unit}"));
        }
        Assert.Equal("F1 F2 E1 F2 E1 F1", string.Join(" ", picked));
        Assert.Equal(picked, ahead);
    }

    /// <summary>
    /// The percentage is tested against the arena's dice, for which 51 is enough and 50 is not. A
    /// broken enemy keeps its single pick but gets no streak, even at 100 percent.
    /// </summary>
    [Theory]
    [InlineData(3, 100, false, "E1 E1 E1 F1")]
    [InlineData(3, 51, false, "E1 E1 E1 F1")]
    [InlineData(3, 50, false, "E1 F1")]
    [InlineData(1, 100, false, "E1 F1")]
    [InlineData(3, 100, true, "E1 F1")]
    public void An_enemy_may_act_several_times_unless_it_is_broken(int streak, int percent, bool isBroken, string picks)
    {
        arena.Friend();
        var enemy = arena.Enemy(Speed(200));
        enemy.EnemyPassive = new(SkillEnemyPassiveEffectType.MultiAction, streak, percent);
        enemy.SubtractBreakPoint(isBroken ? 100 : 0, null);
        Assert.Equal(picks, Picks());
    }

    [Fact]
    public void A_streak_stays_the_enemys_when_somebody_overtakes_it()
    {
        var friend = arena.Friend();
        arena.Enemy(Speed(200)).EnemyPassive = new(SkillEnemyPassiveEffectType.MultiAction, 3, 100);
        // F1 gets in after the first action of the streak. The two actions that E1 has left are
        // neither lost nor put off to the next turn.
        Assert.Equal("E1 F1 E1 E1", Picks(step =>
        {
            if (step is ActionDone)
                Buff(friend, eStatusType.SPD, 5000);
        }));
    }

    /// <summary>F1 breaks. An exclamation mark stands behind whoever finds the enemy broken, and a minus behind its lost turns.</summary>
    [Theory]
    [InlineData(130, 120, 100, 1, "F1 F2! E1- F1! F2! E1 F1 F2!")]
    [InlineData(120, 130, 100, 1, "F2 F1 E1- F2! F1! E1 F2 F1")]
    [InlineData(120, 130, 200, 1, "E1 F2 F1 E1- F2! F1! E1 F2")]
    [InlineData(130, 0, 100, 1, "F1 E1- F1! E1 F1 E1- F1! E1")]
    [InlineData(130, 0, 100, 2, "F1 E1- F1! E1 E1 F1 E1- F1!")]
    public void Who_is_broken_loses_one_turn_and_lies_open_until_the_next_begins(int breaker, int other, int speed, int streak, string actions)
    {
        arena.Friend(Speed(breaker) with { Skills = [Attack with { Effects = [Effect(SkillEffectType.ApplyBreak, 1000)] }] });
        // A speed of 0 stands for no second friend. With one, her blows do no damage, so that the
        // order alone is at stake.
        if (other > 0)
            arena.Friend(Speed(other) with { PAttack = 0 });
        var enemy = arena.Enemy(Speed(speed));
        enemy.EnemyPassive = new(SkillEnemyPassiveEffectType.MultiAction, streak, 100);
        // Select runs as each step is pulled, so IsBroken is read at the moment of choosing. In
        // the first row F1 chooses before the break and has no mark, F2 finds E1 broken, E1 loses
        // its turn, and both friends still find it open in turn 2 until E1 acts again. In the
        // third row E1 has already acted when it is broken, so the loss falls in the next turn.
        Assert.Equal(actions, string.Join(" ", Steps().OfType<CommandChosen>().Select(chosen => chosen.Actor
            + (!enemy.IsBroken() ? "" : chosen.Actor == enemy ? "-" : "!")).Take(8)));
    }

    [Fact]
    public void An_enemy_that_bursts_wins_the_wave_like_any_other_that_falls()
    {
        var friend = arena.Friend();
        // After its hit the skill takes 1000 thousandths of the user's own maximum, which is all
        // of its HP.
        var burst = Skill(Hit(1000), Effect(SkillEffectType.ApplyDamage, (int)DamageType.ByMaxHP, 1000) with
        {
            Target = SkillEffectTargetType.Self, Range = SkillEffectRangeType.Self
        });
        arena.Enemy(Plain with { Skills = [burst] });
        // Both missions ask how the last enemy fell. Here no friend struck that blow, and the
        // battle must still reach its win.
        arena.Data.missionDatas = [Mission(MissionCondition.FinishByWeapon), Mission(MissionCondition.FinishByMagic)];
        Assert.Equal(new BattleWon(friend), Steps().Last());
        Assert.Equal(1000, friend.Lost());
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 4)]
    public void Companions_fall_with_their_boss(bool isBoss, int actions)
    {
        arena.Friend(Speed(200) with { PAttack = 20000 });
        arena.Enemy(Plain with { PAttack = 0, IsAccentHpBar = isBoss });
        var companion = arena.Enemy(Plain with { PAttack = 0 });
        // TakeWhile stops short of the action that fells the companion, hence the 1 added. Without
        // a boss these are F1 felling E1, the place of the fallen E1, E2, and F1 again: four. With
        // a boss the first blow takes both.
        Assert.Equal(actions, Steps().OfType<ActionExecuted>().TakeWhile(_ => companion.IsAlive()).Count() + 1);
        Assert.True(companion.IsDead());
    }

    /// <summary>E1 falls to the first blow. E2, which lies broken, rises from that at once; E3 inherits nothing.</summary>
    [Fact]
    public void Who_is_left_takes_up_what_the_fallen_has_left_behind()
    {
        // Turn 99 lies far beyond the three commands looked at, so the turn condition cannot be
        // what makes E2 use the known skill. Only the heir's passive carries the last value, and
        // this sets it apart from E3.
        const int never = 99, fallsSpurOn = 2;
        var known = Skill(Hit(1)) with { Name = "known" };
        arena.Friend(Speed(200) with { PAttack = 20000 });
        arena.Enemy(Speed(10));
        var heir = arena.Enemy(Speed(120) with { Skills = [Attack, known] });
        var other = arena.Enemy(Speed(110) with { Skills = [Attack, known] });
        heir.EnemyPassive = new(SkillEnemyPassiveEffectType.SpecialAction_Turn, never, 1, 0, 0, fallsSpurOn);
        other.EnemyPassive = new(SkillEnemyPassiveEffectType.SpecialAction_Turn, never, 1);
        // More than any break gauge can hold, so E2 is surely broken before the battle starts and
        // would lose its turn if the fall of E1 did not raise it.
        heir.SubtractBreakPoint(int.MaxValue, null);

        Assert.Equal(["F1 Unit", "E2 known", "E3 Unit"], Steps().OfType<CommandChosen>().Take(3)
            .Select(chosen => $"{chosen.Actor} {(chosen.Input.skill.Data.Name == known.Name ? known.Name : "Unit")}"));
        Assert.False(heir.IsBroken());
    }

    [Fact]
    public void The_assist_steps_in_once_and_leaves_the_actor_her_action()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        var assist = arena.Data.assist = new CharacterStatus(
            Team.Friend, 4, Plain with { Skills = [Attack, Skill(Hit(500)) with { Type = SkillType.Assist, SP = 99 }] }, arena.Dice)
        {
            AssistType = FriendAssistType.Available
        };

        Assert.Equal("F1 F1 E1", Picks(step =>
        {
            // The first question goes to the assist, after which she is no longer Available and F1
            // is picked again. The same answer to the second question must be refused, and F1 then
            // acts by the loop's own choice.
            if (step is CommandWanted question && assist.AssistType == FriendAssistType.Available)
                question.Answer(assist.Skills[1], enemy);
            else if (step is CommandWanted again)
                Assert.Throws<ArgumentException>(() => again.Answer(assist.Skills[1], enemy));
        }));
        // 500 from the assist and 1000 from the attack F1 still had.
        Assert.Equal(1500, enemy.Lost());
    }

    [Fact]
    public void A_raid_is_told_of_all_that_its_boss_has_lost_and_not_only_of_hits()
    {
        var friend = arena.Friend();
        var enemy = arena.Enemy();
        AddState.AddStatePoisonImmediately(enemy, friend, 3, DamageType.Fix, 70);
        AddState.AddStateBurnImmediately(enemy, friend, 3, 30);
        AddState.AddStateReflectAllImmediately(friend, 3, 500, DurationType.Turn);
        // First pulls steps up to the end of turn 1 and drops the rest of the battle.
        _ = Steps().First(static step => step is TurnCompleted);
        // Makes sure that burn or reflection has added to the hit of 1000 and the poison of 70.
        // Otherwise the comparison below would prove too little.
        Assert.True(enemy.Lost() > 1000 + 70, "Only the hit has hurt.");
        Assert.Equal(enemy.Lost(), arena.Data.raidDamage);
    }

    [Fact]
    public void An_error_in_a_rule_ends_the_action_and_the_battle_goes_on()
    {
        // The hit lands first, then the second effect throws. The 500 damage stays, and the enemy
        // still takes its turn.
        var broken = Skill(Hit(500), Effect(SkillEffectType.RecoverByDamage)) with { Type = SkillType.Normal };
        var friend = arena.Friend(Plain with { Skills = [broken] });
        var enemy = arena.Enemy();
        var failures = new List<Exception>();
        Loop.ActionFailed = (_, error) => failures.Add(error);
        Assert.Equal("F1 E1", Picks());
        Assert.IsType<NotImplementedException>(Assert.Single(failures));
        Assert.Equal((500, 1000), (enemy.Lost(), friend.Lost()));

        // Whoever does not take errors is to see them.
        Loop.ActionFailed = null;
        // The same loop is run a second time, so the wave number goes back to 0 for it to begin
        // with the wave again.
        arena.Data.currentWaveNum = 0;
        Assert.Throws<NotImplementedException>(() => Picks());
    }

    [Fact]
    public void Only_one_who_is_able_is_commanded_and_told_which_skills_have_a_target()
    {
        var cure =
            Help(Effect(SkillEffectType.RemoveDebuff, 1000)) with { TargetCondition = SkillTargetConditionType.Debuff };
        var able = arena.Friend(Plain with { Skills = [Attack, cure] });
        AddState.AddStateStunImmediately(arena.Friend(), 1);
        arena.Friend().HP = 0;
        arena.Enemy();
        arena.Battle.AutoType = AutoType.Off;

        // Stunned and fallen friends are asked as well, but with CanChoose false. Take(3) ends the
        // run before the enemy acts.
        Assert.Equal(
            [true, false, false], Steps().OfType<CommandWanted>().Take(3).Select(question => question.CanChoose).ToArray());
        // The cure needs a target with a debuff, and the stun of F2 does not count as one.
        Assert.Equal([true, false], able.Skills.Select(skill => skill.Selectable));
    }

    [Theory]
    [InlineData(typeof(WaveOpens), 0)]
    [InlineData(typeof(UnitPicked), 0)]
    [InlineData(typeof(CommandWanted), 0)]
    [InlineData(typeof(ActionExecuted), 1)]   // even though that action wins
    public void Retiring_ends_the_battle_once_and_starts_no_other_action(Type moment, int actions)
    {
        arena.Friend();
        // With 1 HP left the first action would win, so the last row shows that retiring during
        // that action overrules the win.
        arena.Enemy().HP = 1;
        var steps = Steps(step =>
        {
            if (step.GetType() == moment)
                Loop.Retire();
        }).ToList();

        Assert.Equal(actions, steps.OfType<ActionExecuted>().Count());
        Assert.Equal([new BattleLost(Defeat.Retired)], steps.Where(step => step is BattleLost or BattleWon or WaveWon));
    }

    /// <summary>
    /// Without attack neither side can fall, so only the limit ends the battle: turn 999 is
    /// completed, turn 1000 starts, and the loss follows with no pick between.
    /// </summary>
    [Fact]
    public void Nobody_acts_in_the_thousandth_turn()
    {
        arena.Friend(Plain with { PAttack = 0 });
        arena.Enemy(Plain with { PAttack = 0 });
        var steps = Steps().ToList();
        Assert.Equal([new TurnCompleted(999), new TurnStarts(1000), new BattleLost(Defeat.TurnLimit)], steps[^3..]);
        Assert.Equal((true, AutoType.Off), (arena.Battle.IsTurnOver, arena.Battle.AutoType));
    }

    /// <summary>
    /// Each side has 1 HP, and the enemy's counter fells the friend although the enemy falls too.
    /// With nobody standing, the loss goes before the win.
    /// </summary>
    [Fact]
    public void When_both_sides_fall_together_the_battle_is_lost()
    {
        var friend = arena.Friend(Plain with { Skills = [Skill(Hit(1000), Hit(1000))] });
        var enemy = arena.Enemy();
        friend.HP = enemy.HP = 1;
        AddState.AddStateCounterAttackImmediately(enemy, 1, 1000, DurationType.Times);
        Assert.Equal(new BattleLost(Defeat.Wiped), Steps().Last());
        Assert.Equal((0, 1), (enemy.HP, arena.Data.deadNum));
    }

    [Theory]
    [InlineData(typeof(WaveOpens), 0)]
    [InlineData(typeof(TurnCompleted), 1)]
    public void A_boss_that_others_felled_is_a_win(Type moment, int turns)
    {
        arena.Friend();
        var boss = arena.Enemy();
        Assert.IsType<BattleWon>(Steps(step =>
        {
            // The damage comes from outside any action, and the loop must notice it before it
            // starts another turn: the turn number stays 0 after WaveOpens and 1 after the first
            // TurnCompleted.
            if (step.GetType() == moment)
                boss.SubtractHP(50000, boss);
        }).Last());
        Assert.Equal(turns, arena.Data.currentTurnNum);
    }

    [Fact]
    public void No_fallen_friend_is_left_to_celebrate()
    {
        var standing = arena.Friend(Speed(120));
        // F2 is down from the start and her place comes after that of F1, so BattleWon must not
        // name her just for being the later friend.
        arena.Friend(Speed(110)).HP = 0;
        AddState.AddStatePoisonImmediately(arena.Enemy(), standing, 1, DamageType.Rate, 1000);
        Assert.Equal(new BattleWon(standing), Steps().Last());
    }

    [Fact]
    public void HP_sinks_with_a_maximum_that_runs_out()
    {
        var friend = arena.Friend();
        arena.Enemy(Plain with { PAttack = 0, Agility = 200 });
        Buff(friend, eStatusType.MaxHP, 500, turns: 1);
        // The buff lifts the maximum from 10000 to 15000 for one turn, and this fills it up. The
        // enemy does no damage, so what is lost after the turn is lost to the shrinking maximum.
        friend.AddHP(5000);
        Picks();
        Assert.Equal(10000, friend.HP);
    }

    [Theory]
    [InlineData("magic", MissionCondition.FinishByMagic, LastAttack.Int)]
    [InlineData("magic", MissionCondition.FinishByWeapon, LastAttack.WeaponSw + (int)eWeaponType.Spear)]
    [InlineData("magic", MissionCondition.FinishByBadState, LastAttack.Nomal)]
    [InlineData("poison", MissionCondition.FinishByBadState, LastAttack.BadState)]
    [InlineData("poison", MissionCondition.FinishByWeapon, LastAttack.Nomal)]
    [InlineData("mirror", MissionCondition.FinishByReflection, LastAttack.Reflect)]
    [InlineData("poison before a mirror", MissionCondition.FinishByReflection, LastAttack.Nomal)]
    [InlineData("through its mirror", MissionCondition.FinishByReflection, LastAttack.Nomal)]
    public void The_finishing_blow_is_noted_for_the_mission_that_asks(string how, MissionCondition asked, LastAttack noted)
    {
        // A magic attack made with a spear in hand: the same blow is noted as Int or as the
        // weapon, depending on what the mission asks.
        var friend = arena.Friend(Plain with
        {
            Skills = [Attack with { Category = SkillCategory.Magic }],
            Weapons = [new WeaponData(1, (int)eWeaponType.Spear, "")]
        });
        var enemy = arena.Enemy(Speed(200) with { MaxHP = 100, Skills = [Skill(Hit(1))] });
        arena.Data.missionDatas = [Mission(asked), Mission(MissionCondition.Win)];
        // Holds for "poison before a mirror" too, where the poison has to strike last.
        if (how.StartsWith("poison"))
            AddState.AddStatePoisonImmediately(enemy, friend, 1, DamageType.Fix, 100);
        if (how == "mirror")
            AddState.AddStateReflectionImmediately(friend, 1, 1000, DurationType.Times);
        if (how == "poison before a mirror")
        {
            // A weak reflection happens before the battle starts. It does not finish the enemy, so
            // the later death by poison must not be noted as Reflect.
            AddState.AddStateReflectionImmediately(friend, 2, 1, DurationType.Times);
            arena.Use(enemy, enemy.Skills[0], friend);
        }
        if (how == "through its mirror")
            AddState.AddStateReflectionImmediately(enemy, 1, 1000, DurationType.Times);

        // The tuple is evaluated from left to right, so the battle has been played when lastAttack
        // is read.
        Assert.Equal((BattleResult.Win, noted), (arena.Battle.Play(), arena.Data.lastAttack));
    }

    [Fact]
    public void The_log_has_a_line_for_each_action()
    {
        var venom = Skill(Hit(200) with { Element = eElementType.Water }, Inflict(StateType.Poison, 1000, 2, 50));
        arena.Friend(Plain with { Skills = [venom] });
        arena.Enemy(Plain with { MaxHP = 1000, Element = eElementType.Fire });
        var log = new StringWriter();
        arena.Battle.Play(log);
        // Water against fire doubles the 200 to 400. Each poison lasts two turns, so in turn 2 the
        // old and the new one take 50 each: 150 - 50 - 50 = 50. The literal has the line endings
        // of its source, the log plain line feeds, hence the replacement.
        Assert.Equal("""
            Wave 1: E1#1 1000/1000
              Turn 1
                F1 uses Skill: E1#1 -400 weak Poison = 600/1000
                (E1#1 -50 Poison = 550/1000)
                E1#1 uses Skill: F1 -1000 = 9000/10000
              Turn 2
                F1 uses Skill: E1#1 breaks -400 weak Poison = 150/1000
                (E1#1 -50 Poison -50 Poison = 50/1000)
                E1#1 loses the turn
              Turn 3
                F1 uses Skill: E1#1 -400 weak = down
            Won

            """.ReplaceLineEndings("\n"), log.ToString());
    }
}
