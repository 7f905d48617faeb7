using Nerith.Api.DataUserFriend;
using Nerith.Api.User;
using Nerith.Networking;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// Three tabs: whom the player follows, followers, and suggestions with a search. A tap on a row opens the profile.
/// </summary>
public sealed class FriendTopPresenter : UIPresenter<FriendTopPresenter.Context>
{
    public sealed record Context(Api.Friend.ResponseGet Response);

    const string SortKey = "FriendTopSortSettings{0}";

    [Authored] readonly FriendTopView view = null!;

    FriendData friends = new();
    SavedFriendSort sort = null!;

    /// <summary>
    /// The suggestions of the first answer. Later answers bring others, which would change the list under the player's
    /// hands.
    /// </summary>
    List<Friend> RecomendList = [];

    bool isVisiting;

    IReadOnlyList<Friend> Listed => view.Tab switch
    {
        FriendTab.Follows => friends.FollowList,
        FriendTab.Followers => friends.FollowerList,
        _ => RecomendList
    };

    public void UpdateFriendData(FriendData? data)
    {
        friends = data ?? new();
        RecomendList.RemoveAll(stranger => friends.FollowList.Any(followed => followed.FollowCode == stranger.FollowCode));
        Preparation(keepPosition: true);
    }

    protected override void OnAwake(Context data)
    {
        friends = data.Response.FriendData ?? new();
        RecomendList = [.. friends.RecommendList];
        sort = new(view.SortToggleManager, SortKey, () => Listed, () => Preparation());
        view.TabChanged = () => Preparation();
        view.OnAwake();
        Preparation();
    }

    void Preparation(bool keepPosition = false) =>
        view.Show(sort.Arranged, friends, friend => Visit(friend.FollowCode), keepPosition);

    void Search()
    {
        if (LocalUser.Instance.IsMe(view.SearchText))
            Tell("自身のプレイヤー IDでは検索できません");
        else
            Visit(view.SearchText);
    }

    void Visit(string followCode)
    {
        if (isVisiting)
            return;
        isVisiting = true;
        API.UserInfo(followCode).Answered(Open).Do(onDispose: () => isVisiting = false).Subscribe().AddTo(this);

        void Open(ResponseInfo info)
        {
            if (info.UserData is null)
                Tell("存在しないプレイヤー IDです");
            else
                MainCanvas.AddProfileView(new(followCode, info, this));
        }
    }

    void Copy()
    {
        Clipboard.Text = LocalUser.Instance.FollowCode.CurrentValue;
        Tell(Word.FRIEND_FOLLOWCODE_COPIED);
    }

    void ShowGuide() => TutorialDialogs(TUTORIAL_TIPS_FRIEND_TOP);

    void Tell(string message) => FriendUtility.Notice(message).Subscribe().AddTo(this);
}
