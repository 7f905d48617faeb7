using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>All who may assist, each once.</summary>
public sealed class FriendAssistSelectModel(FriendData candidates)
{
    public IReadOnlyList<Friend> BaseList { get; } =
    [
        .. candidates.FollowList.Concat(candidates.FollowerList).Concat(candidates.RecommendList)
            .DistinctBy(static friend => friend.FollowCode)
    ];
}
