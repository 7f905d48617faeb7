/*
 * Narrows a list of cards by the conditions of a setting and orders it by the key chosen there.
 * Refine applies the filter lists, Sort hands the function from KeyOf to the setting, and
 * GetSortTypeList offers the keys for which KeyOf has one. The type of the setting decides whether
 * a card is treated as itself or as the ability that it carries, which changes the filters, the
 * level that counts and the keys.
 */
using static Nerith.UI.FormationSortModel.ExcludeRefineType;
using SortCategory = Nerith.UI.SortUtility.SortCategory;

namespace Nerith.UI;

/// <summary>
/// Filters and sorts cards by one key; equal cards keep their order. With a <see cref="FormationSkillSortParam"/> it
/// sorts by the cards' abilities.
/// </summary>
public static class FormationSortModel
{
    /// <summary>
    /// The order matters: keyNames is read by position, KeyOf maps HP to Spd by their distance from
    /// HP, and the setting holds the number as its Key.
    /// </summary>
    public enum SortType
    {
        Lv, Rarity, LimitBreak, Element, WeaponType, Get, PossessionNum, SkillType, SkillRank, HP, Atk, Def, MAtk, MDef, Spd
    }

    /// <summary>A card counts as evolved from its first limit break on.</summary>
    public enum ExcludeRefineType { EvolvedOnly, LvMaxOnly, LimitBreakedOnly, EventEffectOnly }

    static readonly string[] keyNames =
    [
        "レベル", "レアリティ", "限界突破", "属性", "武器種", "入手順", "所持数", "スキル種別", "ランク",
        "ＨＰ", "物理攻撃", "物理防御", "魔法攻撃", "魔法防御", "速度"
    ];

    /// <summary>
    /// A type beyond the names gives an empty text instead of an exception.
    /// </summary>
    public static string SortTypeName(SortType type) => keyNames.ElementAtOrDefault((int)type) ?? "";

    public static IEnumerable<SortType> GetSortTypeList(FormationSortParam setting) =>
        Enum.GetValues<SortType>().Where(key => KeyOf(key, setting) is not null);

    /// <summary>
    /// Attributes, categories, ranks and weapon types count from 1 but the lists from 0, so
    /// attribute 3 is looked up as 2. Once weapon types are chosen, a card whose ability has no
    /// MSkill is dropped. The query is lazy: the setting is read while the result is enumerated.
    /// </summary>
    public static IEnumerable<CardData> Refine(IEnumerable<CardData> cards, FormationSortParam setting) =>
        cards.Where(card =>
            setting.elementRefineType.Allows((int)card.Attribute - 1)
            && setting.skillCategoryRefineType.Allows(card.Ability.SkillCategory - 1)
            && setting switch
            {
                FormationSkillSortParam skills => skills.rankRefineType.Allows((int)RankOf(card) - 1),
                FormationCardSortParam { weaponRefineType: { Count: > 0 } types } =>
                    card.Ability.MSkill is { } skill && types.Allows(skill.WeaponType - 1),
                _ => true
            }
            && setting.excludeRefineType.IsMet(entry => (ExcludeRefineType)entry switch
            {
                EvolvedOnly => card.Limit_Break_Times > 0,
                LvMaxOnly => IsForSkills(setting)
                    ? card.Ability_Lv == GameDefine.MAX_SKILL_LEVEL
                    : card.Level == card.Max_Level,
                LimitBreakedOnly => card.Limit_Break_Times == GameDefine.MAX_LIMIT_BREAK,
                EventEffectOnly => SortUtility.IsOpenEvent(card.MCard?.SpecialEventId),
                _ => true
            }));

    public static List<CardData> Sort(List<CardData> cards, FormationSortParam setting) =>
        setting.Sort(cards, KeyOf(setting.basicSortType, setting));

    /// <summary>An ability ranks with its card: the rarest have S.</summary>
    public static Battle.SkillRank RankOf(CardData card) =>
        Battle.SkillRank.S - (GameDefine.MAX_CARD_RARITY - card.Rare);

    static bool IsForSkills(FormationSortParam setting) => setting is FormationSkillSortParam;

    /// <summary>
    /// Null means that the key does not suit this kind of setting. Statuses are mapped by distance,
    /// so Atk, one after HP, gives SortCategory.HP + 1; both enums must list them in the same
    /// order.
    /// </summary>
    static Func<CardData, int>? KeyOf(SortType key, FormationSortParam setting) => (key, IsForSkills(setting)) switch
    {
        (SortType.Element, _) => MultiCardSortModel.KeyOf(SortCategory.Element),
        (SortType.Get, _) => MultiCardSortModel.KeyOf(SortCategory.GetTime),
        (SortType.Lv, true) => static card => card.Ability_Lv,
        (SortType.SkillType, true) => MultiCardSortModel.KeyOf(SortCategory.SkillType),
        (SortType.SkillRank, true) => static card => (int)RankOf(card),
        (SortType.Lv, false) => MultiCardSortModel.KeyOf(SortCategory.Lv),
        (SortType.Rarity, false) => MultiCardSortModel.KeyOf(SortCategory.Rarity),
        (SortType.LimitBreak, false) => MultiCardSortModel.KeyOf(SortCategory.LimitBreak),
        (SortType.WeaponType, false) => MultiCardSortModel.KeyOf(SortCategory.WeaponType),
        (>= SortType.HP and <= SortType.Spd, false) => MultiCardSortModel.KeyOf(SortCategory.HP + (key - SortType.HP)),
        _ => null
    };
}
