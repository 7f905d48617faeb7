using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserRank;

namespace Nerith.Battle;

/// <summary>
/// Makes the units and waves of one battle from what the server sent. They all draw from one generator.
/// </summary>
public sealed class BattleBuilder(MasterTables master, IRandom random)
{
    /// <summary>The first break gauge of every enemy.</summary>
    internal const int BreakGauge = 100;

    const int AssistOrder = 4, LargeSize = 3;
    const int PvPBgm = 1003;
    const string PvPBackground = "Bmap_17_B";

    readonly SkillBuilder skills = new(master);

    public BattleBuilder(MasterTables master, int seed) : this(master, new BattleRandom(seed)) { }

    /// <summary>Whether the enemies' ids are those of raid bosses.</summary>
    public bool IsRaid { get; init; }

    /// <summary>The background of every wave; 0 for the waves' own.</summary>
    public int DebugBackgroundId { get; init; }

    /// <summary>
    /// Called with a message for each boss and each enemy's skill that is left out because the master data don't have
    /// it.
    /// </summary>
    public Action<string>? Skipped { get; init; }

    public ICharacterStatus[] CreateCharacterStatuses(BattleDeck battleDeck) =>
        CreateTeam(Team.Friend, battleDeck.BattleCharacterList.Select(member => CreateCharacterData(member)));

    /// <summary>Creates the unit of the friend who assists in the battle; null if the player brought none.</summary>
    public ICharacterStatus? CreateAssist(BattleCharacter? friendData)
    {
        if (friendData is not { CharacterId: not 0 })
            return null;
        var assist = new CharacterStatus(Team.Friend, AssistOrder, CreateCharacterData(friendData, isAssist: true), random)
        {
            AssistType = FriendAssistType.Available
        };
        assist.Skills[1].Assist = true;
        return assist;
    }

    /// <param name="damage">What all players have dealt to a raid's boss so far.</param>
    public WaveData[] CreateWaveDatas(IEnumerable<Wave> waveList, int damage = 0) =>
        [.. waveList.Select(wave => CreateWaveData(wave, wave.EnemyList.Where(HasRow).Select(CreateCharacterData), damage))];

    public WaveData[] CreatePvPWaveData(RivalDeck rival) =>
    [
        new()
        {
            enemies = CreateTeam(
                Team.Enemy, rival.RivalBattleCharacterList.Select(member => CreateCharacterData(member, isPvPEnemy: true))),
            bgmName = master.Find<MBattleBgmView>(PvPBgm)?.Name,
            backgroundName = PvPBackground,
            boxNums = [4, 3, 2, 1]
        }
    ];

