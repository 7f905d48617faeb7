/*
 * Checks which skill and target enemies and automatically played heroines choose. A test adds its
 * units to the arena, gives an enemy a passive whose numbers say when its special skills come, and
 * asks the chooser action by action. The chooser is made on the first ask and takes the battle
 * with it, so the units have to be there by then. Where breaks and turns matter, the test itself
 * runs CharacterInputBegin before the ask and TurnEnd after it. Without loaded numbers the dice
 * give the middle, which makes ordinary choices predictable.
 */
using Nerith.Battle.Algo;
using static Nerith.Battle.SkillEnemyPassiveEffectType;
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class ChooserTests
{
    /// <summary>
    /// The id of each skill equals its slot, so tests can read the slot straight from the input.
    /// </summary>
    static readonly CharacterData fourSkills =
        Plain with { Skills = [.. Enumerable.Range(0, 4).Select(slot => Skill(Hit(1)) with { SkillID = slot })] };

    readonly Arena arena = new();

    AlgoManager Chooser => field ??= new(arena.Battle);

    /// <summary>
    /// An enemy's charge grows with each ask and not with the turn number, which stays at 1 here.
    /// </summary>
    UseSkillInput Ask(ICharacterStatus enemy)
    {
        arena.Data.currentTurnNum = 1;
        var input = Chooser.GetEnemiesInput(enemy);
        Chooser.ClearEnemiesInput(enemy);
        return input;
    }

    /// <summary>
    /// The first value is the number of actions and the second the slot: 3 and 2 give slot 2 at the
    /// actions 3 and 6. The special slot is kept out of ordinary choices even if the count is 0,
    /// and the middle of 0, 1 and 3 is 1. If the slot is lacking, the passive is passed over, and
    /// the middle of all four is 2.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3, 2 }, 1, 1, 2, 1, 1, 2)]
    [InlineData(new[] { 0, 2 }, 1, 1, 1)]
    [InlineData(new[] { 1, 9 }, 2, 2)]   // a slot that it lacks
    [InlineData(new[] { 1 }, 2, 2)]   // too few values
    public void A_special_skill_comes_every_so_many_actions_and_never_otherwise(int[] values, params int[] slots)
    {
        arena.Friend();
        var enemy = arena.Enemy(fourSkills);
        enemy.EnemyPassive = new(SpecialAction_Turn, values);
        Assert.Equal(slots, slots.Select(_ => Ask(enemy).skill.Data.SkillID).ToArray());
    }

    [Fact]
    public void A_great_blow_at_one_heroine_names_her_an_action_before_and_falls_on_her_unless_somebody_steps_in()
    {
        var friends = Enumerable.Range(0, 4).Select(_ => arena.Friend()).ToList();
        var enemy = arena.Enemy(fourSkills);
        // Every second action is slot 1, so the asks go in pairs: the first names the aim, the
        // second strikes and clears it.
        enemy.EnemyPassive = new(SpecialAction_Turn, 2, 1);
        HashSet<ICharacterStatus> named = [];
        for (var luck = 0; luck < 4; luck++)
        {
            arena.Dice.Load(luck);
            Ask(enemy);
            var aim = enemy.EnemyPassive.Aim!;
            named.Add(aim);
            Assert.Same(aim, Ask(enemy).selectedTarget);
            Assert.Null(enemy.EnemyPassive.Aim);
        }
        Assert.True(named.Count > 1);

        Ask(enemy);
        var protector = friends.First(friend => friend != enemy.EnemyPassive.Aim);
        AddState.AddStateProvokeImmediately(protector, 3, 1000);
        Assert.Same(protector, Ask(enemy).selectedTarget);

        Ask(enemy);
        // If the named heroine falls before the blow, it has to find somebody who is still alive.
        enemy.EnemyPassive.Aim!.HP = 0;
        Assert.True(Ask(enemy).selectedTarget.IsAlive());
    }

    /// <summary>At first at every third action, and at every second once it had less than half of its HP; never twice in a row.</summary>
    [Theory]
    [InlineData(new[] { 900, 900, 900, 400, 400, 400, 400 }, 0, 0, 3, 0, 3, 0, 3)]
    [InlineData(new[] { 900, 400, 400, 900, 900 }, 0, 3, 0, 3, 0)]
    public void A_wounded_monster_may_use_its_special_skill_more_often(int[] shares, params int[] slots)
    {
        arena.Friend();
        var boss = arena.Enemy(fourSkills with { MaxHP = 8_000_000 });
        // The third value is a share of HP in thousandths, the fourth the shorter count below it.
        // In the second case HP return to 900, yet the skill comes again two actions after the
        // last, so the shorter count stays once it has been reached.
        boss.EnemyPassive = new(SpecialAction_Turn, 3, 3, 500, 2);
        Assert.Equal(slots.Select(static slot => slot == 3), shares.Select(share =>
        {
            boss.HP = share * 8000;
            // The forecast has to be read first, since asking uses up the action; a tuple is
            // evaluated from left to right.
            var (isNext, used) = (boss.IsSpecialActionNext(), Ask(boss).skill.Data.SkillID);
            Assert.Equal(isNext, used == 3);
            return isNext;
        }));
    }

    /// <summary>Whoever is broken loses an action, and has to charge from the beginning after it.</summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(2, 5)]
    [InlineData(3, 6)]   // it was about to come
    [InlineData(4, 3, 7)]
    public void A_break_takes_all_that_a_monster_has_charged(int broken, params int[] special)
    {
        arena.Friend();
        var boss = arena.Enemy(fourSkills);
        boss.EnemyPassive = new(SpecialAction_Turn, 3, 3);
        List<int> seen = [];
        // With a count of 3, a break at action 2 wastes that action and charging starts at 3, so
        // the skill comes at 5. A break at 4 comes after the skill at 3, and 5, 6 and 7 lead to
        // the next.
        for (var action = 1; action <= 7; action++)
        {
            boss.Events.CharacterInputBegin.Execute();
            // 100 is the whole break point total of Plain, so one call breaks the boss.
            if (action == broken)
                boss.SubtractBreakPoint(100, null);
            Assert.Equal(action == broken, boss.IsBroken());
            var isNext = boss.IsSpecialActionNext();
            if (isNext)
                seen.Add(action);
            var used = Ask(boss).skill.Data.SkillID;
            // A broken boss still gets an input, but its skill is not compared with the forecast.
            Assert.True(boss.IsBroken() || isNext == (used == 3));
            boss.Events.TurnEnd.Execute();
        }
        // Only the first ones are compared: after a break at action 1 the skill comes at 4 and
        // again at 7.
        Assert.Equal(special, seen.Take(special.Length));
    }

    /// <summary>Whoever is broken loses a turn, and rises with the blow at whom it has named.</summary>
    [Theory]
    [InlineData(SpecialAction_Turn, new[] { 3, 3, 0, 0, 1 })]
    [InlineData(SpecialAction_HP, new[] { 0, 0, 0, 0, 0, 0, 3, 3, 1 })]
    public void A_break_spurs_some_monsters_on(SkillEnemyPassiveEffectType type, int[] values)
    {
        arena.Friend();
        arena.Friend();
        var (broken, mate, calm) = (arena.Enemy(fourSkills), arena.Enemy(fourSkills), arena.Enemy(fourSkills));
        // The closing 1 in the values makes these two answer a break; calm lacks it.
        broken.EnemyPassive = new(type, values);
        mate.EnemyPassive = new(type, values);
        calm.EnemyPassive = new(SpecialAction_Turn, 3, 3);

        broken.SubtractBreakPoint(100, null);
        AlgoManager.AnswerBreak(arena.Battle.Status);
        // The mate is ready at once. The broken one has its aim already but is not ready before
        // its lost turn has ended.
        Assert.Equal([false, true, false], new[] { broken, mate, calm }.Select(static enemy => enemy.IsSpecialActionNext()));
        Assert.Equal(3, Ask(mate).skill.Data.SkillID);

        var aim = broken.EnemyPassive.Aim;
        Assert.NotNull(aim);
        Ask(broken);
        broken.Events.TurnEnd.Execute();
        Assert.True(broken.IsSpecialActionNext());
        broken.Events.CharacterInputBegin.Execute();
        var risen = Ask(broken);
        Assert.Equal((3, aim), (risen.skill.Data.SkillID, risen.selectedTarget));
    }

    /// <summary>It comes at whoever has felled one of its side, even if it can't move at once.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_mourns_turns_on_the_one_who_has_felled_its_own(bool isStunned)
    {
        ICharacterStatus[] party = [arena.Friend(), arena.Friend(), arena.Friend()];
        var (mother, calm) = (arena.Enemy(fourSkills), arena.Enemy(fourSkills));
        arena.Enemy().HP = 0;
        // The two differ in the tenth value alone, and only the one with a 3 there answers the
        // fall, which also ends its break.
        mother.EnemyPassive = new(SpecialAction_HP, 0, 0, 0, 0, 0, 0, 2, 2, 1, 3);
        calm.EnemyPassive = new(SpecialAction_HP, 0, 0, 0, 0, 0, 0, 2, 2, 1);

        mother.SubtractBreakPoint(100, null);
        AlgoManager.AnswerFall(arena.Battle.Status, party[1]);
        Assert.False(mother.IsBroken());
        Assert.Equal([true, false], new[] { mother, calm }.Select(static enemy => enemy.IsSpecialActionNext()));
        if (isStunned)
        {
            // An ask while stunned must not use up the blow: once the state is gone it still
            // comes, at the same heroine.
            AddState.AddStateStunImmediately(mother, 1);
            Ask(mother);
            mother.States.RemoveAllStates();
        }
        var answer = Ask(mother);
        Assert.Equal((3, party[1]), (answer.skill.Data.SkillID, answer.selectedTarget));
    }

    [Fact]
    public void What_is_set_off_after_the_last_friend_has_moved_waits_until_one_could_see_it_coming()
    {
        arena.Friend();
        var stone = arena.Enemy(fourSkills);
        stone.EnemyPassive = new(SpecialAction_HP, 700, 3, 0, 3, 0, 3, 3, 3, 2);
        // What Foresee has found holds until it is called again. HP drop to 5000 of 10000 after
        // the call, below the stage at 700 thousandths, but the skill has to wait for the next
        // call.
        AlgoManager.Foresee(arena.Battle.Status);
        stone.HP /= 2;
        Assert.NotEqual(3, Ask(stone).skill.Data.SkillID);

        AlgoManager.Foresee(arena.Battle.Status);
        Assert.Equal(3, Ask(stone).skill.Data.SkillID);
    }

    [Theory]
    [InlineData(new[] { 800, 699, 699, 500, 499, 299, 1 }, 0, 1, 0, 0, 2, 3, 0)]
    [InlineData(new[] { 800, 250, 600, 400 }, 0, 3, 0, 0)]
    public void Each_stage_of_HP_fires_once_and_only_the_deepest(int[] shares, params int[] slots)
    {
        arena.Friend();
        var boss = arena.Enemy(fourSkills with { MaxHP = 8_000_000 });
        // The values are pairs of a share and a slot. HP must be strictly below the share, so 500
        // fires nothing and 499 fires slot 2. A fall from 800 to 250 fires slot 3 only, and the
        // stages it skipped stay silent at 600 and 400 afterwards.
        boss.EnemyPassive = new(SpecialAction_HP, 700, 1, 500, 2, 300, 3);
        Assert.Equal(slots, shares.Select(share =>
        {
            boss.HP = share * 8000;
            return Ask(boss).skill.Data.SkillID;
        }).ToArray());
    }

    /// <summary>
    /// What has been charged comes when it was announced, and a stage that is due waits for it. A stage and a break take the charge.
    /// </summary>
    [Theory]
    [InlineData(new[] { 900, 900, 900, 900, 900, 900 }, 0, 0, 0, 3, 0, 0, 3)]
    [InlineData(new[] { 900, 900, 699, 699, 699, 699, 699, 400 }, 0, 0, 0, 3, 1, 0, 0, 3, 2)]
    [InlineData(new[] { 900, 900, 900, 900, 900, 900 }, 2, 0, 0, 0, 0, 3, 0)]
    public void Who_has_stages_may_also_charge_for_another_skill(int[] shares, int broken, params int[] slots)
    {
        arena.Friend();
        var boss = arena.Enemy(fourSkills with { MaxHP = 8_000_000 });
        // After three stages come a count and its slot. In the second case the charge is due at
        // action 3, just when HP go below 700, so slot 3 comes first and the stage's slot 1 at
        // action 4. That restarts the count, and 5, 6 and 7 lead to slot 3 again.
        boss.EnemyPassive = new(SpecialAction_HP, 700, 1, 500, 2, 300, 2, 3, 3);
        Assert.Equal(slots, shares.Select((share, action) =>
        {
            boss.HP = share * 8000;
            boss.Events.CharacterInputBegin.Execute();
            // action starts from 0 and broken from 1, so 0 stands for no break at all.
            if (action + 1 == broken)
                boss.SubtractBreakPoint(100, null);
            var (isNext, used) = (boss.IsSpecialActionNext(), Ask(boss).skill.Data.SkillID);
            Assert.Equal(isNext, used == 3);
            boss.Events.TurnEnd.Execute();
            return used;
        }).ToArray());
    }

    [Fact]
    public void A_stage_of_HP_waits_for_who_is_broken()
    {
        arena.Friend();
        var boss = arena.Enemy(fourSkills);
        boss.EnemyPassive = new(SpecialAction_HP, 700, 1);
        boss.HP /= 2;
        boss.SubtractBreakPoint(100, null);
        Assert.NotEqual(1, Ask(boss).skill.Data.SkillID);

        // The lost turn has to end and the next one begin before the stage can fire.
        boss.Events.TurnEnd.Execute();
        boss.Events.CharacterInputBegin.Execute();
        Assert.Equal(1, Ask(boss).skill.Data.SkillID);
    }

    [Fact]
    public void A_monster_with_one_ready_skill_uses_its_first()
    {
        arena.Friend();
        var enemy = arena.Enemy(fourSkills);
        // Only slot 3 stays ready, and yet the first skill is expected, although it is cooling
        // down.
        foreach (var skill in enemy.Skills[..3])
            skill.CoolTime.Begin();
        Assert.Same(enemy.Skills[0], Ask(enemy).skill);
    }

    [Fact]
    public void A_monster_revives_only_when_one_has_fallen()
    {
        var revive = Help(Effect(SkillEffectType.Resurrection, 500)) with
        {
            TargetCondition = SkillTargetConditionType.HP_Equal_Zero
        };
        var friend = arena.Friend();
        var healer = arena.Enemy(Plain with { Skills = [Attack, revive] });
        var other = arena.Enemy();
        Assert.Same(friend, Ask(healer).selectedTarget);
        other.HP = 0;
        Assert.Same(other, Ask(healer).selectedTarget);
    }

    [Theory]
    [InlineData(true, "F1")]
    [InlineData(false, null)]   // it lets its turn pass
    public void A_monster_that_stands_alone_does_not_help_others(bool canAttack, string? target)
    {
        arena.Friend();
        var cover = Help(Effect(SkillEffectType.AddState, (int)StateType.Provoke, 1000)) with { TargetIncludeOwn = SkillTargetIncludeOwn.No };
        var enemy = arena.Enemy(Plain with { Skills = canAttack ? [cover, Attack] : [cover] });
        // Slot 0 is due at every action, but cover may not be aimed at its own user and there is
        // no other enemy. So the attack takes its place, or without one the target stays null.
        enemy.EnemyPassive = new(SpecialAction_Turn, 1, 0);

        var input = Ask(enemy);
        input.Execute(arena.Battle, out _);

        Assert.Equal(target, input.selectedTarget?.ToString());
    }

    [Theory]
    [InlineData(BattleType.Normal, 1000, "F1")]
    [InlineData(BattleType.Normal, 0, "F2")]
    [InlineData(BattleType.PvP, 1000, "F1")]
    [InlineData(BattleType.PvP, 0, "F2")]
    public void Provoking_draws_attacks_on_one(BattleType type, int rate, string target)
    {
        // Type can be set only at creation, so this arena hides the field, and Chooser, which
        // belongs to the field, is not used.
        var arena = new Arena { Type = type };
        var provoker = arena.Friend();
        arena.Friend();
        var enemy = arena.Enemy();
        // At rate 0 the provocation draws nobody, and the middle of two friends is F2.
        AddState.AddStateProvokeImmediately(provoker, 2, rate);
        Assert.Equal(target, new AlgoManager(arena.Battle).GetEnemiesInput(enemy).selectedTarget!.ToString());
    }

    [Theory]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.Recover, 5000, "F2")]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.Recover, 5001, "E2")]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.Resurrection, 0, "F2")]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.Resurrection, 1, "E2")]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.RemoveBadState, 1, "E2")]
    [InlineData(AutoType.On_SkillOn, SkillEffectType.AddBuff, 1, "F1")]
    [InlineData(AutoType.On_SkillOff, SkillEffectType.Recover, 1, "E2")]
    public void Automatic_play_helps_only_where_help_is_needed(AutoType auto, SkillEffectType help, int allyHP, string target)
    {
        // The target F2 means that the ally was helped, E2 that the unit attacked, since E1 has
        // fallen. Recovery is used at 5000 of 10000 HP but not at 5001.
        var unit = arena.Friend(Plain with { Skills = [Attack, Help(Effect(help))] });
        arena.Friend().HP = allyHP;
        arena.Enemy().HP = 0;
        arena.Enemy();
        arena.Battle.AutoType = auto;
        arena.Dice.Load(0);   // the help is tried first

        Assert.Equal(target, Chooser.GetFriendAutoInput(unit).Input.selectedTarget!.ToString());
    }

    /// <summary>Whatever chance would try first.</summary>
    [Theory]
    [InlineData(StateType.None, true)]
    [InlineData(StateType.Reflection, true)]   // nothing else breaks it
    [InlineData(StateType.ReflectAll, false)]
    [InlineData(StateType.Barrier, false)]
    public void Automatic_play_keeps_its_skills_from_who_would_throw_them_back_or_is_closed(StateType state, bool usesSkill)
    {
        var enemy = arena.Enemy();
        if (state != StateType.None)
            arena.Use(enemy, Inflict(state, 900, 1) with { Range = SkillEffectRangeType.Self }, enemy);
        // The second entry is false in each case, because the attack is taken when chance tries
        // the skill last.
        Assert.Equal([usesSkill, false], Chosen(Skill(Hit(2000))).Select(static skill => skill != 0));
    }

    [Fact]
    public void Automatic_play_lets_sleepers_sleep_and_prefers_elements_that_hurt()
    {
        arena.Enemy(Plain with { Element = eElementType.Water });
        var sleeper = arena.Enemy();
        var onAll = Skill(Hit(2000) with { Range = SkillEffectRangeType.All });
        Assert.Contains(1, Chosen(onAll));
        AddState.AddStateSleepImmediately(sleeper, rate: 1000, turn: 3);
        Assert.Equal([0, 0], Chosen(onAll));

        var (fire, wind) = (Hit(2000) with { Element = eElementType.Fire }, Hit(2000) with { Element = eElementType.Wind });
        // Against water the fire skill in slot 1 gives way while wind is at hand, but it is still
        // used if it is the only one.
        Assert.DoesNotContain(1, Chosen(Skill(fire), Skill(wind)));
        Assert.Contains(1, Chosen(Skill(fire)));
    }

    [Fact]
    public void Automatic_play_helps_before_it_strikes()
    {
        arena.Enemy();
        arena.Friend().HP = 2000;
        Assert.Equal([1, 1], Chosen(Help(Effect(SkillEffectType.Recover))));
    }

    /// <summary>The slots that a heroine chooses, if chance tries the first skill first and if it tries it last.</summary>
    int[] Chosen(params SkillData[] skills)
    {
        // Each call adds another heroine. Once the battle exists she is not on its lists and is
        // only asked for her choice.
        var heroine = arena.Friend(Plain with { Skills = [Attack, .. skills] });
        arena.Battle.AutoType = AutoType.On_SkillOn;
        return
        [
            .. new[] { 0, 1 }.Select(luck =>
            {
                arena.Dice.Load(luck);
                return Array.IndexOf(heroine.Skills, Chooser.GetFriendAutoInput(heroine).Input.skill);
            })
        ];
    }

    [Theory]
    [InlineData(4000, "F2")]
    [InlineData(6000, "E1")]
    public void A_program_puts_help_before_a_skill_that_came_earlier(int allyHP, string target)
    {
        var unit = arena.Friend(Plain with { Skills = [Attack, Help(Effect(SkillEffectType.Recover))] });
        arena.Friend().HP = allyHP;
        arena.Enemy();
        // The attack stands in slot 0, so taking the first usable skill would never heal F2.
        Assert.Equal(target, new PlayerProgram(arena.Battle).GetInput(unit)!.selectedTarget!.ToString());
    }

    [Theory]
    [InlineData(0, 1, "E2")]
    [InlineData(1, 0, "F1")]
    public void Paired_bosses_summon_each_other_back(int partnerHP, int slot, string target)
    {
        var arena = new Arena { Type = BattleType.Raid };
        arena.Friend();
        var boss = arena.Enemy(
            Plain with { CharacterID = 107, Skills = [Attack, Help(Effect(SkillEffectType.Summons))] });
        arena.Enemy(Plain with { CharacterID = 108 }).HP = partnerHP;
        var inputs = new InputList();

        new EnemyProgram(arena.Battle).GetEnemiesInput(boss, arena.Battle.Status.Enemies.Statuses, inputs);

        // Exactly one input may be queued, so the second Dequeue has to fail.
        Assert.True(inputs.Dequeue(out var input) && !inputs.Dequeue());
        Assert.Equal(
            (boss.Skills[slot], target), (((UseSkillInput)input).skill, ((UseSkillInput)input).selectedTarget!.ToString()));
    }

    [Fact]
    public void In_a_battle_of_another_type_summoners_keep_each_other_standing_and_the_rest_share_a_script()
    {
        var arena = new Arena { Type = (BattleType)9 };
        arena.Friend();
        var summons = Help(Effect(SkillEffectType.Summons));
        var summoner = arena.Enemy(Plain with { CharacterID = 20113, Skills = [summons, Attack] });
        var partner = arena.Enemy(Plain with { CharacterID = 20123 });
        ICharacterStatus[] others = [arena.Enemy(fourSkills), arena.Enemy(fourSkills)];
        var chooser = new AlgoManager(arena.Battle, ai: "2, 9,-1");

        Assert.Same(summoner.Skills[1], chooser.GetEnemiesInput(summoner).skill);
        partner.HP = 0;
        // With the partner down, the summons replaces the attack, and executing it brings the
        // partner back with full HP.
        chooser.GetEnemiesInput(summoner).Execute(arena.Battle, out _);
        Assert.Equal(0, partner.Lost());
        // The script has one position for both units: 2, then 9 ending at the last slot 3, then -1
        // ending at slot 0, then 2 again. The summoner's two choices before have not moved it on.
        Assert.Equal([2, 3, 0, 2],
            others.Concat(others).Select(unit => chooser.GetEnemiesInput(unit).skill.Data.SkillID).ToArray());
    }
}
