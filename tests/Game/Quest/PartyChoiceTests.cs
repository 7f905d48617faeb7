/*
 * Checks what can be chosen before a battle and how it is listed. Some tests hand made-up lists
 * straight to a presenter or argument, while the others enter a session through Outset and tap
 * through the windows. Where a view is added to the canvas by hand, its quest type is set in
 * ResumeSettings first. That shared instance also carries the chosen assist and chapter from one
 * screen to the next, which is why tests write it beforehand or read it afterwards.
 */
using Nerith.Api.DataUserFriend;
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.General.ResumeSettings;
using static Nerith.UI.QuestCaseSelectView;

namespace Nerith.Game.Tests.Quests;

/// <summary>The lists before a battle: assists, chapters, dungeons, floors and enemies.</summary>
public sealed class PartyChoiceTests
{
    /// <summary>
    /// A chosen friend who is in none of the lists takes the last place of one, and its length
    /// stays two. A followed x replaces b among the followed, an unfollowed x replaces e among the
    /// recommended. Friends a and c are listed already, so nothing moves.
    /// </summary>
    [Theory]
    [InlineData("x", true, "a x", "b c", "d e")]
    [InlineData("a", true, "a b", "b c", "d e")]
    [InlineData("x", false, "a b", "b c", "d x")]
    [InlineData("c", false, "a b", "b c", "d e")]
    public void The_chosen_friend_stays_in_the_list(string code, bool isFollowed, string follows, string followers, string others)
    {
        var data = new FriendData { FollowList = { All("a b") }, FollowerList = { All("b c") }, RecommendList = { All("d e") } };
        // The constructor itself changes the lists in data, so the new object is dropped and data
        // is examined.
        _ = new FriendAssistSelectPresenter.Context(data, new() { FollowCode = code, IsFollow = isFollowed ? 1 : 0 });
        // Both sides are built from follow codes alone, which keeps the other fields of a friend
        // out of the comparison.
        Assert.Equal([All(follows), All(followers), All(others)],
            new[] { data.FollowList, data.FollowerList, data.RecommendList }.Select(static list => All(Codes(list))));

        static string Codes(IEnumerable<Friend> list) => string.Join(' ', list.Select(static friend => friend.FollowCode));
        static Friend[] All(string codes) => [.. codes.Split(' ').Select(static code => new Friend { FollowCode = code })];
    }

    [Fact]
    public async Task The_assists_are_listed_once_each_in_an_order_that_is_kept_and_asked_for_at_most_every_five_seconds()
    {
        await using var player = await InChapter(2, static account =>
        {
            // One resident is put on both sides of the ties, so the same person could turn up in
            // two lists. The later check for a single mutual label proves that it does not.
            var strongest = account.Realm.ResidentsNear(999)[0];
            account.State<Friends.Ties>().Follows.Add(strongest);
            account.State<Friends.Ties>().Followers.Add(strongest);
        });
        await player.OpenParty(202);
        var mutual = Instance.FriendAssist.Value;
        Assert.Equal(1, mutual.IsFollow);
        await player.Tap("friendCharacterIcon");
        await player.WaitForFront<FriendAssistSelectView>();
        Assert.Equal(mutual.Name, Says("row(Clone)", "playerName"));
        Assert.Single(player.Texts(), "相互フォロー");
        await player.Screenshot("quests/assist-list-descending");

        var before = LocalUser.Instance.GetAssistsData();
        await player.Tap("updateButton");
        // New candidates come as a new object, so the reference is compared and not the content,
        // which might be alike.
        await player.WaitFor(() => !ReferenceEquals(LocalUser.Instance.GetAssistsData(), before), "other candidates");
        await player.Wait(3);
        // Three seconds after the new list the button is still closed. The wait for it further
        // down shows that it opens again.
        Assert.False(player.CanTap("updateButton"));
        await player.Tap("sortToggle");
        await player.Tap("decisionButton");
        await player.WaitForFront<FriendAssistSelectView>();
        await player.Hold("row[1]");
        await player.WaitForFront<FriendAssistDetailView>();
        Assert.False(player.CanTap("removeButton"));
        await player.BackTo<FriendAssistSelectView>();
        await player.WaitFor(() => player.CanTap("updateButton"), "the button to come back");
        // The row still names the same friend after new candidates, a changed order and a look at
        // another's details.
        Assert.Equal(mutual.Name, Says("row(Clone)", "playerName"));
        await player.BackTo<QuestEnemyView>();
        Assert.Equal(mutual.FollowCode, Assist);
    }

