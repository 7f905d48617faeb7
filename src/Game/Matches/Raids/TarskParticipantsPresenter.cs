/*
 * Fills the list of a raid's participants, ranked by damage and scrolled to the player's own row.
 * The presenter sorts the list once, when the screen opens, and gives each row its place, the
 * current follow lists and a callback. A row hands that callback to the follow dialog; newer lists
 * that come back through it are stored, and a refresh fills the rows from them.
 */
using Nerith.Api.DataRaid;
using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>The participants of a raid, sorted by their damage. The player can follow them here.</summary>
public sealed class TarskParticipantsPresenter : UIPresenter<TarskParticipantsPresenter.Context>
{
    /// <param name="IsResult">The battle is over, and the rewards come next.</param>
    public sealed record Context(IReadOnlyList<UserRaidParticipantData> ParticipantDataList, FriendData FriendData,
        bool IsResult, string DiscovererFollowCode);

    const int RowsAbove = 2;

    [Authored] readonly Text title = null!;
    [Authored] readonly CellList list = null!;
    [Authored] readonly Shape okButton = null!;

    /// <summary>
    /// The row callback reads this field and not the context, so a refresh shows the newest
    /// relationships.
    /// </summary>
    FriendData friends = new();

    protected override void OnAwake(Context data)
    {
        friends = data.FriendData;
        if (data.IsResult)
        {
            title.Value = "戦闘結果";
            okButton.Style = "primary";
            okButton.Node.Below<Text>()!.Value = "報酬を受け取る";
        }
        var rows = data.ParticipantDataList.OrderByDescending(static one => one.Damage).ToList();
        list.Show<TarskPlayerObject>(rows.Count,
            (row, index) => row.Set(index + 1, rows[index], friends, data.DiscovererFollowCode, UpdateRelationship));
        // FindIndex gives -1 if the player is not in the list, and Math.Max then turns -3 into 0,
        // the top. In fifth place, own is 4 and ScrollTo gets 2, which leaves two rows above the
        // player's.
        var own = rows.FindIndex(static one => LocalUser.Instance.IsMe(one.Friend.FollowCode));
        list.Content.ScrollTo(Math.Max(0, own - RowsAbove));
    }

    void UpdateRelationship(FriendData newest)
    {
        friends = newest;
        // The answer can come from a dialog after this screen is gone; the refresh is skipped when
        // Alive gives null.
        this.Alive()?.list.Refresh();
    }
}

public sealed class TarskPlayerObject : Component
{
    [Authored] readonly Text rank = null!, scoreNum = null!, relationshipText = null!;
    [Authored] readonly PodiumMedal medal = null!;
    [Authored] readonly TextEx userName = null!;
    [Authored] readonly ItemIcon character = null!;
    [Authored] readonly Scenode discovererTag = null!, mvpTag = null!, lastAttackTag = null!;
    [Authored] readonly Scenode ownObject = null!, followButton = null!;

    /// <summary>
    /// Kept from the latest Set, because ClickFollow runs later and takes no arguments.
    /// </summary>
    string followCode = "", playerName = "";
    bool isFollowing, isFollower;
    Action<FriendData>? changed;

    /// <param name="changed">Gets the player's new lists of follows and followers after a change.</param>
    public void Set(
        int position, UserRaidParticipantData participant, FriendData friends, string discoverer, Action<FriendData> changed)
    {
        this.changed = changed;
        followCode = participant.Friend.FollowCode;
        playerName = participant.Friend.Name;
        rank.Value = $"{position}";
        medal.Show(position);
        character.SetItem(participant.Friend.FriendCharacter);
        userName.SetLiteral(playerName);
        scoreNum.Value = $"{participant.Damage:N0}";
        discovererTag.ActiveSelf = followCode == discoverer;
        mvpTag.ActiveSelf = participant.IsMvp;
        lastAttackTag.ActiveSelf = participant.IsSmash;
        ownObject.ActiveSelf = LocalUser.Instance.IsMe(followCode);
        // Just one of the two nodes is shown, so players get no follow button on their own row.
        followButton.ActiveSelf = !ownObject.ActiveSelf;
        isFollowing = friends.FollowList.Any(friend => friend.FollowCode == followCode);
        isFollower = friends.FollowerList.Any(friend => friend.FollowCode == followCode);
        // Someone who follows the player but is not followed back gives (false, true), the third
        // label.
        relationshipText.Value = (isFollowing, isFollower) switch
        {
            (true, true) => "相互フォロー",
            (true, false) => "フォロー中",
            (false, true) => "フォロワー",
            (false, false) => "フォローする"
        };
    }

    void ClickFollow() =>
        Dialog.Instance.AddTarskFriendDialog(playerName, followCode, isFollowing, isFollower, changed).Subscribe()
            .AddTo(this);
}
