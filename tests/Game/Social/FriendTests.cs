using Nerith.Api.DataUserDating;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Rewards;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Social;

public sealed class FriendTests
{
    const int Walker = 4, Battle = 202;

    static LocalUser User => LocalUser.Instance;

    [Fact]
    public async Task Two_players_edit_their_profiles_and_find_follow_and_assist_each_other()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(static account =>
        {
            account.Give(eRewardTypes.Title, Walker, 1);
            foreach (var outing in MasterData.GetMDatingAll().Where(static row => row.Id % 3 != 0))
                account.All<DateSpot>().Add(new() { Id = outing.Id, SpotExp = 1_000_000 });
        });
        var (first, firstDevice) = (Backstage.OwnCode, DataFolder.Path);
        var lentAtFirst = User.FriendCharacterId.CurrentValue;
        await player.OpenFromMenu("playerButton");
        await player.WaitForFront<PlayerProfileView>();
        await player.Screenshot("social/profile-new");
        await EditEverything(player);
        await player.Screenshot("social/profile", after: 3);
        await player.Tap("UI_TGL_Record");
        await player.Screenshot("social/profile-record");
        await player.Tap("UI_TGL_HeroineRank");
        await player.Screenshot("social/profile-heroines");
        await player.Back();
        var lent = User.FriendCharacterId.CurrentValue;
        Assert.NotEqual(lentAtFirst, lent);

        await TakeDevice(player, DataFolder.At("second"), isNew: true);
        var second = Backstage.OwnCode;
        await player.OpenFromMenu("playerButton");
        await player.WaitForFront<PlayerProfileView>();
        await Rename(player, "ヒナタ改");
        await player.Back();
        await OpenFriends(player);
        await player.Screenshot("social/friends-empty");
        await player.Tap("UI_TGL_search");
        Assert.False(player.CanTap("searchButton"));
        await Search(player, second);
        await player.Confirm("自身のプレイヤー IDでは検索できません");
        await Search(player, "12");
        await player.Confirm("存在しないプレイヤー IDです");
        await Search(player, first);
        await player.WaitForFront<FriendProfileView>();
        await player.Screenshot("social/other");
        Assert.Subset(player.Texts().ToHashSet(), new HashSet<string> { "ミナト", "谷を歩きつくした人", "2/29", "僕の邪魔はしないでよね" });
        Assert.False(player.CanTap("nameButton"));
        await player.Tap("UI_TGL_Record");
        await player.Screenshot("social/other-charms");
        await Follow(player, "フォローしました");
        await player.BackTo<FriendTopView>();
        await player.Read("該当するプレイヤーが見つかりません");
        Assert.Equal(lent, await StartBattleWith(player, first));
        await player.Back();