    [Fact]
    public async Task An_open_chapter_can_be_chosen_and_the_next_says_why_it_is_closed()
    {
        await using var player = await InChapter(2, before: 205);
        // The hundreds of a quest's id give its chapter. No quests leave chapter 1 locked, 252
        // makes chapter 2 reached and adds chapter 3 as locked, and all quests together end in an
        // entry without a chapter.
        Assert.Equal([(1, Locked)], QuestCaseSelectPresenter.CasesOf([]));
        Assert.Equal([(2, Reached), (3, Locked)], QuestCaseSelectPresenter.CasesOf([252]));
        Assert.Equal((NoChapter, Unreleased), QuestCaseSelectPresenter.CasesOf(MasterData.GetMMainStoryQuestAll().Select(static row => row.Id))[^1]);
        await player.Tap("caseSelectButton");
        await player.Tap("case3");
        await player.Confirm("未開放の章です");
        await player.Tap("case1");
        await player.WaitForFront<QuestSelectView>();
        await player.WaitFor("102");
        await player.Screenshot("quests/case-chosen");
    }

    [Fact]
    public async Task More_chapters_than_fit_are_reached_by_the_arrows()
    {
        await using var player = await InChapter(3, before: 305);
        await player.Tap("caseSelectButton");
        await player.Screenshot("quests/cases-all");
        // Chapter 1 lies out of reach at first, and two steps of the arrow bring it in.
        Assert.False(player.CanTap("case1"));
        await player.Tap("leftArrowButton");
        await player.Tap("leftArrowButton");
        await player.Tap("case1");
        await player.WaitForFront<QuestSelectView>();
        Assert.Equal(1, Instance.WorldMapChapterID.Value);
    }

    [Fact]
    public async Task A_dungeon_without_quests_is_closed_and_a_quest_that_is_not_open_can_only_be_looked_at()
    {
        await using var player = await In(static _ => { });
        // Copies are changed, so that the dungeons held by LocalUser keep their quests and their
        // state.
        var dungeons = LocalUser.Instance.GetDungeonQuestAll().Select(static dungeon => dungeon.Clone()).ToList();
        // There are two ways to be closed: one dungeon has no quests, another has them but is not
        // playable. Both cards must give the same message.
        dungeons[0].DungeonQuestList.Clear();
        dungeons[2].IsPlayable = 0;
        Instance.questType.Value = QuestType.Dungeon;
        MainCanvas.AddDungeonPortalView(new(dungeons));
        await player.Screenshot("quests/dungeon-portal-closed");
        foreach (var closed in (string[])["exp", "ether"])
        {
            await player.Tap(closed);
            await player.Read("開催期間外です");
        }
        await player.Tap("heart");
        await player.WaitForFront<DungeonQuestSelectView>();
        await player.OpenInfo(402);
        Assert.False(player.CanTap("battleButton"));
        // Looking at a closed quest must not choose it, so the stored id stays zero.
        Assert.Equal(0, Instance.DungeonQuestID.Value);
    }

    [Fact]
    public async Task A_dungeons_card_shows_each_find_once_and_money_where_the_player_comes_for_it()
    {
        await using var player = await In(static _ => { });
        Instance.questType.Value = QuestType.Dungeon;
        MainCanvas.AddDungeonPortalView(new([.. LocalUser.Instance.GetDungeonQuestAll()]));
        await player.Screenshot("quests/dungeon-portal-first");
        var cards = MainCanvas.Instance.CurrentView!.Node.AllBelow<DungeonButton>().ToList();
        // The count is checked first, because Assert.All would also pass on an empty list.
        Assert.Equal(4, cards.Count);
        Assert.All(cards, static card =>
        {
            // A find is known by type and id together, so equal ids of different types are not
            // taken for a repeat.
            var finds = card.Node.FindBelow("drops")!.AllBelow<ItemIcon>().Select(static icon => (icon.Type, icon.ItemID)).ToList();
            Assert.Distinct(finds);
            // Works in both directions: the ether card must begin with money, and no other card
            // may.
            Assert.Equal(card.Node.Name == "ether", finds[0].Type == ItemIconType.Money);
        });
    }

