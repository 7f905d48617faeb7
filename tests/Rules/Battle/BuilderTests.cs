/*
 * Checks how the builder turns characters, cards, weapons and waves from the API into battle data,
 * using a handful of master rows. Each test fills in a message, lets the builder create the data
 * and compares the finished numbers. The rows point at each other by id, so changing one can shift
 * the expected values of several tests.
 */
using Nerith.Api.DataUserBattle;
using Nerith.Rules.Tests;

namespace Nerith.Battle.Tests;

public sealed class BuilderTests
{
    const int Hp = (int)eStatusType.MaxHP;

    /// <summary>
    /// Passives 1 to 9 hold nothing but their id, which is enough to see which ones were opened.
    /// The character does not name passive 2, so it is expected nowhere.
    /// </summary>
    static readonly MasterTables master = SmallWorld.Of(
    [
        new MHeroine { Id = 1, WeaponType = (int)eWeaponType.Knuckle },
        new MCharacter { Id = 1, HeroineId = 1, SkillId = 10, PassiveId1 = 1, PassiveId3 = 3, PassiveId4 = 4, PassiveId5 = 5 },
        new MSkill { Id = 10, Attribute = (int)eElementType.Earth, SkillEffectId1 = 1, SkillEffectId2 = 1, Sp = 40, MaxSp = 30 },
        new MSkill { Id = 11, SkillEffectId1 = 1 },
        new MSkillEffect { Id = 1, EffectType = 401, TargetType = 2, RangeType = 3, Value1 = 100, MaxValue1 = 200 },
        new MCard { Id = 1, AbilityId = 11, PassiveId1 = 6, PassiveId2 = 7, PassiveId3 = 8, PassiveId4 = 9 },
        .. Enumerable.Range(1, 9).Select(id => new MPassive { Id = id }),
        new MWeapon { Id = 3103001, Rare = 1 },
        new MWeapon { Id = 2, Rare = 1, WeaponMainStatusId1 = 1, WeaponMainStatusId2 = 2 },
        new MWeaponMainStatus { Id = 1, Type = Hp, ValueType = IWeaponStatus.Rate, MinValue = 1050, MaxValue = 1050 },
        new MWeaponMainStatus { Id = 2, Type = Hp, ValueType = IWeaponStatus.Flat, MinValue = 5000, MaxValue = 5000 },
        new MWeaponOptionLot { Id = 1, Type = Hp, ValueType = IWeaponStatus.Flat, Rank1 = 50 },
        new MBattleEnemySkill { Id = 1, BattleSkillEffectGroupsArray = { 1 } },
        new MRaidBattleEnemy { Id = 5, BattleEnemyId = 6, Hp = 9000 },
        new MRaidBattle { Id = 1, RaidBattleEnemyIdsArray = { 5 }, MaxParticipantsNum = 8 }
    ]);

    readonly BattleBuilder builder = new(master, seed: 1);

    static BattleCharacter Heroine => new() { CharacterId = 1, SkillLevel = 1, Hp = 1001 };

    /// <summary>
    /// Each option adds 50, but the second is still closed at level 4 and open at 5, the third
    /// closed at 7 and open at 10. The main statuses follow the number of options: two bring the
    /// rate, three also the flat 5000. The rate is taken from the bare 1001, where 10.5 percent is
    /// 105.105 and becomes 106; with an option's 50 included it would be 111.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1001)]
    [InlineData(1, 20, 1001 + 50)]
    [InlineData(2, 4, 1001 + 50 + 106)]   // 105.105, rounded up
    [InlineData(2, 5, 1001 + 100 + 106)]
    [InlineData(3, 7, 1001 + 100 + 106 + 5000)]
    [InlineData(3, 10, 1001 + 150 + 106 + 5000)]
    public void A_weapon_adds_what_its_options_and_its_level_have_opened(int options, int level, int maxHP)
    {
        var heroine = Heroine;
        heroine.WeaponList.Add(new BattledWeapon
        {
            WeaponId = 2, Level = level, WeaponOptionRank1 = 1, WeaponOptionRank2 = 1, WeaponOptionRank3 = 1,
            WeaponOptionLotId1 = options > 0 ? 1 : 0,
            WeaponOptionLotId2 = options > 1 ? 1 : 0,
            WeaponOptionLotId3 = options > 2 ? 1 : 0
        });
        Assert.Equal(maxHP, builder.CreateCharacterData(heroine).MaxHP);
    }

    /// <summary>
    /// Both numbers move evenly over the nine steps from level 1 to 10 and lose their fraction: at
    /// level 5 the cost is 40 - 10 * 4 / 9 = 35.6, so 35, and the value 100 + 100 * 4 / 9 = 144.4,
    /// so 144.
    /// </summary>
    [Theory]
    [InlineData(1, 40, 100)]
    [InlineData(2, 38, 111)]
    [InlineData(5, 35, 144)]
    [InlineData(10, 30, 200)]
    public void A_skill_grows_cheaper_and_stronger(int level, int cost, int value)
    {
        var skill = builder.CreateCharacterData(new BattleCharacter(Heroine) { SkillLevel = level }).Skills[1];
        Assert.Equal((cost, value, 1), (skill.SP, skill.Effects[1].Values[0], skill.Effects[1].EventID));
    }

