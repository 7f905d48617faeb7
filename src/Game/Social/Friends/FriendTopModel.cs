using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>The most important data of another player. A long press on the lent character shows it in full.</summary>
public sealed class FriendTopModel : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly TextEx userName = null!;
    [Authored] readonly Text titleName = null!, level = null!, power = null!, lastLogin = null!;

    public Friend? Friend { get; private set; }

    public void Set(Friend friend)
    {
        Friend = friend;
        userName.SetLiteral(friend.Name);
        icon.SetItem(friend.FriendCharacter);
        icon.LongClick = _ => Dialog.Instance.AddFriendAssist(new(friend),
            isOverDialog: Dialog.Instance.DialogCount > 0).Subscribe();
        titleName.Value = MasterData.GetMTitle(friend.TitleId)?.Name ?? "";
        level.Value = $"{friend.Level}";
        power.Value = $"{friend.DeckScore:N0}";
        lastLogin.Value = TimeUtility.GetLastTime(TimeUtility.FromUnixTime(friend.LoginAt));
    }
}
