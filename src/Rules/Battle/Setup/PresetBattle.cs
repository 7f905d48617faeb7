/*
 * Builds all the data of a fixed battle in code: a team of four and two waves of monsters. Create
 * passes both lists through one BattleBuilder. Heroine, Attack and Monster make what the entries
 * have in common, and the lists override single properties in with expressions, so a value in a
 * list wins over the one in its helper. The heroines' names and elements and the monsters' skills
 * are looked up in the master tables, so the ids used here need their rows there.
 */
using Nerith.Api.DataUserBattle;
using static Nerith.General.eElementType;

namespace Nerith.Battle;

/// <summary>
/// The first battle of a new player. Its party and its enemies are always the same, whatever the server sent.
/// </summary>
public static class PresetBattle
{
    const int Bgm = 1001, Background = 1;
    /// <summary>
    /// Ids of rows in MBattleEnemySkill: Monster reads the name there, and SkillBuilder the motion
    /// and the effects.
    /// </summary>
    const int Slam = 17, Bite = 58;

    public static BattleData Create(MasterTables master, int seed)
    {
        var builder = new BattleBuilder(master, seed);
        // One Wave serves the whole wave list, so both waves share music and background.
        var scenery = new Wave { BattleBgmId = Bgm, BattleBackgroundId = Background };
        return new()
        {
            seed = seed,
            friends = builder.CreateTeam(Team.Friend, GetPresetBattleBattleDeck(master)),
            waveDatas = [.. GetPresetBattleWaveList(master).Select(enemies => builder.CreateWaveData(scenery, enemies))]
        };
    }

    /// <summary>
    /// The inner with expression completes the skill and leaves the effect as Attack made it; the
    /// outer one completes the fighter. The first heroine, for example, replaces Critical 150 by 0
    /// and InitialSP 6 by 10 but keeps IncreaseSP 6.
    /// </summary>
    static CharacterData[] GetPresetBattleBattleDeck(MasterTables master) =>
    [
        Heroine(master, heroine: 2, character: 50, new(3404001, (int)eWeaponType.Bit, "BI/WEP_BI00/WEP_BI00"),
            Attack(Water, rate: 2000, SkillEffectRangeType.All, SkillRank.B) with
            {
                SkillID = 138, Name = "蒼晶の大瀑布", Motion = "PC_WEPBI_01120_52013", SP = 15,
                Target = SkillTargetType.OpponentAll,
                Description = "敵全体　<color=#43B6FE>水</color><CR><color=#F63F55><%p(value_1_2)%>%</color>のMAGダメージ<CR>ATKダウン（小）"
            }) with
        {
            PrefabName = "PCs/PC_02/PC_02_D_Alt", Critical = 0, CriticalDamage = 100, InitialSP = 10,
            MaxHP = 1976, PAttack = 243, MAttack = 494, PDefense = 277, MDefense = 318, Agility = 120
        },
        Heroine(master, heroine: 6, character: 46, new(3403002, (int)eWeaponType.Knuckle, "KN/WEP_KN06/WEP_KN06"),
            Attack(Earth, rate: 6000, SkillEffectRangeType.Select, SkillRank.S) with
            {
                SkillID = 3020, Name = "岩砕きの拳", Motion = "PC_WEPKN_01530_3020", SP = 25,
                Description = "敵単体に<%p(value_1_2)%>%の<b>土物理ダメージ</b>。"
            }) with
        {
            PrefabName = "PCs/PC_06/PC_06_C_Alt", InitialSP = 5, IncreaseSP = 5,
            MaxHP = 1503, PAttack = 338, MAttack = 357, PDefense = 181, MDefense = 193, Agility = 80
        },
        Heroine(master, heroine: 7, character: 47, new(3402005, (int)eWeaponType.Spear, "SP/WEP_SP04/WEP_SP04"),
            Attack(Wind, rate: 2000, SkillEffectRangeType.Select, SkillRank.A) with
            {
                SkillID = 2015, Name = "疾風の穂先", Motion = "PC_WEPSP_01440_2015", SP = 20, Target = SkillTargetType.OpponentAll,
                Description = "敵単体に<%p(value_1_2)%>%の<b>風物理ダメージ</b>"
            }) with
        {
            PrefabName = "PCs/PC_07/PC_07_C_Alt",
            MaxHP = 1833, PAttack = 236, MAttack = 298, PDefense = 278, MDefense = 335, Agility = 64
        },
        Heroine(master, heroine: 4, character: 44, new(3401001, (int)eWeaponType.Sword, "SW/WEP_SW00/WEP_SW00"),
            Attack(Fire, rate: 10000, SkillEffectRangeType.Select, SkillRank.A) with
            {
                SkillID = 17, Name = "紅蓮一閃", Motion = "PC_WEPSW_01500_1017", SP = 20,
                Description =
                    "敵単体　<color=#F63F55>火</color><CR><color=#F63F55><%p(value_1_2)%>%</color>のATKダメージ<CR>自身のATKアップ（小）"
            }) with
        {
            PrefabName = "PCs/PC_04/PC_04_C_Alt",
            MaxHP = 2069, PAttack = 271, MAttack = 244, PDefense = 316, MDefense = 283, Agility = 100
        }
    ];

