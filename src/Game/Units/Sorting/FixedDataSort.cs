using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>
/// Filters and sorts master rows for the book. Exclusions such as "at the highest level" are ignored, as they need the
/// player's own units.
/// </summary>
static class FixedDataSort
{
    /// <summary>
    /// The values of a character's or a card's master row by which it is sorted; the statuses are those of level 1.
    /// </summary>
    public readonly record struct Entry(int BookId, int HeroineId, int Rare, int SkillId, UnitStatus Status)
    {
        public int Element => MasterData.GetMSkill(SkillId)?.Attribute ?? 0;
        public int WeaponType => MasterData.GetMHeroine(HeroineId)?.WeaponType ?? 0;
        public int SkillCategory => (int?)SkillLook.Of(SkillId)?.Category ?? 0;

        public bool Passes(SortParam setting) => BookId > 0
            && setting.heroineRefineParam.Allows(HeroineId - 1)
            && setting.elementRefineParam.Allows(Element)
            && setting.skillTypeRefineParam.Allows(SkillCategory - 1);
    }

    /// <summary>Changes the list itself. A null setting leaves it as it is.</summary>
    public static List<T> SortAndRefine<T>(List<T> rows, SortParam? setting, Func<T, Entry> read,
        Func<Entry, SortParam, bool> passes)
    {
        if (setting is null)
            return rows;
        rows.RemoveAll(row => !read(row).Passes(setting) || !passes(read(row), setting));
        return setting.Sort(rows, KeyOf(setting.basicSortCategory) is { } key ? row => key(read(row)) : null);
    }

    static Func<Entry, int>? KeyOf(SortCategory key) => key switch
    {
        SortCategory.ID => static entry => entry.HeroineId,
        SortCategory.Rarity => static entry => entry.Rare,
        SortCategory.Element => static entry => entry.Element,
        SortCategory.WeaponType => static entry => entry.WeaponType,
        SortCategory.SkillType => static entry => entry.SkillCategory,
        _ => StatusOf(key) is { } status ? entry => (int)entry.Status.GetParam(status) : null
    };
}

public static class FixedCardDataSort
{
    public static List<MCard> SortAndRefine(List<MCard> rows, SortParam? setting) =>
        FixedDataSort.SortAndRefine(rows, setting,
            static row => new(row.BookId, row.HeroineId, row.Rare, row.AbilityId, UnitStatus.Of(row, level: 1)),
            static (entry, setting) => setting.cardRarityRefineParam.Allows(entry.Rare - 1));
}

public static class FixedCharaDataSort
{
    public static List<MCharacter> SortAndRefine(List<MCharacter> rows, SortParam? setting) =>
        FixedDataSort.SortAndRefine(rows, setting,
            static row => new(row.BookId, row.HeroineId, row.Rare, row.SkillId, UnitStatus.Of(row, level: 1)),
            static (entry, setting) =>
                setting.rarityRefineParam.Allows(entry.Rare - 1)
                    && setting.weaponTypeRefineParam.Allows(entry.WeaponType - 1));
}
