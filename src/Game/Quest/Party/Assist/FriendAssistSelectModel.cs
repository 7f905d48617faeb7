using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>All who may assist, each once, in the order that the player has chosen now or earlier.</summary>
public sealed class FriendAssistSelectModel
{
    const string baseKey = "FriendAssistSortSettings{0}";

    public FriendAssistSelectModel(FriendData candidates)
    {
        BaseList = [.. candidates.FollowList.Concat(candidates.FollowerList).Concat(candidates.RecommendList)
            .DistinctBy(static friend => friend.FollowCode)];
        SortParameter.LocalLoad(baseKey);
        UpdateSortList();
    }

    public IReadOnlyList<Friend> BaseList { get; }

    /// <summary>Those who pass the filter, sorted.</summary>
    public IReadOnlyList<Friend> SortList { get; private set; } = [];

    /// <summary>The strongest come first, until the player chooses otherwise.</summary>
    public FriendSortUtility.SortParam SortParameter { get; private set; } = new()
    {
        basicSortCategory = FriendSortUtility.SortCategory.StruggleForce, orderCategory = SortUtility.OrderCategory.Descending
    };

    /// <summary>Takes over a setting, and keeps it for the next time.</summary>
    public void Apply(FriendSortUtility.SortParam setting)
    {
        SortParameter = setting;
        setting.LocalSave(baseKey);
        UpdateSortList();
    }

    public void ReverseListAndUpdate()
    {
        SortParameter.FlipOrder();
        Apply(SortParameter);
    }

    void UpdateSortList() => SortList = FriendSortModel.Sort([.. FriendSortModel.Refine(BaseList, SortParameter)], SortParameter);
}