    /// <summary>The data of a heroine: the server's values, and on top of them what her weapons add.</summary>
    public CharacterData CreateCharacterData(BattleCharacter member, bool isAssist = false, bool isPvPEnemy = false)
    {
        var row = master.Get<MCharacter>(member.CharacterId);
        var weaponType = master.Find<MHeroine>(row.HeroineId)?.WeaponType ?? (int)eWeaponType.Sword;
        WeaponData[] weapons = member.WeaponList.Count > 0
            ? [.. member.WeaponList.Select(weapon => CreateWeapon(weapon, weaponType))]
            : [CreateWeapon(new() { WeaponId = DefaultWeapon(weaponType) }, weaponType)];

        return new()
        {
            HeroineID = row.HeroineId,
            CharacterID = member.CharacterId,
            Name = row.Name,
            PrefabName = row.PrefabName,
            Rarity = member.Rare,
            Level = member.Level,
            SkillLevel = member.SkillLevel,
            InitialMaxBreakPoint = isPvPEnemy ? BreakGauge : 0,

            MaxHP = Scaled(member.Hp, eStatusType.MaxHP),
            PAttack = Scaled(member.Atk, eStatusType.PATK),
            MAttack = Scaled(member.Int, eStatusType.MATK),
            PDefense = Scaled(member.Def, eStatusType.PDEF),
            MDefense = Scaled(member.Mgr, eStatusType.MDEF),
            Agility = Scaled(member.Agi, eStatusType.SPD),
            Critical = member.CriticalRate + Flat(eStatusType.CTR),
            CriticalDamage = member.CriticalDamageRate + Flat(eStatusType.CDAM),
            InitialSP = member.Sp + Flat(eStatusType.ISP),
            IncreaseSP = member.SpResilience + Flat(eStatusType.RSP),

            SleepRES = member.ImmunitySleep + Flat(eStatusType.Sleep),
            PoisonRES = member.ImmunityPoison + Flat(eStatusType.Poison),
            StunRES = member.ImmunityStan + Flat(eStatusType.Stun),
            FreezeRES = member.ImmunityFreeze + Flat(eStatusType.Freeze),
            BurnRES = member.ImmunityBurn + Flat(eStatusType.Burn),
            SPPoisonRES = member.ImmunitySpPoison + Flat(eStatusType.SPPoison),
            SealedSkillRES = member.ImmunitySealedSkill + Flat(eStatusType.SealedSkill),
            ParalyzeRES = member.ImmunityStan + Flat(eStatusType.Paralyze),
            VoidRES = Flat(eStatusType.Void),
            FireRES = Flat(eStatusType.Fire),
            WaterRES = Flat(eStatusType.Water),
            EarthRES = Flat(eStatusType.Earth),
            WindRES = Flat(eStatusType.Wind),
            RES = member.Immunity + Flat(eStatusType.RES),

            Element = (eElementType)master.Get<MSkill>(row.SkillId).Attribute,
            Skills = skills.CreateSkills((eWeaponType)weaponType, row, member, isAssist),
            PassiveSkills = isAssist ? [] : skills.CreateSubCards(row, member),
            Weapons = weapons,
            EquipCards = [.. member.CardList.Select(ToCardID)]
        };

        int Flat(eStatusType type) => WeponStatusModifier(weapons, type);

        int Scaled(int value, eStatusType type) =>
            value + Flat(type) + (int)MathF.Ceiling(WeponStatusModifierRate(weapons, type) * value / 1000f);
    }

    public CharacterData CreateCharacterData(Enemy enemy)
    {
        var boss = IsRaid ? master.Get<MRaidBattleEnemy>(enemy.Id) : null;
        var id = boss?.BattleEnemyId ?? enemy.Id;
        return new()
        {
            CharacterID = id,
            Name = enemy.Name,
            PrefabName = master.Find<MBattleEnemyView>(id)?.BattlePrefabPath ?? "",
            Type = enemy.Type,
            SizeType = IsRaid ? LargeSize : enemy.SizeType,
            Level = enemy.Level,
            DisplayLevel = enemy.DisplayLevel,
            InitialMaxBreakPoint = BreakGauge,
            MaxHP = boss?.Hp ?? enemy.Hp,
            LifeShares = boss is null ? 1 : SeatsOf(boss),
            PAttack = enemy.Atk,
            MAttack = enemy.Int,
            PDefense = enemy.Def,
            MDefense = enemy.Mgr,
            Agility = enemy.Agi,
            Critical = enemy.CriticalRate,
            CriticalDamage = enemy.CriticalDamage,
            // Like a heroine, a monster resists each ailment as much as all of them.
            SleepRES = enemy.Immunity,
            PoisonRES = enemy.Immunity,
            StunRES = enemy.Immunity,
            FreezeRES = enemy.Immunity,
            BurnRES = enemy.Immunity,
            ParalyzeRES = enemy.Immunity,
            // Monsters pay no SP, and use sealed skills like any others.
            SPPoisonRES = AddState.Certain,
            SealedSkillRES = AddState.Certain,
            RES = enemy.Immunity,
            IsAccentHpBar = IsRaid || enemy.IsAccentHpBar == 1,
            Element = (eElementType)enemy.Attribute,
            Skills = skills.CreateSkills(enemy.EnemySkillList.Where(HasRow), (eElementType)enemy.Attribute),
            EnemyPassive = enemy.PassiveId
        };
    }

