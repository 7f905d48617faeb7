using Nerith.Api.DataUserInventory;
using Nerith.Battle;
using Nerith.Server;
using Nerith.Tutorial;
using static Nerith.Game.Tests.Battle.Winning;
using static Nerith.General.LevelManager;
using static Nerith.General.ResumeSettings;
using static Nerith.General.TutorialDefine;
using State = Nerith.Battle.ResultPresenter.State;

namespace Nerith.Game.Tests.Battle;

/// <summary>Results with the real server, from the last action to the next scene.</summary>
public sealed class ResultRoadTests
{
    static ResumeSettings Resume => ResumeSettings.Instance;

    static int Cost => MasterData.GetMMainStoryQuest(Easy.Quest)!.NeedStamina;

    static void Afford(Server.Player account, int runs)
    {
        Train(account);
        // Far enough from the next level, which would refill the stamina.
        account.User.Level = 50;
        account.User.Exp = account.Realm.Master.Curve(eExpType.Player).Stage(account.User.Level)!.Exp;
        account.User.Stamina.Stamina_ = runs * Server.Quest.Of(account.Realm.Master, BattleCategory.MainQuest, Easy.Quest).Stamina;
    }

    static void AssertMirrorIsTrue() => Backstage.Own(account =>
    {
        var user = account.User;
        Assert.Null(account.OpenBattle);
        Assert.Equal((user.Level, user.Exp, user.Money, user.Xp, user.Stamina.Stamina_), (Mirror.PlayerLv.CurrentValue,
            Mirror.PlayerExp.CurrentValue, Mirror.Gold.CurrentValue, Mirror.TierXp.CurrentValue, Mirror.Stamina.CurrentValue));
        Assert.Equal(account.Characters.OrderBy(static row => row.Id),
            Mirror.GetTUserCharacterInventoryAll().OrderBy(static row => row.Id));
        Assert.Equal(account.Items.OrderBy(static row => row.Id), Mirror.GetTUserItemInventoryAll().OrderBy(static row => row.Id));
        Assert.All(account.Heroines, static row => Assert.Equal(row, Mirror.GetTUserHeroineInventoryByHeroineId(row.HeroineId)));
        return true;
    });

    /// <summary>Presses the retry button, which the panel has but no result shows.</summary>
    static Task TapRematch(TestPlayer player)
    {
        Presenter!.Node.FindBelow("buttonRematch")!.ActiveSelf = true;
        return player.Tap("buttonRematch");
    }

    [Fact]
    public async Task A_story_battle_shows_what_the_server_has_paid()
    {
        await using var player = await Easy.Start(Train);
        var (before, wire) = (Record(), new Wiretap(player));
        await player.Until(static () => Presenter?.Step == State.Point, "the experience");
        // Meant for the banner before.
        await player.TapAt(300, 300);
        await player.Reach(State.Point);
        await player.Film("battle/results/experience-film", every: 0.15);
        await player.ReadAll($"+{Record().Exp - before.Exp}", MasterData.GetMHeroine(1)!.Name);
        await player.PortrayResult("experience");
        AssertMirrorIsTrue();
        Assert.Equal(1, Assert.Single(wire.Sent<Api.Story.RequestEnd>(StoryEnd)).MissionResult.IsMissionClearList[0]);

        await player.Tap("btnMission");
        await player.Wait(1);
        await player.PortrayResult("missions");
        await player.Back();
        await player.WaitUntilGone("missionView");
        await player.TapAt(300, 300);
        await player.Reach(State.Drop);
        await player.Film("battle/results/drops-film", every: 0.15);
        await player.Wait(2);
        await player.Read($"+{Record().Xp - before.Xp}");
        await player.PortrayResult("drops");
        await player.Tap("buttonNext");
        await player.WaitForMap();
        AssertMirrorIsTrue();
    }

    [Fact]
    public async Task The_money_of_a_first_victory_is_shown_once()
    {
        const int WithMoneyAsPrize = 302;
        await using var player = await (Easy with { Quest = WithMoneyAsPrize }).Start(Train);
        var before = Record();
        await player.ReachDrops();
        var drops = Presenter!.Node.AllBelow<DropIconNode>().Where(static drop => drop.Node.Below<UI.ItemIcon>()!.Type == UI.ItemIconType.Money)
            .Sum(static drop => int.Parse(drop.Node.FindBelow("valueText")!.Get<Text>()!.Value[2..]));
        var prize = Mirror.GetQuestReward().Where(static reward => reward.RewardType == (int)eRewardTypes.Money)
            .Sum(static reward => reward.Quantity);
        Assert.NotEqual(0, prize);
        Assert.Equal(Record().Money - before.Money, drops + prize);
    }

