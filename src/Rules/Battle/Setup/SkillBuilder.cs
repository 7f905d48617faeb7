using Nerith.Api.DataUserBattle;

namespace Nerith.Battle;

/// <summary>Turns rows of the master data into skills and passives at their levels.</summary>
sealed class SkillBuilder(MasterTables master)
{
    const int CardsWithAbility = 2;
    const int LevelSteps = GameDefine.MAX_SKILL_LEVEL - GameDefine.MIN_SKILL_LEVEL;

    /// <summary>The basic attack: damage from half of each attack value, and SP for the whole side.</summary>
    public static SkillData BasicAttack(eWeaponType weaponType, eElementType element) => new()
    {
        SkillID = SkillData.BasicAttackID,
        Name = "通常攻撃",
        Motion = $"PC_WEP{weaponType.Code()}_01100",
        Description = "敵単体にATK+MAGダメージ\n味方全体のSPを{0}回復",
        Type = SkillType.Normal,
        Target = SkillTargetType.OpponentSelect,
        Level = 1,
        AP = SkillRank.None.GetAP(),
        Effects =
        [
            new SkillEffect(SkillEffectType.ApplyDamage, SkillEffectTargetType.Opponent, SkillEffectRangeType.Select)
            {
                Element = element,
                Values = [(int)DamageType.Rate, 500, 500]
            },
            new SkillEffect(SkillEffectType.SPRecover, SkillEffectTargetType.Proponent, SkillEffectRangeType.All)
        ]
    };

    /// <summary>
    /// A heroine's skills: the basic attack, her own skill, and the abilities of her first two cards.
    /// </summary>
    public ISkillData[] CreateSkills(eWeaponType weaponType, MCharacter character, BattleCharacter member, bool isAssist)
    {
        var own = new SkillLevelData(master.Get<MSkill>(character.SkillId), member.SkillLevel);
        var abilities =
            from card in member.CardList.Take(CardsWithAbility)
            let ability = master.Find<MSkill>(master.Find<MCard>(card.CardId)?.AbilityId ?? 0)
            where ability is not null
            select new SkillLevelData(ability, card.CardPassiveLevel);
        return
        [
            BasicAttack(weaponType, (eElementType)own.mSkill.Attribute),
            .. abilities.Prepend(own).Select(skill => CreateSkill(skill, isAssist ? SkillType.Assist : SkillType.Skill))
        ];
    }

    /// <summary>A monster's skills. They have the monster's element, and the first is always ready.</summary>
    public ISkillData[] CreateSkills(IEnumerable<EnemySkill> enemySkillList, eElementType attribute) =>
    [
        .. enemySkillList.Select((skill, slot) =>
        {
            var row = master.Get<MBattleEnemySkill>(skill.Id);
            return Aimed(CreateSkillEffects(row.BattleSkillEffectGroupsArray, attribute, skillLevel: 1), isEnemy: true) with
            {
                SkillID = skill.Id,
                Name = skill.Name,
                Motion = row.PrefabName,
                CoolTime = slot == 0 ? 0 : skill.CoolTime
            };
        })
    ];

    /// <summary>A heroine's passives: one of her own for each star, then those that her cards have opened.</summary>
    public IPassiveSkillData[] CreateSubCards(MCharacter character, BattleCharacter member)
    {
        int[] own =
            [character.PassiveId1, character.PassiveId2, character.PassiveId3, character.PassiveId4, character.PassiveId5];
        var ids = own.Take(member.Rare).Concat(member.CardList.SelectMany(PassivesOf));
        return [.. ids.Select(master.Find<MPassive>).OfType<MPassive>().Select(CreatePassive)];
    }

    public static PassiveSkillData CreatePassive(MPassive row) => new(
        row.Id, row.Name, (SkillPassiveTriggerType)row.TriggerType, row.TriggerValue, (SkillEffectTargetType)row.TargetType,
        (SkillEffectRangeType)row.TargetRange, (SkillPassiveEffectType)row.EffectType, row.EffectValue);

    /// <summary>A skill with these effects, aimed as the first of them is.</summary>
    static SkillData Aimed(ISkillEffect[] effects, bool isEnemy) => new()
    {
        Effects = effects,
        Target = SkillTargetTypeExtensions.GetSkillTargetType(effects[0].Target, effects[0].Range),
        TargetCondition = effects[0].Type.GetSkillTargetConditionType(isEnemy),
        TargetIncludeOwn = IsCover(effects[0]) ? SkillTargetIncludeOwn.No : SkillTargetIncludeOwn.Yes
    };

    /// <summary>
    /// Whether an effect makes its user take another's hits. She cannot do that for herself: each hit would hurt her
    /// twice.
    /// </summary>
    static bool IsCover(ISkillEffect effect) =>
        effect.Type == SkillEffectType.AddState && effect.Values[0] == (int)StateType.Sacrifice;

    SkillData CreateSkill(SkillLevelData skill, SkillType type)
    {
        var (row, level) = skill;
        int[] effectIds = row.SkillEffectId2 > 0 ? [row.SkillEffectId1, row.SkillEffectId2] : [row.SkillEffectId1];
        return Aimed(CreateSkillEffects(effectIds, (eElementType)row.Attribute, level), isEnemy: false) with
        {
            SkillID = row.Id,
            Name = row.Name,
            Description = row.Description,
            Motion = row.SkillPrefabName,
            Type = type,
            Category = (SkillCategory)master.Get<MSkillEffect>(row.SkillEffectId1).SkillCategory,
            Level = level,
            SP = row.Sp - (int)MathF.Ceiling((row.Sp - row.MaxSp) * (level - 1) / (float)LevelSteps),
            AP = SkillRank.None.GetAP()
        };
    }

    ISkillEffect[] CreateSkillEffects(IEnumerable<int> effectIds, eElementType attribute, int skillLevel)
    {
        return [.. effectIds.Select(master.Get<MSkillEffect>).Select(Effect)];

        SkillEffect Effect(MSkillEffect row, int index) =>
            new((SkillEffectType)row.EffectType, (SkillEffectTargetType)row.TargetType, (SkillEffectRangeType)row.RangeType)
            {
                // A show has a moment for the first effect, and one for all others.
                EventID = Math.Min(index, 1),
                Element = attribute,
                Turn = row.Turn,
                Values =
                [
                    AtLevel(row.Value1, row.MaxValue1), AtLevel(row.Value2, row.MaxValue2),
                    AtLevel(row.Value3, row.MaxValue3), AtLevel(row.Value4, row.MaxValue4),
                    AtLevel(row.Value5, row.MaxValue5)
                ]
            };

        int AtLevel(int first, int last) => first + (last - first) * (skillLevel - 1) / LevelSteps;
    }

    int[] PassivesOf(BattleCard card) => master.Find<MCard>(card.CardId) is not { } row ? [] : card.CardLevel switch
    {
        < 20 => [],
        < 30 => [row.PassiveId1],
        < 40 => [row.PassiveId1, row.PassiveId2],
        < 50 => [row.PassiveId2, row.PassiveId3],
        _ => [row.PassiveId3, row.PassiveId4]
    };

    sealed record SkillLevelData(MSkill mSkill, int Level);
}