    [Fact]
    public async Task Of_many_drops_seven_are_shown_and_the_last_are_reached_by_the_arrows()
    {
        await using var player = await InChapter(2);
        await player.OpenInfo(202);
        Assert.False(player.CanTap("arrowRight"));
        var drops = MainCanvas.Instance.CurrentView!.Node.FindBelow("drops")!;
        // The quest's own drops fit without arrows, so the row is filled with all items of the
        // master data instead.
        drops.Get<IconRow>()!.Show(MasterData.GetMItemAll(), static (icon, item) => icon.SetItem(item));
        await player.Frames(2);
        // Seven icons remain, however many items were given. The seventh, template[6], can be
        // tapped once the arrow has moved the row.
        Assert.Equal(7, drops.AllBelow<ItemIcon>().Count());
        Assert.False(player.CanTap("drops/template[6]"));
        await player.Tap("arrowRight");
        await player.Screenshot("quests/info-many-drops");
        Assert.True(player.CanTap("drops/template[6]"));
    }

    [Fact]
    public async Task The_towers_first_record_decides_where_it_opens()
    {
        // No screen is opened here. The session is needed for the master data, from which the top
        // floor is read.
        await using var player = await Session.LoggedIn();
        // The first record wins even though the second names a lower floor. A record left at its
        // defaults leads one above the top, where no floor can be started. Without records the top
        // floor is shown, with zero as the current one.
        Assert.Equal((12, 12, 12), Opening([new() { Id = 1, Hierarchy = 12 }, new() { Id = 1, Hierarchy = 3 }]));
        var top = MasterData.GetMTowerHierarchyAll().Max(static floor => floor.Hierarchy);
        Assert.Equal((top + 1, top + 1, null), Opening([new()]));
        Assert.Equal((top, 0, null), Opening([]));

        static (int FloorNo, int Current, int? Startable) Opening(Api.DataTower.Tower[] records)
        {
            var argument = new TowerFloorSelectArgument(records);
            return (argument.FloorNo, argument.Data!.CurrentFloor, argument.Data.CurrentFloorData?.Floor);
        }
    }

    [Fact]
    public async Task Before_a_raid_there_is_its_boss_but_no_number_no_first_reward_and_no_skip()
    {
        await using var player = await In(static _ => { });
        var raid = MasterData.GetMRaidBattle(1)!;
        Instance.questType.Value = QuestType.Tarsk;
        MainCanvas.AddQuestEnemyView(new(raid, raid.NeedStamina, raid.EventId));
        await player.Screenshot("quests/party-raid");
        Assert.Single(MainCanvas.Instance.CurrentView!.Node.FindBelow("enemyIcons")!.AllBelow<ItemIcon>());
        // None of these labels may be on the screen, so the overlap with its texts has to be
        // empty.
        Assert.Empty(player.Texts().Intersect(["STAGE", "初回報酬", "スキップ", "オート周回"]));
    }

    [Fact]
    public async Task A_skip_in_an_event_brings_its_medals_and_the_map_below_counts_the_points()
    {
        await using var player = await InEvent(2, static account => account.MakeSkippable(BattleCategory.EventQuest, 202));
        // The stranger lends a character tied to this event. With such an assist the skip has to
        // say that the assist's share is not added.
        var special = MasterData.GetMCharacterAll().First(static row => row.SpecialEventId == 2).Id;
        Instance.FriendAssist.Value = Backstage.Stranger("コハク", account =>
        {
            account.Give(eRewardTypes.Character, special, 1);
            account.User.FriendCharacterId = special;
        });
        await player.OpenInfo(202);
        await player.Tap("battleButton");
        await player.WaitForFront<QuestEnemyView>();
        await player.Tap("skipButton");
        await player.Read("スキップではアシストの分は加算されません");
        await player.Tap("btnPlus");
        await player.Confirm("1回スキップ");
        await player.Tap("experienceView/btnClose");
        await player.WaitForFront<QuestSkipRewardResultView>();
        // Inactive icons are searched too, as the medals need not be visible yet when the view
        // comes to the front.
        Assert.Contains(MainCanvas.Instance.CurrentView!.Node.AllBelow<ItemIcon>(inactive: true),
            static icon => icon.Type == ItemIconType.EventPoint);
        await player.Wait(3);
        await player.Tap("buttonNext");
        await player.WaitForFront<QuestEnemyView>();
        await player.BackTo<QuestInfoView>();
        await player.BackTo<LimitedQuestSelectView>();
        var points = Backstage.Own(static account => account.EventPoints(2));
        // Without this check a skip that brought nothing would pass, with zero on the server and
        // zero on the map.
        Assert.NotEqual(0, points);
        Assert.Equal($"{points:N0}", Says("eventPointNumText"));
    }
}
