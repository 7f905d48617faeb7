using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>The players who may assist; a tap on one closes the screen.</summary>
public sealed class FriendAssistSelectView : UIView
{
    [Authored] readonly CellList list = null!;

    [Authored] public SortToggleManager SortToggleManager { get; } = null!;

    [Authored] public Button UpdateButton { get; } = null!;

    /// <summary>The chosen friend, read by the caller when the screen closes.</summary>
    public Friend? SelectedFriendAssist { get; private set; }

    public FriendAssistObject? FirstRow =>
        list.Node.AllBelow<FriendAssistObject>().FirstOrDefault(row => list.ItemOf(row.Node) == 0);

    public void Init(FriendAssistSelectPresenter.Context context, IReadOnlyList<Friend> friends)
    {
        SelectedFriendAssist = context.SelectedFriend;
        list.Show<FriendAssistObject>(friends.Count, (row, index) =>
        {
            row.Set(friends[index], context.FriendData.FollowerList, SelectFriendAssist);
            row.SetSelect(friends[index].FollowCode == SelectedFriendAssist?.FollowCode);
        });
    }

    void SelectFriendAssist(Friend friend)
    {
        SelectedFriendAssist = friend;
        Close();
    }
}
