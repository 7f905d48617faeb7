using Nerith.Api.DataUserFriend;
using Nerith.Api.User;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Another player's profile, with a button to follow or to stop following.</summary>
public sealed class FriendProfilePresenter : UIPresenter<FriendProfilePresenter.Context>
{
    /// <param name="responseInfo">The profile. Its IsFollow changes with the button.</param>
    /// <param name="friendTopPresenter">The friends' screen to update, if the profile was opened from there.</param>
    public sealed record Context(string friend_code, ResponseInfo responseInfo,
        FriendTopPresenter? friendTopPresenter = null);

    [Authored] readonly FriendProfileView view = null!;

    Context context = null!;

    bool IsFollowed => context.responseInfo.IsFollow == 1;

    /// <summary>
    /// Opens the profile of the player with this follow code. It does nothing if the account no longer exists.
    /// </summary>
    public static Observable<Unit> Visit(string followCode) => API.UserInfo(followCode).Answered(info =>
    {
        if (info.UserData is not null)
            MainCanvas.AddProfileView(new(followCode, info));
    });

    protected override void OnAwake(Context data)
    {
        context = data;
        view.Init(new(IsEditable: false, data.responseInfo));
        view.ShowFollowing(IsFollowed);
        view.FollowButton.Interactable = IsFollowed || data.responseInfo.IsRequest != 0;
    }

    void ClickFollow()
    {
        if (IsFollowed)
            FriendUtility.ReleaseFollow(context.friend_code, answer => FollowAction(false, answer.FriendData));
        else
            FriendUtility.RequestFollow(context.friend_code, answer => FollowAction(true, answer.FriendData));
    }

    void FollowAction(bool isFollowed, FriendData? friends)
    {
        context.responseInfo.IsFollow = isFollowed ? 1 : 0;
        view.Alive()?.ShowFollowing(isFollowed);
        context.friendTopPresenter.Alive()?.UpdateFriendData(friends);
    }
}

public sealed class FriendProfileView : ProfileView
{
    [Authored] readonly CharmList charmList = null!;

    [Authored] public Button FollowButton { get; } = null!;

    public override void Init(UserProfileArgument argument)
    {
        base.Init(argument);
        charmList.Set(CharmList.AllHeroines, argument.Response.UserDatespotList);
    }

    public void ShowFollowing(bool isFollowed)
    {
        FollowButton.Node.Below<Text>()!.Value = isFollowed ? Word.RELEASE_FOLLOW : Word.FOLLOW;
        FollowButton.Costs = isFollowed;
    }
}
