namespace Nerith.UI;

/// <summary>
/// The sort setting for lists of characters, support cards and weapons. The numbers of its enumerations are stored:
/// append new members only.
/// </summary>
public static partial class SortUtility
{
    public enum SortType { None = -1, Character, Card, Weapon, FixedData_Character, FixedData_Card, FriendAssist }

    public enum OrderCategory { Ascending, Descending }

    public enum SortCategory
    {
        ID, Lv, Rarity, LimitBreak, Element, WeaponType, SkillType, GetTime, EventEffect, PossessionNum,
        StruggleForce, HP, Atk, Def, MAtk, MDef, Spd, Count
    }

    public enum RefineCategory
    {
        Rarity, CardRarity, Element, WeaponType, MainSkillType, Param, Param_Rate, Heroine, ExcludeRefine, Count
    }

    public enum ExcludeRefineCategory { Exclude_LvMax, Exclude_LimitBreaked, EventEffectOnly, Available_LimitBreak, Count }

    static readonly string[] keyNames =
        ["ヒロイン", "レベル", "レアリティ", "限界突破", "属性", "武器種", "スキル種", "入手順", "特効ボーナス", "所持数", "戦闘力"];

    /// <summary>The statuses for which the filter of weapons has a toggle, in their order.</summary>
    public static IReadOnlyList<eStatusType> ToggleStatuses { get; } =
        [eStatusType.PATK, eStatusType.PDEF, eStatusType.MATK, eStatusType.MDEF, eStatusType.CTR, eStatusType.CDAM];

    public static string SortCategoryName(SortCategory type, bool isWeapon = false) => type switch
    {
        SortCategory.ID when isWeapon => "ID順",
        >= SortCategory.HP and <= SortCategory.Spd => MasterData.GetStatusTypeName(StatusOf(type)!.Value, japanese: false),
        _ => keyNames.ElementAtOrDefault((int)type) ?? ""
    };

    /// <summary>The status by which a key sorts; null for keys that are no status.</summary>
    public static eStatusType? StatusOf(SortCategory key) => key switch
    {
        SortCategory.StruggleForce => eStatusType.POWER,
        SortCategory.HP => eStatusType.MaxHP,
        SortCategory.Atk => eStatusType.PATK,
        SortCategory.Def => eStatusType.PDEF,
        SortCategory.MAtk => eStatusType.MATK,
        SortCategory.MDef => eStatusType.MDEF,
        SortCategory.Spd => eStatusType.SPD,
        _ => null
    };

    /// <summary>Whether an event is open in which some units have a bonus.</summary>
    public static bool IsOpenEvent() => LocalUser.Instance.EventList.Any(static id =>
        (eEventTypes?)MasterData.GetMEvent(id)?.Type is eEventTypes.MarathonA or eEventTypes.Tarsk or eEventTypes.MarathonB);

    /// <summary>Whether the event in which a unit has a bonus is open.</summary>
    public static bool IsOpenEvent(int? specialEventId) =>
        specialEventId is { } id && id > 0 && LocalUser.Instance.EventList.Contains(id);

    /// <summary>
    /// The values in its filters count rarities, heroines, weapon types and skill categories from 0. Elements have the
    /// numbers of their enumeration.
    /// </summary>
    public sealed class SortParam : SortSetting
    {
        public SortParam() => basicSortCategory = SortCategory.GetTime;

        public SortCategory basicSortCategory { get => (SortCategory)Key; set => Key = (int)value; }

        public RefineList rarityRefineParam { get; } = new("RarityRefineParam");
        public RefineList cardRarityRefineParam { get; } = new("CardRarityRefineParam");
        public RefineList elementRefineParam { get; } = new("ElementRefineParam");
        public RefineList weaponTypeRefineParam { get; } = new("WeaponTypeRefineParam");
        public RefineList skillTypeRefineParam { get; } = new("SkillTypeRefineParam");
        public RefineList paramRefineParam { get; } = new("ParamRefineParam");
        public RefineList paramRateRefineParam { get; } = new("ParamRateRefineParam");
        public RefineList heroineRefineParam { get; } = new("HeroineRefineParam");
        public RefineList excludeRefineParam { get; } = new("ExcludeRefineParam", marksEmpty: false);

        public RefineList this[RefineCategory group] => Lists[(int)group];

        protected override Enum NamedKey => basicSortCategory;

        protected override IReadOnlyList<RefineList> Lists =>
        [
            rarityRefineParam, cardRarityRefineParam, elementRefineParam, weaponTypeRefineParam, skillTypeRefineParam,
            paramRefineParam, paramRateRefineParam, heroineRefineParam, excludeRefineParam
        ];

        /// <summary>
        /// Reads the stored setting. While no event is open, the key and the filter for event bonuses are ignored; they
        /// stay stored for the next event.
        /// </summary>
        public override void LocalLoad(string keyFormat)
        {
            var preset = basicSortCategory;
            base.LocalLoad(keyFormat);
            if (IsOpenEvent())
                return;
            if (basicSortCategory == SortCategory.EventEffect)
                basicSortCategory = preset;
            excludeRefineParam.Remove((int)ExcludeRefineCategory.EventEffectOnly);
        }
    }
}
