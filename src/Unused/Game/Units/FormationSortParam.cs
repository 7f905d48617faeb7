using static Nerith.UI.FormationSortModel;

namespace Nerith.UI;

/// <summary>
/// A simpler sort setting for lists of cards or of their abilities. The values in its filters count from 0, also
/// elements.
/// </summary>
public abstract class FormationSortParam : SortSetting
{
    protected FormationSortParam() : base("SortType", "OrderType") => basicSortType = SortType.Get;

    public SortType basicSortType { get => (SortType)Key; set => Key = (int)value; }

    public RefineList elementRefineType { get; } = new("ElementRefineType");
    public RefineList skillCategoryRefineType { get; } = new("SkillCategoryRefineType");

    /// <summary>Conditions that a card must meet to stay.</summary>
    public RefineList excludeRefineType { get; } = new("ExcludeRefineType");

    protected override Enum NamedKey => basicSortType;
}

public sealed class FormationCardSortParam : FormationSortParam
{
    public RefineList weaponRefineType { get; } = new("WeaponRefineType");

    protected override IReadOnlyList<RefineList> Lists =>
        [elementRefineType, weaponRefineType, skillCategoryRefineType, excludeRefineType];
}

public sealed class FormationSkillSortParam : FormationSortParam
{
    public RefineList rankRefineType { get; } = new("RankRefineType");

    protected override IReadOnlyList<RefineList> Lists =>
        [elementRefineType, rankRefineType, skillCategoryRefineType, excludeRefineType];

    public int GetElementRefineCount() => elementRefineType.RefineCount;

    public int GetRankRefineCount() => rankRefineType.RefineCount;

    public int GetSkillCategoryRefineCount() => skillCategoryRefineType.RefineCount;
}
