using Nerith.Api.DataUserFriend;
using static Nerith.UI.FriendSortUtility;

namespace Nerith.UI;

/// <summary>
/// Sorts a list of other players by a stored setting, which the player changes with a sort bar. Until then, the strongest
/// come first.
/// </summary>
/// <param name="listed">Gives all players of the list, before the filter.</param>
/// <param name="changed">Runs when the player has changed the order or the filter.</param>
public sealed class SavedFriendSort(
    SortToggleManager bar, string keyFormat, Func<IEnumerable<Friend>> listed, Action changed)
    : SavedSort<SortParam>(bar, keyFormat, StrongestFirst, static setting => SortCategoryName(setting.basicSortCategory))
{
    static SortParam StrongestFirst => new()
    {
        basicSortCategory = SortCategory.StruggleForce, orderCategory = SortUtility.OrderCategory.Descending
    };

    /// <summary>The players that pass the filter, sorted.</summary>
    public List<Friend> Arranged => FriendSortModel.Sort([.. FriendSortModel.Refine(listed(), Setting)], Setting);

    protected override UIView? OpenPopup(bool isFromSortButton) =>
        MainCanvas.AddFriendSortView(new(resList: [], listed(), Setting, isFromSortButton));

    protected override void OnChanged(bool isFlip) => changed();
}
