using Nerith.Api.DataUserFriend;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class FriendDialogTests
{
    static Friends.Ties TiesOf(string code) => Session.Server.With(code, static account => account.State<Friends.Ties>());

    [Theory]
    [InlineData("stranger", "フォローしました", 1)]
    [InlineData("oneself", "自分自身をフォローすることはできません", 0)]
    [InlineData("followed", "既にフォローしているプレイヤーです", 1)]
    [InlineData("one too many", "フォロー枠が上限に達しているため", Friends.MostFollows)]
    [InlineData("too popular", "フォロワー枠が上限に達しているため", 0)]
    [InlineData("nobody", "フォローすることができませんでした", 0)]
    public async Task The_offer_after_a_battle_tells_how_it_went_and_goes_on(string who, string notice, int follows)
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var friend = Backstage.Stranger("<USER_NAME>", account =>
            account.State<Friends.Ties>()
                .Followers.AddRange(Enumerable.Repeat("1", who == "too popular" ? Friends.MostFollowers : 0)));
        friend.FollowCode = who switch { "oneself" => Backstage.OwnCode, "nobody" => "0", _ => friend.FollowCode };
        if (who == "followed")
            await player.WaitFor(API.RequestFollow(friend.FollowCode));
        if (who == "one too many")
            await player.Become(static own =>
                own.State<Friends.Ties>().Follows.AddRange(Enumerable.Repeat("1", Friends.MostFollows)));
        var exits = 0;
        Dialog.Instance.AddFriendApply(friend, () => exits++).Subscribe();

        await player.Read("<USER_NAME>");
        await player.Tap("btnOk");
        await player.Read(notice);
        // The question is larger than the notice, and must not stand out from behind it.
        Assert.DoesNotContain("<USER_NAME>", player.Texts());
        await player.Tap("UI_SubWin_OP(Clone)/btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the offer to close");
        Assert.Equal((1, follows), (exits, TiesOf(Backstage.OwnCode).Follows.Count));
    }

    [Fact]
    public async Task Ties_to_a_player_of_a_raid_change_on_both_sides()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var other = Backstage.Stranger("コハク", static account =>
            account.State<Friends.Ties>().Follows.Add(Backstage.OwnCode));
        await player.Become(own => own.State<Friends.Ties>().Followers.Add(other.FollowCode));
        List<FriendData> told = [];
        Dialog.Instance.AddTarskFriendDialog(other.Name, other.FollowCode, false, true, told.Add).Subscribe();

        await Confirm("followButton", "フォローしました");
        await player.Read("フォロー解除する");
        Assert.Equal([Backstage.OwnCode], TiesOf(other.FollowCode).Followers);
        var profile = (await player.WaitFor(API.UserInfo(other.FollowCode))).Response;
        Assert.True(profile is { IsFollow: 1, IsRemove: 1, IsRequest: 0,
            UserData: { Name: "コハク", FreeCrystal: 0, Money: 0 } });

        await Confirm("followerButton", "フォロワー解除しました");
        await Confirm("followButton", "フォロー解除しました");
        await player.Tap("btnClose");
        Assert.True(told is [{ FollowList: [], FollowerList: [], RecommendList: [{ Name: "コハク", IsRequest: 1 }] }]);
        Assert.True(TiesOf(other.FollowCode) is { Follows: [], Followers: [] });
        Assert.Equal(ErrorCode.FriendErrorNotFollow, await player.RefusalOf(API.ReleaseFollow(other.FollowCode)));
        Assert.Equal(ErrorCode.FriendErrorNotFollow, await player.RefusalOf(API.ReleaseFollower(other.FollowCode)));

        async Task Confirm(string button, string notice)
        {
            await player.Tap(button);
            await player.Tap("btnOk");
            await player.Read(notice);
            await player.Tap("btnOk");
            await player.WaitFor(static () => Dialog.Instance.DialogCount == 1, "the notice to close");
        }
    }

    [Theory]
    [InlineData("followButton", "フォロワー枠が上限に達しているため")]
    [InlineData("followerButton", "すでに解除されています")]
    public async Task A_refused_tie_to_a_player_of_a_raid_says_why_and_goes_no_further(string button, string reason)
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var popular = Backstage.Stranger("コハク", static account =>
            account.State<Friends.Ties>().Followers.AddRange(Enumerable.Repeat("1", Friends.MostFollowers)));
        // The other player did follow when the list of participants was fetched.
        Dialog.Instance.AddTarskFriendDialog(popular.Name, popular.FollowCode, isFollowing: false, isFollower: true)
            .Subscribe();

        await player.Tap(button);
        await player.Tap("btnOk");
        await player.Read(reason);
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 1, "the notice to close");
        Assert.True(player.CanTap(button));
        Assert.NotEqual("Title", Scenes.Active.Name);
    }

    [Fact]
    public async Task Help_is_called_for_ones_own_raid_only_and_only_when_somebody_is_chosen()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var raid = Backstage.Own(static own => own.FindBoss(MasterData.GetMRaidBattle(1)!).Id);
        (string? Choice, eRaidState Then)[] calls =
        [
            (null, eRaidState.NotHelpRequest),
            ("friendOnlyToggle", eRaidState.HelpRequestForFriends),
            ("allUserToggle", eRaidState.HelpRequestForAll)
        ];
        foreach (var (choice, then) in calls)
        {
            Dialog.Instance.AddTarskHelpDialog(raid, State()).Subscribe();
            await (choice is null ? Task.CompletedTask : player.Tap(choice));
            await player.Tap("btnOk");
            await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
            Assert.Equal(then, State());
        }
        await player.RefusalOf(API.RaidRequestRelief(raid + 1, eRaidState.HelpRequestForAll));
        await player.RefusalOf(API.RaidRequestRelief(raid, eRaidState.Defeated));

        static eRaidState State() => Backstage.Own(static own => own.OwnRaid()!.Call);
    }

    [Fact]
    public async Task An_assist_is_taken_off_by_its_own_button_only()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var (friend, assist) = (Backstage.Stranger("コハク"), ResumeSettings.Instance.FriendAssist);
        foreach (var (leave, code) in new (Func<Task>, string)[] { (player.Back, friend.FollowCode), (() => player.Tap("btnRemove"), "") })
        {
            assist.Value = friend;
            Dialog.Instance.AddFriendAssist(new(friend, IsShowRemoveButton: true)).Subscribe();
            await player.Wait(0.5);
            await leave();
            await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
            Assert.Equal(code, assist.Value.FollowCode);
        }
    }
}
