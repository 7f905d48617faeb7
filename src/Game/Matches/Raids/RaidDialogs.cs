/*
 * Asks the player about follows and calls for help in a raid. Each method of Dialog opens a
 * template by its path and passes the arguments to the presenter's OnAwake, which must run before
 * any click is handled. The presenters then send the requests themselves. The follow dialog stays
 * open and redraws after each reply, while the help dialog closes once its request is answered.
 */
using Nerith.Api.DataUserFriend;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_TARSK_HELP = "ViewNew/UI_sub_TarskHelpSetting";
    public const string PATH_DIALOG_TARSK_FRIEND = "ViewNew/UI_sub_TarskFriend";

    /// <summary>Lets the player follow another participant of a raid, end that, or remove a follower.</summary>
    /// <param name="onComplete">Gets the player's new lists of follows and followers when the dialog closes, if they
    /// have changed.</param>
    public Observable<Unit> AddTarskFriendDialog(string name, string followCode, bool isFollowing, bool isFollower,
        Action<FriendData>? onComplete = null) => Ask<TarskFriendDialogPresenter>(PATH_DIALOG_TARSK_FRIEND,
        dialog => dialog.OnAwake(name, followCode, isFollowing, isFollower, onComplete)).AsUnitObservable();

    /// <summary>Calls for help against a raid's boss.</summary>
    /// <param name="state">Who has been called so far.</param>
    public Observable<Unit> AddTarskHelpDialog(int userRaidBattleId, eRaidState state) =>
        Ask<TarskHelpDialogPresenter>(PATH_DIALOG_TARSK_HELP, dialog => dialog.OnAwake(userRaidBattleId, state))
            .AsUnitObservable();
}

public sealed class TarskFriendDialogPresenter : DialogPresenter
{
    [Authored] readonly TextEx userNameText = null!;
    [Authored] readonly Text tiesText = null!;
    [Authored] readonly Scenode followButton = null!, followerButton = null!;

    string followCode = "";
    bool isFollowing, isFollower;
    /// <summary>
    /// Stays null until a reply has brought new lists, which is how closing knows whether there is
    /// anything to report.
    /// </summary>
    FriendData? friendData;
    Action<FriendData>? onComplete;

    public void OnAwake(string name, string followCode, bool isFollowing, bool isFollower, Action<FriendData>? onComplete)
    {
        this.followCode = followCode;
        this.onComplete = onComplete;
        userNameText.SetLiteral(name);
        SetTies(isFollowing, isFollower, null);
    }

    public override void ClickDialogButton(DialogResponse response) => Answer(response, () =>
    {
        if (friendData is not null)
            onComplete?.Invoke(friendData);
    });

    void ClickFollow()
    {
        if (!IsCurrent)
            return;
        // The reply changes only the follow. The other tie is read when the reply arrives, not at
        // the click, so a change made meanwhile is kept.
        if (isFollowing)
            FriendUtility.ReleaseFollow(followCode, response => SetTies(false, isFollower, response.FriendData));
        else
            FriendUtility.RequestFollow(followCode, response => SetTies(true, isFollower, response.FriendData));
    }

    void ClickFollower()
    {
        if (IsCurrent)
            FriendUtility.ReleaseFollower(followCode, response => SetTies(isFollowing, false, response.FriendData));
    }

    void SetTies(bool following, bool follower, FriendData? lists)
    {
        // A reply can arrive after the dialog is gone, when its nodes must no longer be touched.
        if (!IsAlive)
            return;
        isFollowing = following;
        isFollower = follower;
        friendData = lists;
        followButton.Below<Text>()!.Value = isFollowing ? "フォロー解除する" : "フォローする";
        // Set only while a click would end the follow.
        followButton.Get<Button>()!.Costs = isFollowing;
        followerButton.ActiveSelf = isFollower;
        tiesText.Value = (isFollowing, isFollower) switch
        {
            (true, true) => "相互フォロー中です",
            (true, false) => "フォロー中です",
            (false, true) => "あなたをフォローしています",
            _ => "まだフォローしていません"
        };
    }
}

/// <summary>
/// OK sends the chosen call for help. The back key, or OK without a choice, only closes the dialog.
/// </summary>
public sealed class TarskHelpDialogPresenter : DialogPresenter
{
    [Authored] readonly Toggle friendOnlyToggle = null!, allUserToggle = null!;

    int userRaidBattleId;
    bool isSending;

    public void OnAwake(int userRaidBattleId, eRaidState state)
    {
        this.userRaidBattleId = userRaidBattleId;
        // Once friends have been called, only the call to all users is left to choose.
        friendOnlyToggle.Node.ActiveSelf = state != eRaidState.HelpRequestForFriends;
    }

    public override void ClickDialogButton(DialogResponse response)
    {
        // Until the request ends, neither a second OK nor the back key has any effect.
        if (isSending)
            return;
        // The back key asks nobody, whatever is chosen.
        if (response == DialogResponse.No || !friendOnlyToggle.IsOn && !allUserToggle.IsOn)
        {
            Answer(DialogResponse.Confirm);
            return;
        }
        // Set before the request starts and cleared when the subscription ends. If no reply is
        // delivered, the dialog therefore stays open and OK works again.
        isSending = true;
        // With both toggles on, the call goes to friends only.
        API.RaidRequestRelief(userRaidBattleId, friendOnlyToggle.IsOn
            ? eRaidState.HelpRequestForFriends : eRaidState.HelpRequestForAll)
            .Do(onDispose: () => isSending = false).Subscribe(_ => Answer(response)).AddTo(this);
    }
}
