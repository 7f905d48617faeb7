/*
 * Plays battles put together by chance from the master tables, and checks the rules of play and
 * the game's data against each other. RandomBattle builds a battle from a seed, Driven runs its
 * loop and answers for the player, and the tests examine the steps that come out. The same seed
 * must give the same battle, which is what lets Log play a failed one again for the report. Two
 * tests read the tables without playing, and the last one plays the preset battle.
 */
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Rules.Tests;
using Does = Nerith.Battle.SkillPassiveEffectType;
using Trigger = Nerith.Battle.SkillPassiveTriggerType;

namespace Nerith.Battle.Tests;

/// <summary>The game's own heroines, cards and enemies, thrown together by chance.</summary>
public sealed class WorldTests
{
    /// <summary>
    /// The coverage asserts depend on this number. With fewer battles, or with more rows in the
    /// tables, a skill or enemy may go unmet without a rule being broken.
    /// </summary>
    const int Battles = 3000;

    static readonly MasterTables master = World.Tables;

    [Fact]
    public void Every_skill_passive_and_enemy_fights_to_an_end()
    {
        HashSet<int> skills = [], enemySkills = [], enemies = [], passives = [];
        HashSet<BattleResult> results = [];
        for (var seed = 0; seed < Battles; seed++)
        {
            var battle = RandomBattle(seed);
            var loop = new BattleLoop(battle);
            foreach (var action in Driven(loop, battle).OfType<ActionExecuted>())
            {
                // Checked after each action, so the failure comes at the first step that leaves a
                // value out of bounds.
                if (battle.Status.Characters.FirstOrDefault(IsOutOfBounds) is { } unit)
                    Assert.Fail($"{unit} is out of bounds in battle {seed}:\n{Log(seed)}");
                // A HeroineID above 0 marks a heroine, even one on the enemy's side in PvP.
                // Heroines' skills and enemies' skills come from separate tables, so their ids
                // must not be mixed in one set.
                foreach (var show in action.Commands.All<PlaySkill>())
                    (show.User.Data.HeroineID > 0 ? skills : enemySkills).Add(show.Skill.Data.SkillID);
                enemies.UnionWith(action.Actor.Data.HeroineID > 0 ? [] : [action.Actor.Data.CharacterID]);
            }

            // A raid's boss is meant for many, and may well outlast one party of healers.
            if (battle.IsTurnOver && battle.BattleType != BattleType.Raid)
                Assert.Fail($"Battle {seed} does not end:\n…{Log(seed)[^2000..]}");
            results.Add(loop.Result);
            // A passive counts as met when a friend carries it, whether or not it was triggered.
            passives.UnionWith(
                battle.BattleData.friends.SelectMany(friend => friend.Data.PassiveSkills).Select(passive => passive.SkillId));
        }

        // Both outcomes have to occur, and no third one may.
        Assert.Equal([BattleResult.Win, BattleResult.Lose], results.Order());
        Assert.Empty(master.Rows<MSkill>().Select(row => row.Id).Except(skills));
        Assert.Empty(master.Rows<MBattleEnemySkill>().Select(row => row.Id).Except(enemySkills));
        Assert.Empty(master.Rows<MBattleEnemy>().Select(row => row.Id).Except(enemies));
        Assert.Empty(master.Rows<MPassive>().Select(row => row.Id).Except(passives));
    }

    [Fact]
    public void Heroines_and_monsters_know_every_rule_of_skills_between_them()
    {
        StateType[] unruled = [StateType.None, StateType.RecoverSaving];
        var heroines = Effects(
            master.Rows<MSkill>().SelectMany(skill => new[] { skill.SkillEffectId1, skill.SkillEffectId2 }));
        var monsters = Effects(master.Rows<MBattleEnemySkill>().SelectMany(skill => skill.BattleSkillEffectGroupsArray));

        Assert.Empty(Enum.GetValues<StateType>().Except(unruled).Except(States(heroines)));
        // Monsters pay no SP, so what saves or brings them is for heroines alone.
        Assert.Empty(new[]
        {
            StateType.Sacrifice, StateType.Absorption, StateType.Reflection, StateType.ReflectAll, StateType.Regenerate,
            StateType.SkillSeal, StateType.SPPoison, StateType.Paralyze
        }.Except(States(monsters)));
        foreach (var side in new[] { heroines, monsters })
        {
            Assert.Empty(new[]
            {
                SkillEffectType.AddResistedBadState, SkillEffectType.RemoveDebuff, SkillEffectType.RemoveBadState, SkillEffectType.Summons
            }.Except(side.Select(effect => (SkillEffectType)effect.EffectType)));
            // Value1 has no meaning of its own: here it is the kind of damage, and for AddState it
            // is the state. The effect type must be checked before it is read.
            var blows = side.Where(static effect =>
                (SkillEffectType)effect.EffectType is SkillEffectType.ApplyDamage or SkillEffectType.PursuitBreak);
            Assert.Empty(new[] { DamageType.Rate, DamageType.ByMaxHP, DamageType.ByDebuffNum }
                .Except(blows.Select(static effect => (DamageType)effect.Value1)));
        }

        // An id of 0 means that the skill has no effect in that place, and there is no row to
        // fetch for it.
        List<MSkillEffect> Effects(IEnumerable<int> ids) =>
            [.. ids.Where(id => id > 0).Select(master.Get<MSkillEffect>)];

        static IEnumerable<StateType> States(List<MSkillEffect> effects) =>
            effects.Where(effect => effect.EffectType == (int)SkillEffectType.AddState)
                .Select(effect => (StateType)effect.Value1);
    }

