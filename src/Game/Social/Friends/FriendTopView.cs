using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

public sealed class FriendTopView : UIView
{
    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly CellList list = null!;
    [Authored] readonly Text ownCode = null!, listTitle = null!, listCount = null!, noneText = null!;
    [Authored] readonly Scenode counter = null!, search = null!, none = null!;
    [Authored] readonly TextField searchField = null!;
    [Authored] readonly Button searchButton = null!;

    [Authored] public SortToggleManager SortToggleManager { get; } = null!;

    public FriendTab Tab { get; private set; }

    public Action? TabChanged { get; set; }

    public string SearchText => searchField.Value.Trim();

    public override void OnAwake()
    {
        ownCode.Value = LocalUser.Instance.FollowCode.CurrentValue;
        searchField.Changed.Prepend("").Subscribe(_ => searchButton.Interactable = SearchText != "").AddTo(this);
        tabs.OnChange += toggle =>
        {
            Tab = (FriendTab)toggle!.Node.SiblingIndex;
            TabChanged?.Invoke();
        };
    }

    public void Show(IReadOnlyList<Friend> shown, FriendData all, Action<Friend> onClick, bool keepPosition)
    {
        list.Show<FriendAssistObject>(shown.Count, (row, index) =>
            row.Set(shown[index], all.FollowerList, onClick), keepPosition);
        search.ActiveSelf = Tab == FriendTab.Search;
        counter.ActiveSelf = !search.ActiveSelf;
        listTitle.Value = Tab == FriendTab.Follows ? "フォロー" : "フォロワー";
        listCount.Value = $"{(Tab == FriendTab.Follows ? all.FollowList : all.FollowerList).Count}人";
        none.ActiveSelf = shown.Count == 0;
        var isFiltered = Tab == FriendTab.Follows ? all.FollowList.Count > 0
            : Tab == FriendTab.Followers && all.FollowerList.Count > 0;
        noneText.Value = Tab switch
        {
            _ when isFiltered => "絞り込み条件に合うプレイヤーはいません",
            FriendTab.Follows => "フォロー中のプレイヤーはいません",
            FriendTab.Followers => "フォロワーはいません",
            _ => "該当するプレイヤーが見つかりません"
        };
    }
}

/// <summary>The tabs of the friends' screen, in their order.</summary>
public enum FriendTab { Follows, Followers, Search }
