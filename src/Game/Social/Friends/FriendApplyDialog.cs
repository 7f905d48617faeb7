using Nerith.Api.DataUserFriend;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_FRIEND_APPLY = "Prefabs/UIparts/UI_SubWin_FriendApply";

    /// <summary>
    /// Offers to follow the player who has helped in a battle. The answer
    /// <see cref="FriendApplyDialogPresenter.Profile"/> asks for that player's profile.
    /// </summary>
    /// <param name="close">Runs when the dialog closes, unless the profile was asked for.</param>
    public Observable<DialogResponse> AddFriendApply(Friend friend, Action? close = null) =>
        Ask<FriendApplyDialogPresenter>(PATH_DIALOG_FRIEND_APPLY, dialog => dialog.OnAwake(friend, close));
}

public sealed class FriendApplyDialogPresenter : DialogPresenter
{
    /// <summary>
    /// The player has tapped the panel to see the profile. The caller opens it after the dialog has closed, since
    /// screens open behind dialogs.
    /// </summary>
    public const DialogResponse Profile = DialogResponse.First;

    [Authored] readonly FriendTopModel friendInfo = null!;
    [Authored] readonly Button btnOk = null!, btnCancel = null!;

    Action? closeAction;

    public void OnAwake(Friend friend, Action? close)
    {
        closeAction = close;
        friendInfo.Set(friend);
    }

    public override void ClickDialogButton(DialogResponse response)
    {
        if (!btnOk.Interactable)
            return;
        if (response == DialogResponse.Yes)
            Follow();
        else if (response == Profile)
            Answer(Profile);
        else
            Close();
    }

    void Close() => Answer(DialogResponse.Confirm, closeAction);

    void Follow()
    {
        SetButtons(false);
        API.RequestFollow(friendInfo.Friend!.FollowCode).Failed(Refused).Do(onDispose: () => SetButtons(true))
            .Subscribe(_ => CloseAfter(FriendUtility.Notice("フォローしました"))).AddTo(this);
    }

    /// <summary>Tells why the server has refused, and closes the dialog.</summary>
    void Refused(ResponseHeader header) => CloseAfter(FriendUtility.TellRefusal(header));

    void CloseAfter(Observable<Unit> notice)
    {
        // The question is larger than the notice, and would stand out from behind it.
        Node.GetOrAdd<CanvasGroup>().Alpha = 0;
        notice.Subscribe(_ => Close()).AddTo(this);
    }

    void SetButtons(bool isOn) => btnOk.Interactable = btnCancel.Interactable = isOn;
}