    [Fact]
    public void The_same_seed_gives_the_same_log_and_another_seed_another()
    {
        // Both rounds build their battles anew, so chance or state from outside the seed would
        // show as a difference between the logs.
        var logs = Enumerable.Range(0, 100).Select(Log).ToList();
        Assert.Equal(logs, Enumerable.Range(0, 100).Select(Log));
        Assert.Distinct(logs);
    }

    [Fact]
    public void No_passive_promises_what_a_battle_never_does()
    {
        // A passive waiting for one of these triggers would do nothing in a battle, so the tables
        // must not hold one. An effect other than the three named below has to map to a status
        // from MaxHP to SPD, both included.
        Trigger[] neverRaised = [Trigger.HPRatioOver, Trigger.HPRatioUnder, Trigger.StartWave, Trigger.Pursuit];
        Assert.All(master.Rows<MPassive>(), row =>
        {
            var effect = (Does)row.EffectType;
            Assert.DoesNotContain((Trigger)row.TriggerType, neverRaised);
            if (effect is not (Does.Recover or Does.SPRecover or Does.LastStand))
                Assert.InRange(effect.GeStatusTypeByEffectType(), eStatusType.MaxHP, eStatusType.SPD);
        });
    }

    [Theory]
    [InlineData(AutoType.On_SkillOff)]
    [InlineData(AutoType.On_SkillOn)]
    public void The_first_battle_is_always_won_and_nobody_falls(AutoType auto)
    {
        for (var seed = 0; seed < 100; seed++)
        {
            var data = PresetBattle.Create(master, seed);
            // The parts of a tuple are worked out from left to right, so Play has ended the battle
            // before the wave number and the dead are read. Moving it to the end would compare the
            // state before the battle.
            Assert.Equal((BattleResult.Win, 2, 0),
                (new HeadlessBattle(master, data) { AutoType = auto }.Play(), data.currentWaveNum, data.deadNum));
            Assert.All(data.waveDatas, wave => Assert.True(wave is { bgmName: not null, backgroundName: not null }));
        }
    }

    /// <summary>
    /// Besides the ranges, two rules are checked: a dead unit holds no states, and no protector
    /// covers itself. &amp;&amp; binds more tightly than ||, so each such pair stands alone.
    /// </summary>
    static bool IsOutOfBounds(ICharacterStatus unit) =>
        unit.HP < 0 || unit.HP > unit.Params.MaxHP.Value || unit.BreakPoint < 0 || unit.BreakPoint > unit.CurrentMaxBreakPoint ||
        unit.Skills.Any(skill => skill.SP < 0) || unit.IsDead() && unit.States.GetStates().Count > 0 ||
        unit.States.GetStateByType(StateType.Sacrifice) is Sacrifice cover && cover.Target == unit;

    /// <summary>
    /// Plays the whole battle again from its seed, so nothing has to be recorded while a test runs.
    /// RandomBattle and Driven must draw in the same way here as in the run that failed.
    /// </summary>
    static string Log(int seed)
    {
        var battle = RandomBattle(seed);
        return string.Concat(Driven(new(battle), battle).Select(BattleLog.Describe));
    }

