using static Nerith.UI.SortUtility;
using static Nerith.UI.SortUtility.ExcludeRefineCategory;

namespace Nerith.UI;

/// <summary>
/// Filters and sorts the player's units by a setting. Units with equal keys are in the order of the book.
/// </summary>
public static class UnitSort
{
    /// <summary>The units that pass the setting's filter, sorted by its key.</summary>
    public static List<T> Arrange<T>(IReadOnlyCollection<T> units, SortParam setting) where T : InventoryData
    {
        InventoryData[] arranged =
        [
            .. MultiCharaSortModel.Sort([.. MultiCharaSortModel.Refine(units.OfType<CharacterData>(), setting)], setting),
            .. MultiCardSortModel.Sort([.. MultiCardSortModel.Refine(units.OfType<CardData>(), setting)], setting),
            .. MultiWeaponSortModel.Sort([.. MultiWeaponSortModel.Refine(units.OfType<WeaponData>(), setting)], setting)
        ];
        return [.. arranged.Cast<T>()];
    }

    /// <summary>The keys that characters and cards have in common.</summary>
    internal static Func<UnitData<T>, int>? KeyOf<T>(SortCategory key) where T : class => key switch
    {
        SortCategory.Lv => static unit => unit.Level,
        SortCategory.Rarity => static unit => unit.Rare,
        SortCategory.GetTime => static unit => unit.InventoryID,
        SortCategory.EventEffect => static unit => unit.SpecialEventRate,
        _ => StatusOf(key) is { } status ? unit => (int)unit.GetParam(unit.Level).GetParam(status) : null
    };
}

public static class MultiCharaSortModel
{
    public static IEnumerable<CharacterData> Refine(IEnumerable<CharacterData> all, SortParam setting) => all.Where(unit =>
        setting.rarityRefineParam.Allows(unit.Rare - 1)
        && setting.heroineRefineParam.Allows(unit.Heroine_ID - 1)
        && setting.elementRefineParam.Allows((int)unit.Attribute)
        && setting.weaponTypeRefineParam.Allows((int)unit.WeaponType - 1)
        && setting.skillTypeRefineParam.Allows(unit.MainSkill.SkillCategory - 1)
        && setting.excludeRefineParam.IsMet(entry => (ExcludeRefineCategory)entry switch
        {
            Exclude_LvMax => unit.Level != unit.Max_Level,
            EventEffectOnly => IsOpenEvent(unit.MCharacter?.SpecialEventId),
            Available_LimitBreak => unit.IsLimieBreak,
            _ => true
        }));

    public static List<CharacterData> Sort(List<CharacterData> units, SortParam setting) =>
        setting.Sort(units, KeyOf(setting.basicSortCategory), static unit => unit.Book_ID);

    static Func<CharacterData, int>? KeyOf(SortCategory key) => key switch
    {
        SortCategory.ID => static unit => unit.Heroine_ID,
        SortCategory.Element => static unit => (int)unit.Attribute,
        SortCategory.WeaponType => static unit => (int)unit.WeaponType,
        SortCategory.SkillType => static unit => unit.MainSkill.SkillCategory,
        _ => UnitSort.KeyOf<Api.DataUserInventory.TUserCharacterInventory>(key)
    };
}

public static class MultiCardSortModel
{
    public static IEnumerable<CardData> Refine(IEnumerable<CardData> cards, SortParam setting) => cards.Where(card =>
        setting.cardRarityRefineParam.Allows(card.Rare - 1)
        && setting.heroineRefineParam.Allows(card.Heroine_ID - 1)
        && setting.elementRefineParam.Allows((int)card.Attribute)
        && setting.skillTypeRefineParam.Allows(card.Ability.SkillCategory - 1)
        && setting.excludeRefineParam.IsMet(entry => (ExcludeRefineCategory)entry switch
        {
            Exclude_LvMax => card.Level != card.Max_Level,
            Exclude_LimitBreaked => card.Limit_Break_Times != GameDefine.MAX_LIMIT_BREAK,
            EventEffectOnly => IsOpenEvent(card.MCard?.SpecialEventId),
            _ => true
        }));

    public static List<CardData> Sort(List<CardData> cards, SortParam setting) =>
        setting.Sort(cards, KeyOf(setting.basicSortCategory), static card => card.Book_ID);

    internal static Func<CardData, int>? KeyOf(SortCategory key) => key switch
    {
        SortCategory.ID => static card => card.Heroine_ID,
        SortCategory.LimitBreak => static card => card.Limit_Break_Times,
        SortCategory.Element => static card => (int)card.Attribute,
        SortCategory.WeaponType => static card => card.Ability.MSkill?.WeaponType ?? 0,
        SortCategory.SkillType => static card => card.Ability.SkillCategory,
        _ => UnitSort.KeyOf<Api.DataUserInventory.TUserCardInventory>(key)
    };
}

public static class MultiWeaponSortModel
{
    public static IEnumerable<WeaponData> Refine(IEnumerable<WeaponData> all, SortParam setting) => all.Where(weapon =>
        setting.rarityRefineParam.Allows(weapon.Rare - 1)
        && setting.weaponTypeRefineParam.Allows((int)weapon.WeaponType - 1)
        && setting.paramRefineParam.AllowsAny(TogglesOf(weapon, IWeaponStatus.Flat))
        && setting.paramRateRefineParam.AllowsAny(TogglesOf(weapon, IWeaponStatus.Rate))
        && setting.excludeRefineParam.IsMet(entry => entry != (int)Exclude_LvMax || weapon.Level != weapon.Max_Level));

    public static List<WeaponData> Sort(List<WeaponData> weapons, SortParam setting) =>
        setting.Sort(weapons, KeyOf(setting.basicSortCategory),
            weapon => setting.basicSortCategory == SortCategory.PossessionNum ? weapon.Weapon_ID : weapon.Book_ID);

    static Func<WeaponData, int>? KeyOf(SortCategory key) => key switch
    {
        SortCategory.ID => static weapon => weapon.Book_ID,
        SortCategory.Lv => static weapon => weapon.Level,
        SortCategory.Rarity => static weapon => weapon.Rare,
        SortCategory.WeaponType => static weapon => (int)weapon.WeaponType,
        SortCategory.GetTime => static weapon => weapon.InventoryID,
        SortCategory.PossessionNum => CountOwned(),
        _ => null
    };

    static Func<WeaponData, int> CountOwned()
    {
        var counts = LocalUser.Instance.GetTUserWeaponInventoryAll().CountBy(static owned => owned.WeaponId).ToDictionary();
        return weapon => counts.GetValueOrDefault(weapon.Weapon_ID);
    }

    static IEnumerable<int> TogglesOf(WeaponData weapon, int valueType) =>
        from toggle in ToggleStatuses.Index()
        where weapon.MainStatus.Any(status => status.ValueType == valueType && status.StatusType == toggle.Item)
        select toggle.Index;
}
