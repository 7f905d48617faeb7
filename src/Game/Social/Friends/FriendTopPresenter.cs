using Nerith.Api.DataUserFriend;
using Nerith.Api.User;
using Nerith.Networking;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>Whom the player follows, who follows her, and whom she might: each leads to a profile.</summary>
public sealed class FriendTopPresenter : UIPresenter<FriendTopPresenter.Context>
{
    public sealed record Context(Api.Friend.ResponseGet Response);

    const string SortKey = "FriendTopSortSettings{0}";

    [Authored] readonly FriendTopView view = null!;

    FriendData friends = new();
    FriendSortUtility.SortParam sortParameter = new();

    /// <summary>Those of the first answer, so that the list keeps still while she goes through it.</summary>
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
        Preparation(keepPlace: true);
    }

    protected override void OnAwake(Context data)
    {
        friends = data.Response.FriendData ?? new();
        RecomendList = [.. friends.RecommendList];
        sortParameter.LocalLoad(SortKey);
        view.TabChanged = () => Preparation();
        view.OnAwake();
        view.SortToggleManager.SetSortAction(() => SortButtonAction(isSort: true));
        view.SortToggleManager.SetFilterAction(() => SortButtonAction(isSort: false));
        view.SortToggleManager.SetOrderAction(ReverseListAndUpdate);
        Preparation();
    }

    void Preparation(bool keepPlace = false)
    {
        var shown = FriendSortModel.Sort([.. FriendSortModel.Refine(Listed, sortParameter)], sortParameter);
        view.Show(shown, friends, friend => Visit(friend.FollowCode), keepPlace);
        UpdateSortButton();
    }

    void UpdateSortButton() =>
        view.SortToggleManager.SetState(sortParameter, FriendSortUtility.SortCategoryName(sortParameter.basicSortCategory));

    void SortButtonAction(bool isSort)
    {
        // The tap has switched the filter's toggle, which is to say whether the list is refined.
        UpdateSortButton();
        var popup = MainCanvas.AddFriendSortView(new([], Listed, sortParameter, isSort));
        popup?.AddCloseBeforCallback = () => Apply(popup.Node.Get<FriendSortPresenter>()!.GetSortParam());
    }

    void ReverseListAndUpdate()
    {
        sortParameter.FlipOrder();
        Apply(sortParameter);
    }

    void Apply(FriendSortUtility.SortParam setting)
    {
        sortParameter = setting;
        setting.LocalSave(SortKey);
        Preparation();
    }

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
