using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>The sort popup for characters, cards and weapons. The back key confirms it.</summary>
public class UnitElementSortPresenter : SortPresenter<UnitElementSortPresenter.Context, SortParam>
{
    /// <param name="resList">Is replaced by the units of <paramref name="origList"/> that pass the filter.</param>
    public sealed record Context(List<InventoryData> resList, IReadOnlyCollection<InventoryData> origList,
        SortParam sortParam, DisplayCategory category, bool isFromSortButton);

    static readonly string[] exclusionNames = ["Lv最大を除く", "突破最大を除く", "特効のみ", "突破可能のみ"];

    protected override void OnAwake(Context context)
    {
        var copy = new SortParam();
        var category = context.category;
        Edit(context.sortParam, copy, backKey: DecisionEvent, fill: setting =>
        {
            var arranged = UnitSort.Arrange(context.origList, setting);
            context.resList.Clear();
            context.resList.AddRange(arranged);
        });

        var keys = category.SortKeys.ToLookup(static key => StatusOf(key) is not null);
        var exclusions = Choices.Of("その他", category.Exclusions, static exclusion => exclusionNames[(int)exclusion]);
        Offer([Choices.Of("基本", keys[false], NameOf), Choices.Of("ステータス", keys[true], NameOf)],
        [
            .. from kind in category.RefineGroups
               where kind != RefineCategory.ExcludeRefine
               select new RefineGroup(copy[kind], ChoicesOf(kind)),
            new(copy.excludeRefineParam, exclusions, IsPartial: true)
        ], context.isFromSortButton);

        string NameOf(SortCategory key) => SortCategoryName(key, category.SortType == SortType.Weapon);
    }

    static Choices ChoicesOf(RefineCategory group) => group switch
    {
        RefineCategory.Rarity => Choices.Rarities,
        RefineCategory.CardRarity => Choices.CardRarities,
        RefineCategory.Element => Choices.Elements,
        RefineCategory.WeaponType => Choices.WeaponKinds,
        RefineCategory.MainSkillType => Choices.SkillTypes,
        RefineCategory.Param => Choices.MainStatuses("メイン効果"),
        RefineCategory.Param_Rate => Choices.MainStatuses("メイン効果 %"),
        _ => Choices.Heroines
    };
}
