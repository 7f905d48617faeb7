using Nerith.Api.DataUserFriend;
using static Nerith.UI.FriendSortUtility;

namespace Nerith.UI;

/// <summary>The order of a list of other players.</summary>
/// <param name="listed">All who may be shown.</param>
/// <param name="changed">The player has chosen another order or filter.</param>
public sealed class SavedFriendSort(
    SortToggleManager bar, string keyFormat, Func<IEnumerable<Friend>> listed, Action changed, SortParam? preset = null)
    : SavedSort<SortParam>(bar, keyFormat, preset ?? new(), static setting => SortCategoryName(setting.basicSortCategory))
{
    /// <summary>Those who pass the filter, in their order.</summary>
    public List<Friend> Arranged => FriendSortModel.Sort([.. FriendSortModel.Refine(listed(), Setting)], Setting);

    protected override UIView? OpenPopup(bool isFromSortButton) =>
        MainCanvas.AddFriendSortView(new(resList: [], listed(), Setting, isFromSortButton));

    protected override void OnChanged(bool isFlip) => changed();
}
