using Nerith.Api.DataUserFriend;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>The list of players whose character can assist in the battle.</summary>
public sealed class FriendAssistSelectPresenter : UIPresenter<FriendAssistSelectPresenter.Context>
{
    const string SortKey = "FriendAssistSortSettings{0}";

    /// <summary>Seconds before the server may be asked again.</summary>
    const float ASSIST_LIST_UPDATE_WATE_TIME = 5;

    public sealed class Context
    {
        public Context(FriendData friendData, Friend? selectedFriend)
        {
            (FriendData, SelectedFriend) = (friendData, selectedFriend);
            ExchageSelectedFriend();
        }

        public FriendData FriendData { get; }

        public Friend? SelectedFriend { get; }

        /// <summary>Keeps the chosen friend in the list, in place of the last followed or recommended player.</summary>
        void ExchageSelectedFriend()
        {
            if (SelectedFriend is not { } chosen)
                return;
            var isFollowed = chosen.IsFollow == 1;
            var list = isFollowed ? FriendData.FollowList : FriendData.RecommendList;
            var listed = isFollowed ? list : list.Concat(FriendData.FollowerList);
            if (list.Count > 0 && listed.All(friend => friend.FollowCode != chosen.FollowCode))
                list[^1] = chosen;
        }
    }

    [Authored] readonly FriendAssistSelectView view = null!;

    Context context = null!;
    FriendAssistSelectModel model = null!;
    SavedFriendSort sort = null!;

    /// <summary>Whether the tutorial on choosing an assist is due before this battle.</summary>
    public static bool IsTutorialDue => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_SelectAssist)
        && StoredBattle.Id == GameDefine.BATTLE_ID_MAIN_QUEST_0_2;

    protected override void OnAwake(Context data)
    {
        sort = new(view.SortToggleManager, SortKey, () => model.BaseList, Show);
        Init(data);
        if (IsTutorialDue)
            Run(ShowTutorial());
    }

    void Init(Context data)
    {
        context = data;
        model = new(data.FriendData);
        Show();
    }

    void Show() => view.Init(context, sort.Arranged);

    void ClickUpdate()
    {
        API.QuestAssist().Subscribe(call =>
        {
            var candidates = call.Response.FriendData ?? new();
            LocalUser.Instance.UpdateAssistsData(candidates);
            Init(new(candidates, view.SelectedFriendAssist));
        }).AddTo(this);
        Run(Rest());
    }

    IEnumerator<Wait> Rest()
    {
        view.UpdateButton.Interactable = false;
        yield return Wait.UnscaledSeconds(ASSIST_LIST_UPDATE_WATE_TIME);
        view.UpdateButton.Interactable = true;
    }

    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        if (view.FirstRow is { } row)
            yield return Wait.For(Pointing.PointAtOverlay(row.Button));
    }
}