    /// <summary>Where play is manual, the player taps anything that can be tapped.</summary>
    static IEnumerable<BattleStep> Driven(BattleLoop loop, HeadlessBattle battle)
    {
        // The player's choices have a generator of their own, apart from the one that builds the
        // battle.
        var whim = new SeededRandom(battle.BattleData.seed);
        foreach (var step in loop.Run())
        {
            // The answer must be given before the loop is asked for its next step. If the skill
            // picked has no candidates, the question goes on unanswered.
            if (step is CommandWanted { CanChoose: true, Actor: var actor } question)
            {
                var skill = battle.Status.Assist is { AssistType: FriendAssistType.Available } assist && whim.Range(0, 5) == 0
                    ? assist.Skills[1]
                    : whim.Pick([.. actor.Skills.Where(skill => skill.Selectable && actor.CanUseSkill(skill))]);
                if (question.Candidates(skill) is [_, ..] candidates)
                    question.Answer(skill, whim.Pick(candidates));
            }
            yield return step;
        }
    }

    internal static HeadlessBattle RandomBattle(int seed)
    {
        // One generator feeds the choices below, so their order matters: a draw added or moved
        // changes what follows for the same seed, and with it which rows the battles reach.
        var luck = new SeededRandom(seed);
        var level = luck.Range(1, 120);
        // Normal holds two of the five places.
        var type = luck.Pick([BattleType.Normal, BattleType.Normal, BattleType.Tower, BattleType.Raid, BattleType.PvP]);
        var builder = new BattleBuilder(master, seed) { IsRaid = type == BattleType.Raid };
        // The properties are set in the order written, which also fixes the order of the draws. In
        // a Normal battle an even seed takes its waves from a row of MBattle, and an odd one gets
        // a single wave of enemies picked freely from the table.
        var data = new BattleData
        {
            seed = seed,
            friends = builder.CreateTeam(Team.Friend, Party().Select(WithAnyPassive)),
            assist = builder.CreateAssist(Heroine()),
            waveDatas = type switch
            {
                BattleType.PvP => builder.CreatePvPWaveData(new() { RivalBattleCharacterList = { Party() } }),
                BattleType.Raid => builder.CreateWaveDatas(master.WavesOf(luck.Pick(master.Rows<MRaidBattle>()))),
                BattleType.Tower => builder.CreateWaveDatas(master.WavesOf(luck.Pick(master.Rows<MTowerHierarchy>()))),
                _ when seed % 2 == 0 => builder.CreateWaveDatas(master.WavesOf(luck.Pick(master.Rows<MBattle>()))),
                _ => builder.CreateWaveDatas(
                    [new() { EnemyList = { Some(() => master.EnemyOf(luck.Pick(master.Rows<MBattleEnemy>()).Id, level)) } }])
            }
        };
        return new(master, data, type) { AutoType = (AutoType)luck.Range(0, 3) };

        // The array is filled at once, so the draws for all its members are done before anything
        // else is drawn.
        T[] Some<T>(Func<T> make) => [.. Enumerable.Range(0, luck.Range(1, 5)).Select(_ => make())];

        BattleCharacter[] Party() => Some(Heroine);

        // Some grades of passives belong to nobody yet.
        CharacterData WithAnyPassive(BattleCharacter member)
        {
            var own = builder.CreateCharacterData(member);
            // The member keeps its own passives and gets one more from the whole table, which is
            // how the battles can meet those that no heroine has.
            return own with { PassiveSkills = [.. own.PassiveSkills, SkillBuilder.CreatePassive(luck.Pick(master.Rows<MPassive>()))] };
        }

        BattleCharacter Heroine()
        {
            var character = new TUserCharacterInventory
            {
                CharacterId = luck.Pick(master.Rows<MCharacter>()).Id,
                Level = level, Rare = luck.Range(3, 6), SkillLevel = luck.Range(1, 11)
            };
            TUserCardInventory[] cards = [Card(), Card()];
            var weapon = new TUserWeaponInventory
            {
                Id = 1, WeaponId = luck.Pick(master.Rows<MWeapon>()).Id, Level = luck.Range(1, 21),
                WeaponOptionLotId1 = luck.Pick(master.Rows<MWeaponOptionLot>()).Id, WeaponOptionRank1 = luck.Range(1, 21),
                WeaponOptionLotId2 = luck.Pick(master.Rows<MWeaponOptionLot>()).Id, WeaponOptionRank2 = luck.Range(1, 21)
            };
            // The deck names the weapon by its inventory id, the 1 given above, but the heroine
            // and the cards by their ids in the master tables.
            return new OwnedUnits(master, [character], cards, [weapon]).ToBattleCharacter(new Deck
            {
                CharacterId = character.CharacterId, CardId1 = cards[0].CardId, CardId2 = cards[1].CardId,
                MainUserWeaponInventoryId = 1
            });
        }

        TUserCardInventory Card() =>
            new() { CardId = luck.Pick(master.Rows<MCard>()).Id, Level = luck.Range(1, 51),
                SkillLevel = luck.Range(1, 11) };
    }
}