    [Fact]
    public async Task An_event_battle_adds_its_medals_to_the_drops()
    {
        await using var player = await Session.As(Train);
        var quest = MasterData.GetMEventStoryQuestAll().First(static row => row.BattleId > 0
            && QuestUtility.IsValidEvent(row.EventId, TimeEx.NowDateTime) && MasterData.GetMBattle(row.BattleId)!.EventPoint > 0);
        await player.Become(account => account.ClearAllBefore(BattleCategory.EventQuest, quest.Id));
        FightByThemselves();
        Resume.questType.Value = QuestType.EventQuest;
        Resume.EventID.Value = quest.EventId;
        QuestUtility.StartEventStory(Resume.WorldMapEpisodeID.Value = quest.Id, progress: null, SceneType.Main);
        await player.ReachDrops();
        await player.PortrayResult("drops-event");
        var last = Presenter!.Node.AllBelow<DropIconNode>().Last().Node;
        Assert.Equal(UI.ItemIconType.EventPoint, last.Below<UI.ItemIcon>()!.Type);
        Assert.Equal($"× {Assert.Single(Record().EventStatusList).EventCurrency}", last.FindBelow("valueText")!.Get<Text>()!.Value);
        AssertMirrorIsTrue();
    }

    [Fact]
    public async Task A_dungeon_shows_experience_and_drops()
    {
        await using var player = await Session.As(Train);
        await player.Become(static account => account.ClearAllBefore(BattleCategory.Dungeon, 101));
        FightByThemselves();
        Resume.questType.Value = QuestType.Dungeon;
        QuestUtility.StartDungeon(Resume.DungeonQuestID.Value = 101, SceneType.Main);
        await player.ReachDrops();
        await player.Read("× ");
        AssertMirrorIsTrue();
        await player.Back();
        await player.WaitForHome();
    }

    [Fact]
    public async Task A_tower_shows_no_missions_or_drops_and_loads_the_player_anew()
    {
        await using var player = await Session.As(Train);
        await player.Become(static account => account.ClearAllBefore(BattleCategory.Tower, 1));
        FightByThemselves();
        QuestUtility.StartTower(MasterData.GetMTowerHierarchyAll()[0].Id, SceneType.Main);
        await player.Reach(State.Point);
        await player.Wait(3);
        await player.PortrayResult("tower");
        Assert.False(Presenter!.Node.FindBelow("btnMission")!.ActiveSelf);
        Assert.NotEmpty(Mirror.GetQuestReward());
        await player.Tap("experienceView/btnClose");
        await player.WaitForHome();
        AssertMirrorIsTrue();
    }

    [Fact]
    public async Task The_first_battle_shows_those_who_were_lent_and_counts_as_learnt()
    {
        await using var player = await (Easy with { Quest = 102, Party = [50, 46, 47, 44] }).Start();
        await player.Become(static account => account.User.TutorialFlags = 1L << (int)eTutorialIds.FIRST_SCENARIO_CLEAR_1);
        await player.FollowTutorials();
        await player.Reach(State.Point);
        await player.WaitFor(static () => Scenes.FindFirst<ExperienceView>()!.IsAnimationEnd, "the bars");
        await player.PortrayResult("first");
        Assert.All(Fighting.Context.Friends, static member =>
            Assert.InRange(Fighting.Context.Camera.WorldToViewport(member.Middle).X, 0.05f, 0.5f));
        Assert.Equal(4, player.Texts().Count($"+{(int)(0.7252747f * MasterData.GetExp(2, eExpType.Character))}".Equals));
        Assert.All(Presenter!.Node.AllBelow<CharacterNode>(),
            static row => Assert.Equal(0.725, row.Node.Below<UI.AnimationSliderEx>()!.Value, precision: 3));
        Assert.True(TutorialFlag.Instance.IsFlag(eTutorialIds.FIRST_BATTLE_CLEAR_2));
    }

    [Fact]
    public async Task Taps_before_the_answer_count_for_nothing()
    {
        await using var player = await Easy.Start(Train);
        // The answer usually comes while the victory is celebrated.
        var answer = new TaskCompletionSource<Api.Story.ResponseEnd>();
        new Wiretap(player).Answer(StoryEnd, () => answer.Task.Result);
        await player.ReachResult();
        Assert.Equal(State.Mission, Presenter!.Step);
        Presenter.Node.FindBelow("backgroundButton")!.Get<Button>()!.Click();
        answer.SetResult(new() { UserData = Record() });
        await player.Wait(3);
        Assert.Equal(State.Point, Presenter.Step);
        await player.WaitFor("experienceView");
    }