    /// <summary>
    /// Passive 1 is there from the start, 3 at three stars, 4 and 5 at six. The card gives nothing
    /// at level 19 and passive 6 at 20; later it gives two at a time, and a higher one replaces the
    /// lowest: 6 and 7, 7 and 8, 8 and 9.
    /// </summary>
    [Theory]
    [InlineData(3, 19, 1, 3)]
    [InlineData(6, 20, 1, 3, 4, 5, 6)]
    [InlineData(1, 39, 1, 6, 7)]
    [InlineData(1, 45, 1, 7, 8)]
    [InlineData(1, 50, 1, 8, 9)]
    public void Stars_and_card_levels_open_passives(int stars, int cardLevel, params int[] passives)
    {
        var heroine = new BattleCharacter(Heroine)
        {
            Rare = stars, CardList = { new BattleCard { CardId = 1, CardLevel = cardLevel } }
        };
        Assert.Equal(passives, builder.CreateCharacterData(heroine).PassiveSkills.Select(passive => passive.SkillId));
    }

    [Fact]
    public void An_assist_has_the_default_weapon_two_cards_abilities_and_no_passives()
    {
        var card = new BattleCard { CardId = 1, CardLevel = 50, CardPassiveLevel = 1 };
        // The first card is empty and the other two are the same, and a single ability with the id
        // 11 comes out.
        var assist =
            builder.CreateAssist(new BattleCharacter(Heroine) { Rare = 5, CardList = { new BattleCard(), card, card } })!;

        Assert.Equal([(1, SkillType.Normal, false), (10, SkillType.Assist, true), (11, SkillType.Assist, false)],
            assist.Skills.Select(skill => (skill.Data.SkillID, skill.Data.Type, skill.Assist)));
        // No weapon is given, so one is taken by the heroine's weapon type. The attack gets Earth,
        // which only the row of skill 10 holds.
        Assert.Equal((3103001, "PC_WEPKN_01100", eElementType.Earth),
            (assist.Data.Weapon!.WeaponID, assist.Skills[0].Data.Motion, assist.Skills[0].Data.Effects[0].Element));
        Assert.Empty(assist.Data.PassiveSkills);
        Assert.Null(builder.CreateAssist(new()));
    }

    [Theory]
    [InlineData(1200, 7800)]
    [InlineData(9001, 0)]
    public void A_raids_boss_starts_with_what_others_have_left(int damage, int hp)
    {
        // The HP come from the raid's row and not from the wave, which says 1: 9000 - 1200 leaves
        // 7800, and damage beyond 9000 stops at 0.
        var skill = new EnemySkill { Id = 1, CoolTime = 4 };
        var wave = new Wave { EnemyList = { new Enemy { Id = 5, Hp = 1, EnemySkillList = { skill, skill } } } };

        var boss = new BattleBuilder(master, seed: 1) { IsRaid = true }.CreateWaveDatas([wave], damage)[0].enemies[0];

        Assert.Equal((hp, 6, 3, true), (boss.HP, boss.Data.CharacterID, boss.Data.SizeType, boss.Data.IsAccentHpBar));
        Assert.Equal(8, boss.Data.LifeShares);
        // Both entries ask for a cooltime of 4, but the first skill comes out with 0.
        Assert.Equal([0, 4], boss.Data.Skills.Select(each => each.CoolTime));
        Assert.Equal(SkillTargetConditionType.HP_Less_Max, boss.Data.Skills[0].TargetCondition);
    }

    [Fact]
    public void A_monster_resists_every_ailment_by_its_general_resistance()
    {
        var wave = new Wave { EnemyList = { new Enemy { Id = 6, Hp = 100, Immunity = 300 } } };
        var parameters = builder.CreateWaveDatas([wave])[0].enemies[0].Params;
        // The range goes by the numeric order of StateType, so a state added between Poison and
        // Paralyze is tested as well.
        Assert.All(Enum.GetValues<StateType>().Where(static state => state is >= StateType.Poison and <= StateType.Paralyze
            and not StateType.RecoverSaving), state =>
        {
            // It pays no SP, and chooses among its skills whether they are sealed or not.
            var expected = state is StateType.SkillSeal or StateType.SPPoison ? AddState.Certain : 300;
            Assert.Equal(expected, parameters.GetResistByType(state).Value.Int);
        });
    }

    [Fact]
    public void A_boss_and_a_skill_without_a_row_are_reported_and_left_out()
    {
        var known = new Enemy { Id = 5, EnemySkillList = { new EnemySkill { Id = 998 }, new EnemySkill { Id = 1 } } };
        var reports = new List<string>();

        var wave = new BattleBuilder(master, seed: 1) { IsRaid = true, Skipped = reports.Add }
            .CreateWaveDatas([new Wave { EnemyList = { new Enemy { Id = 999 }, known } }])[0];

        Assert.Equal(1, Assert.Single(Assert.Single(wave.enemies).Data.Skills).SkillID);
        // One report is for the enemy 999 and one for the skill 998.
        Assert.Equal(2, reports.Count);
    }
}