    int SeatsOf(MRaidBattleEnemy boss) => Math.Max(1, master.Rows<MRaidBattle>()
        .FirstOrDefault(raid => raid.RaidBattleEnemyIdsArray.Contains(boss.Id))?.MaxParticipantsNum ?? 1);

    bool HasRow(Enemy enemy) => !IsRaid || Has<MRaidBattleEnemy>(enemy.Id);

    bool HasRow(EnemySkill skill) => Has<MBattleEnemySkill>(skill.Id);

    bool Has<T>(int id) where T : class, Google.Protobuf.IMessage
    {
        var isThere = master.Find<T>(id) is not null;
        if (!isThere)
            Skipped?.Invoke($"The master data have no {typeof(T).Name} {id}; the battle goes without it.");
        return isThere;
    }

    internal WaveData CreateWaveData(Wave wave, IEnumerable<CharacterData> enemies, int damage = 0) => new()
    {
        enemies = CreateTeam(Team.Enemy, enemies, damage),
        bgmName = master.Find<MBattleBgmView>(wave.BattleBgmId)?.Name,
        backgroundName =
            master.Find<MBattleBackgroundView>(DebugBackgroundId != 0 ? DebugBackgroundId : wave.BattleBackgroundId)?.Name,
        boxNums = [wave.BronzeTreasure, wave.SilverTreasure, wave.GoldTreasure, wave.PlatinumTreasure]
    };

    internal ICharacterStatus[] CreateTeam(Team team, IEnumerable<CharacterData> members, int damage = 0) =>
    [
        .. members.Select((data, slot) => new CharacterStatus(team, slot + 1, data, random, damage)
        {
            EnemyPassive = EnemyPassive.Of(master, data.EnemyPassive)
        })
    ];

    static int WeponStatusModifier(WeaponData[] weapons, eStatusType type) => Bonuses(weapons).Points(type);

    /// <summary>What the weapons add, in thousandths of the heroine's own value.</summary>
    static float WeponStatusModifierRate(WeaponData[] weapons, eStatusType type) => Bonuses(weapons).Rate(type);

    static IEnumerable<IWeaponStatus> Bonuses(WeaponData[] weapons) =>
        weapons.SelectMany(static weapon => weapon.MainStatus.Concat<IWeaponStatus>(weapon.OptionStatus));

    static int ToCardID(BattleCard card) => card.CardId;

    static int DefaultWeapon(int weaponType) =>
        3100001 + 1000 * (weaponType is >= 1 and < (int)eWeaponType.Num ? weaponType : 1);

    /// <summary>A weapon has one main status fewer than it has options, and its options open with its level.</summary>
    WeaponData CreateWeapon(BattledWeapon weapon, int weaponType)
    {
        var row = master.Get<MWeapon>(weapon.WeaponId);
        (int Lot, int Rank)[] slots =
        [
            (weapon.WeaponOptionLotId1, weapon.WeaponOptionRank1),
            (weapon.WeaponOptionLotId2, weapon.WeaponOptionRank2),
            (weapon.WeaponOptionLotId3, weapon.WeaponOptionRank3)
        ];
        var options = slots.TakeWhile(static option => option.Lot != 0).ToArray();
        int[] mains = [row.WeaponMainStatusId1, row.WeaponMainStatusId2];
        return new(row.Id, weaponType, row.PrefabName, row.Name)
        {
            MainStatus =
            [
                .. mains.Take(options.Length - 1)
                    .Select(id => new MainStatus(master, id, weapon.Level, GameDefine.GetWeaponMaxLevel(row.Rare)))
            ],
            OptionStatus =
            [
                .. options.Where((_, index) => index == 0 || WeaponStatuses.IsOptionOpen(index, weapon.Level))
                    .Select(option => new OptionStatus(master, option.Lot, option.Rank))
            ]
        };
    }
}