    [Fact]
    public async Task A_quest_that_the_server_knows_nothing_of_is_left()
    {
        await using var player = await Easy.Start(Train);
        var wire = new Wiretap(player);
        Resume.questType.Value = QuestType.Memory;
        await player.Until(static () => Fighting.IsOver, "the victory");
        await player.WaitForMap();
        Assert.Empty(wire.Sent<Api.Story.RequestEnd>(StoryEnd));
    }

    [Fact]
    public async Task The_offer_to_follow_a_helper_opens_the_profile()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, Easy.Quest);
            Train(account);
        });
        var helper = Resume.FriendAssist.Value = Backstage.Stranger("コハク");
        await Easy.Enter(player);
        await player.ReachDrops();
        await player.Tap("buttonNext");
        await player.Wait(0.5);
        await player.Picture("battle/results/follow-offer");
        await player.Tap("friendInfo");
        await player.WaitForFront<UI.FriendProfileView>();
        await player.Picture("battle/results/helper-profile");
        await player.Back();

        await player.Tap("friendInfo");
        await player.WaitForFront<UI.FriendProfileView>();
        await player.Tap("followButton");
        await player.Tap("btnOk");
        await player.Confirm("フォローしました");
        await player.Back();
        await player.WaitForMap();
        Assert.Equal(helper.FollowCode, Assert.Single(Backstage.Own(static own => own.FriendData().FollowList)).FollowCode);
    }

    [Fact]
    public async Task A_rematch_is_a_new_battle_and_needs_its_stamina()
    {
        await using var player = await Easy.Start(account => Afford(account, runs: 2));
        await player.ReachDrops();
        var first = Presenter!;
        await TapRematch(player);
        await player.WaitFor(() => !first.IsAlive, "the next battle");
        await player.ReachDrops();
        Assert.True(Mirror.Stamina.CurrentValue < Cost);
        AssertMirrorIsTrue();

        await TapRematch(player);
        await player.Confirm("スタミナ回復を使用しますか？", "btnCancel");
        Mirror.UpdateTUserItemInventory(
            [.. Mirror.GetTUserItemInventoryAll().Select(static item => new TUserItemInventory(item) { Quantity = 0 })]);
        await TapRematch(player);
        await player.Confirm("スタミナ回復を所持していません", "btnCancel");
        await player.Tap("buttonNext");
        await player.WaitForMap();
    }

    [Theory]
    [InlineData(2, 9, "オート周回が完了しました")]
    [InlineData(5, 2, "スタミナが不足しています")]
    public async Task A_quest_repeats_by_itself_until_its_runs_or_the_stamina_are_gone(int runs, int affordable, string notice)
    {
        await using var player = await Easy.Start(account => Afford(account, runs: affordable));
        var wire = new Wiretap(player);
        QuestUtility.StartAutoQuest(runs);
        player.Patience = 600;
        await player.Confirm(notice);
        Assert.Equal((2, 0), (wire.Sent<Api.Story.RequestEnd>(StoryEnd).Count, Resume.remainAutoQuestTimes.Value));
        AssertMirrorIsTrue();
        player.Patience = 30;
        await player.WaitFor(static () => Scenes.FindFirst<DropView>()!.IsFinished, "the boxes to open");
        await player.Tap("buttonNext");
        await player.WaitForMap();
    }

    [Fact]
    public async Task No_further_run_begins_while_the_player_is_asked_whether_to_stop()
    {
        await using var player = await Easy.Start(account => Afford(account, runs: 9));
        var wire = new Wiretap(player);
        QuestUtility.StartAutoQuest(3);
        player.Patience = 600;
        await player.WaitFor(static () => Scenes.FindFirst<DropView>() is { Node.ActiveInHierarchy: true }, "the drops");
        QuestUtility.AutoQuestTouchGuardAction();
        await player.Wait(5);
        await player.Confirm("オート周回を終了しますか");
        await player.WaitFor(static () => Scenes.FindFirst<DropView>()!.IsFinished, "the boxes to open");
        Assert.Equal((1, 0), (wire.Sent<Api.Story.RequestEnd>(StoryEnd).Count, Resume.remainAutoQuestTimes.Value));
        await player.Tap("buttonNext");
        await player.WaitForMap();
    }
}