        await TakeDevice(player, firstDevice, isNew: false);
        await OpenFriends(player);
        await player.Tap("UI_TGL_follower");
        await player.TapRow(0);
        await player.WaitForFront<FriendProfileView>();
        await player.Read("ヒナタ改");
        await Follow(player, "フォローしました");
        await player.BackTo<FriendTopView>();
        await player.Read("相互フォロー");
        Assert.Equal(lentAtFirst, await StartBattleWith(player, second));
        await player.Tap("copyButton");
        await player.Read("コピーしました");
        Assert.Equal(first, Clipboard.Text);
    }

    [Fact]
    public async Task Residents_fill_the_lists_and_names_are_never_markup()
    {
        const string name = "<b>ア</b><CR>";
        await using var player = await Session.In(LevelManager.SceneType.Main,
            options: new(ContentFolder.Public, HasResidents: true));
        await player.WaitForHome();
        var odd = Backstage.Stranger(name).FollowCode;
        foreach (var code in Backstage.Own(static account => account.Realm.ResidentsNear(80)).Take(9).Append(odd))
            await player.WaitFor(API.RequestFollow(code));
        Session.Clock.Advance(TimeSpan.FromHours(2));
        await OpenFriends(player);
        await player.Screenshot("social/friends");
        await player.Tap("orderToggle");
        await player.Tap("UI_TGL_search");
        await player.Screenshot("social/friends-search");
        await Search(player, odd);
        await player.WaitForFront<FriendProfileView>();
        await player.Screenshot("social/other-new");
        Assert.Contains(name, player.Texts());
        Assert.False(player.CanTap("menuButton"));
        await Follow(player, "フォロー解除しました");
        await player.BackTo<FriendTopView>();
        await player.Tap("UI_TGL_follow");
        await player.Read("9人");
        await player.Tap("guideButton");
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the guide");
    }

    [Fact]
    public async Task A_birthday_that_the_server_refuses_stays_out_of_the_mirror()
    {
        await using var player = await Session.LoggedIn();
        using var refused = ProfileEdit.Save(static profile => profile.Birthday = "2/30").Subscribe();
        await player.Read("誕生日が正しくありません");
        Assert.Equal("", User.Birthday.CurrentValue);
    }

    /// <summary>Starts the game anew on another device, against the same server.</summary>
    static async Task TakeDevice(TestPlayer player, string folder, bool isNew)
    {
        GamePlayerPrefs.Instance.Save();
        player.Restart();
        DataFolder.Use(Directory.CreateDirectory(folder).FullName);
        if (isNew)
        {
            Road.HaveSeenThePrologue();
            await player.BeRegular();
        }
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
    }

    /// <returns>The character whom the other player, whom the player must follow, sends into it.</returns>
    static async Task<int> StartBattleWith(TestPlayer player, string other)
    {
        Backstage.Change(Backstage.OwnCode, Travel.Before(Battle));
        Assert.Equal(other, (await player.WaitFor(API.QuestAssist())).Response.FriendData.FollowList.Single().FollowCode);
        var start = await player.WaitFor(API.MainQuestBattleStart(Battle, Battle, 1, other, 0, eQuestType.MainQuest));
        return start.Response.FriendData.CharacterId;
    }

    static async Task EditEverything(TestPlayer player)
    {
        await Rename(player, "ミナト");
        await WriteComment(player);

        await player.Tap("titleButton");
        await player.WaitFor("requirementText");
        await player.TapRow(2);
        await player.Screenshot("social/title-locked");
        Assert.False(player.CanTap("okButton"));
        await player.TapRow(Walker);
        await player.Tap("okButton");
        await player.Read("称号を変更しました");

        await player.Tap("birthdayButton");
        await player.WaitFor("month");
        var lists = Scenes.FindFirst<UserProfileBirthdaySettingPresenter>()!.Node.AllBelow<DropDown>().ToList();
        lists[1].Value = 30;
        lists[0].Value = 1;
        await player.Screenshot("social/birthday");
        await player.Tap("buttonOk");
        await player.Confirm("2/29");
        await player.WaitUntilGone("birthdayButton");

        await player.Tap("btn_edit_comment");
        await player.Tap("templateButton");
        await player.TapRow(8);
        await player.Screenshot("social/comment-templates");
        await player.Tap("okButton");
        await player.WaitUntilGone("prevText");
        await player.Tap("word1Button");
        await player.TapRow(3);
        await player.Screenshot("social/comment-words");
        await player.Tap("okButton");
        await player.WaitUntilGone("prevText");
        await player.Screenshot("social/comment");
        await player.Tap("okButton");
        await player.Read("コメントを変更しました");

        foreach (var button in new[] { "favoriteButton", "assistButton" })
        {
            await player.Tap(button);
            await player.Wait(0.5);
            var cell = Scenes.FindFirst<ListManager>()!.ElementList.First(static cell => cell.Node.ActiveSelf);
            cell.Node.Name = "wanted";
            await player.Tap("wanted");
            await player.Tap("okButton");
            await player.Read(button == "assistButton" ? "アシストキャラを変更しました" : "お気に入りキャラを変更しました");
        }
    }

    /// <summary>The record has no room for the words.</summary>
    static async Task WriteComment(TestPlayer player)
    {
        Dialog.Instance.AddInputUserNameDialog(new(Type: UserInputType.Comment, IsView: true)).Subscribe();
        await player.Type(new string('あ', 21), "inputField");
        await player.Tap("buttonOk");
        await player.Confirm("20文字以内で入力してください");
        Scenes.FindFirst<TextField>()!.Value = "";
        await player.Type(new string('あ', 20), "inputField");
        await player.Tap("buttonOk");
        await player.WaitUntilGone("inputField");
        Assert.Equal((1, 1), (Backstage.Own(static account => account.User.CommentId),
            LocalUser.Instance.CommentId.CurrentValue));
    }

    static async Task Rename(TestPlayer player, string name)
    {
        await player.Tap("nameButton");
        await player.Type(name, "inputField");
        await player.Tap("buttonOk");
        await player.WaitUntilGone("inputField");
        await player.Read(name);
    }

    static async Task OpenFriends(TestPlayer player)
    {
        await player.OpenFromMenu("friendButton");
        await player.WaitForFront<FriendTopView>();
    }

    static async Task Search(TestPlayer player, string code)
    {
        Scenes.FindFirst<TextField>()!.Value = "";
        await player.Type(code, "searchField");
        await player.Tap("searchButton");
    }

    static async Task Follow(TestPlayer player, string notice)
    {
        await player.Tap("followButton");
        await player.Tap("btnOk");
        await player.Confirm(notice);
    }
}