    static CharacterData[][] GetPresetBattleWaveList(MasterTables master)
    {
        // The with expression in the first wave works on a copy, so that wave gets Water and 1 HP
        // while the second still gets two Fire cubs with 100 HP.
        var cub = Monster(master, Bite) with { CharacterID = 1022, Name = "火の晶狼", Element = Fire, MaxHP = 100 };
        return
        [
            [cub with { Name = "水の晶狼", Element = Water, MaxHP = 1 }],
            [Monster(master, Slam) with { CharacterID = 1021, Name = "風の晶狼", Element = Wind, MaxHP = 1000 }, cub, cub]
        ];
    }

    /// <summary>
    /// PrefabName, MaxHP, Agility and the attack and defence values are not set here, so each entry
    /// of the deck has to supply them. The basic attack comes first in Skills; its motion follows
    /// from the weapon's type, and its element is Normal whatever the heroine's own is.
    /// </summary>
    static CharacterData Heroine(MasterTables master, int heroine, int character, WeaponData weapon, SkillData skill) => new()
    {
        HeroineID = heroine,
        CharacterID = character,
        Name = master.Get<MHeroine>(heroine).Name,
        // The element that this character has on the results and wherever the player meets her later.
        Element = (eElementType)master.Get<MSkill>(master.Get<MCharacter>(character).SkillId).Attribute,
        Critical = 150, CriticalDamage = 500, InitialSP = 6, IncreaseSP = 6,
        SleepRES = 50, PoisonRES = 50, StunRES = 50, FreezeRES = 50, BurnRES = 50, SPPoisonRES = 50, SealedSkillRES = 50,
        ParalyzeRES = 50, VoidRES = 50, FireRES = 50, WaterRES = 50, EarthRES = 50, WindRES = 50, RES = 50,
        Weapons = [weapon],
        Skills = [SkillBuilder.BasicAttack((eWeaponType)weapon.WeaponType, Normal), skill]
    };

    /// <summary>
    /// The rank only decides AP. The rate stands where BasicAttack has its first 500, which its
    /// summary calls half of an attack value; on that scale 2000 is twice the value and 10000 ten
    /// times.
    /// </summary>
    static SkillData Attack(eElementType element, int rate, SkillEffectRangeType range, SkillRank rank) => new()
    {
        Level = 1,
        AP = rank.GetAP(),
        Category = SkillCategory.Attack,
        Target = SkillTargetType.OpponentSelect,
        TargetIncludeOwn = SkillTargetIncludeOwn.No,
        DispTarget = SkillDispTargetType.Opponent,
        Effects =
        [
            new SkillEffect(SkillEffectType.ApplyDamage, SkillEffectTargetType.Opponent, range)
            {
                Element = element,
                Values = [(int)DamageType.Rate, rate, 0, 0, 0]
            }
        ]
    };

    /// <summary>
    /// CharacterID, Name, Element and MaxHP are left to the caller. The list holds a single skill,
    /// which therefore has slot 0 in CreateSkills and a CoolTime of 0.
    /// </summary>
    static CharacterData Monster(MasterTables master, int skill) => new()
    {
        PrefabName = "MOBs/MOBZ_01/MOBZ_01_A",
        Type = (int)EnemyType.Mob,
        Level = 5, DisplayLevel = 5, InitialMaxBreakPoint = BattleBuilder.BreakGauge,
        PAttack = 440, MAttack = 316, PDefense = 134, MDefense = 115, Agility = 29, Critical = 50, CriticalDamage = 300,
        Skills = new SkillBuilder(master)
            .CreateSkills([new() { Id = skill, Name = master.Get<MBattleEnemySkill>(skill).Name }], Fire)
    };
}
