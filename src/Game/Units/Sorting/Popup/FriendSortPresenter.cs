using Nerith.Api.DataUserFriend;
using static Nerith.UI.FriendSortUtility;

namespace Nerith.UI;

/// <summary>The sort popup for lists of other players. The back key cancels it.</summary>
public sealed class FriendSortPresenter : SortPresenter<FriendSortPresenter.Context, SortParam>
{
    /// <param name="resList">Gets the players that pass the filter, after those that it holds already.</param>
    public sealed record Context(List<Friend> resList, IEnumerable<Friend> origList, SortParam sortParam,
        bool isFromSortButton);

    protected override void OnAwake(Context context)
    {
        var copy = new SortParam();
        Edit(context.sortParam, copy, backKey: Cancel, fill: setting =>
            context.resList.AddRange(FriendSortModel.Sort([.. FriendSortModel.Refine(context.origList, setting)], setting)));
        Offer([Choices.Of("基本", Enum.GetValues<SortCategory>(), SortCategoryName)],
        [
            new(copy.rarityRefineParam, Choices.Rarities),
            new(copy.elementRefineParam, Choices.Elements),
            new(copy.skillTypeRefineParam, Choices.SkillTypes),
            new(copy.excludeRefineParam, Choices.Counted("その他", ["特効のみ"]))
        ], context.isFromSortButton);
    }
}
