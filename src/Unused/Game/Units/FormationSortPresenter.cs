/*
 * Builds the popup in which the player picks a sort key and filters. OnAwake makes a second
 * setting and passes it to Edit with the caller's, then offers choices bound to the lists of that
 * copy. The fill callback refines the original cards, sorts them and appends them to resList.
 */
using static Nerith.UI.FormationSortModel;

namespace Nerith.UI;

/// <summary>
/// The sort popup for cards or, with a <see cref="FormationSkillSortParam"/>, for abilities. The back key cancels it.
/// </summary>
public class FormationSortPresenter : SortPresenter<FormationSortPresenter.Context, FormationSortParam>
{
    /// <param name="resList">Gets the cards that pass the filter, after those that it holds already.</param>
    public sealed record Context(List<CardData> resList, IEnumerable<CardData> origList, FormationSortParam sortParam,
        bool isFromSortButton);

    /// <summary>
    /// Read by the number of an ExcludeRefineType, so the order must follow that enum.
    /// </summary>
    static readonly string[] conditionNames = ["突破済みのみ", "Lv最大のみ", "突破最大のみ", "特効のみ"];

    protected override void OnAwake(Context context)
    {
        // The copy needs the caller's type, which decides the keys and whether ranks or weapon
        // kinds are filtered.
        FormationSortParam copy =
            context.sortParam is FormationSkillSortParam ? new FormationSkillSortParam() : new FormationCardSortParam();
        Edit(context.sortParam, copy, backKey: Cancel,
            fill: setting => context.resList.AddRange(Sort([.. Refine(context.origList, setting)], setting)));

        // Splits basic keys from statuses. Abilities have no status keys; the lookup then gives an
        // empty group instead of failing.
        var keys = GetSortTypeList(copy).ToLookup(static key => key >= SortType.HP);
        ExcludeRefineType[] conditions = copy is FormationSkillSortParam
            ? [ExcludeRefineType.LvMaxOnly, ExcludeRefineType.EventEffectOnly]
            : Enum.GetValues<ExcludeRefineType>();
        Offer([Choices.Of("基本", keys[false], SortTypeName), Choices.Of("ステータス", keys[true], SortTypeName)],
        [
            new(copy.elementRefineType, Choices.Elements.Shifted(-1)),
            copy is FormationSkillSortParam skills
                ? new(skills.rankRefineType, Choices.SkillRanks)
                : new(((FormationCardSortParam)copy).weaponRefineType, Choices.WeaponKinds),
            new(copy.skillCategoryRefineType, Choices.SkillTypes),
            new(copy.excludeRefineType, Choices.Of("その他", conditions, static condition => conditionNames[(int)condition]))
        ], context.isFromSortButton);
    }
}
