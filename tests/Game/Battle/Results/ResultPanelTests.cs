using Nerith.Api.DataUserFriend;
using Nerith.Api.Story;
using Nerith.Battle;
using Nerith.Server;
using Nerith.Tutorial;
using static Nerith.Game.Tests.Battle.Winning;
using static Nerith.General.TutorialDefine;
using State = Nerith.Battle.ResultPresenter.State;

namespace Nerith.Game.Tests.Battle;

/// <summary>The result panels after a quest, with answers that the test writes.</summary>
public sealed class ResultPanelTests
{
    static Wiretap Answer(TestPlayer player, ResponseEnd end)
    {
        var wire = new Wiretap(player);
        wire.Answer(StoryEnd, () => end);
        return wire;
    }

    static Api.DataUserInventory.TUserCharacterInventory Grown(int characterId, int level, int beyond)
    {
        var record = Mirror.GetTUserCharacterInventoryByCharaId(characterId)!.Clone();
        record.Level = level;
        record.Exp = MasterData.GetExp(level, eExpType.Character) + beyond;
        return record;
    }

    [Fact]
    public async Task At_their_fullest_the_panels_tell_everything_in_its_order()
    {
        await using var player = await (Easy with { Stage = "Bmap_05_C" }).Start(static account =>
        {
            Train(account);
            account.User.Name = "ながいなまえの旅人さんだ";
            account.User.AccelerationLimitAt = account.Realm.Now + 86400;
        });
        var missions = Fighting.Context.BattleData.missionDatas;
        missions[1] = missions[1]
            with { ConditionType = 0, Title = "味方全員が状態異常や弱体効果を一度も受けることなくクリアする" };
        var items = MasterData.GetMItemAll().Take(13).ToList();
        var drops = items.Select(static (item, index) =>
            Drop(eRewardTypes.Item, item.Id, 1 + 77 * index, reason: 2 + index % 4, rate: index is 4 or 11 ? 20 : 21));
        var heroine = Mirror.GetTUserHeroineInventoryByHeroineId(1)!.Clone();
        heroine.Level++;
        var wire = Answer(player, new()
        {
            UserData = new(Record())
            {
                Level = 12, Exp = MasterData.GetExp(12, eExpType.Player) + 40, Money = 9_010_000, Tier = 2, Xp = 2350
            },
            TUserCharacterInventory = { Grown(1, 40, 0), Grown(2, 37, 300), Grown(3, 36, 10), Grown(7, 35, 900) },
            TUserHeroineInventory = { heroine },
            HeroineRewardList = { Drop(eRewardTypes.Crystal, 0, 50).ResultData },
            BattleResult = new() { ResultList = new() { DisplayList = { drops } } }
        });
        await player.Read("LEVEL UP");
        await player.WaitFor("playerLine");
        await player.WaitFor(static () => Scenes.FindFirst<ExperienceView>()!.IsAnimationEnd, "the bars");
        await player.Wait(0.5);
        await player.ReadAll("12", "40", "あと0exp");
        await player.PortrayResult("experience-full");
        Assert.Equal([1, -1, 1], Assert.Single(wire.Sent<RequestEnd>(StoryEnd)).MissionResult.IsMissionClearList);

        await player.Tap("btnMission");
        await player.Wait(1);
        await player.PortrayResult("missions-missed");
        await player.Tap("closeButton");
        await player.Tap("experienceView/btnClose");
        await player.Film("battle/results/rare-film", every: 0.2);
        await player.Read($"{items[11].Name}を入手しました！");
        await player.PortrayResult("rare");
        await player.Reach(State.Drop);
        await player.Wait(1.8);
        await player.PortrayResult("drops-opening");
        await player.TapAt(1000, 480);
        await player.Wait(1);
        await player.PortrayResult("drops-full");
        await player.ReadAll("× 848", "あと650Xp", "+2350");
        Assert.Equal(2, Scenes.FindFirst<DropView>()!.NowTier);
        await player.Wheel("scrollRect", 5);
        await player.Read("× 9000000");
        await player.TapAt(300, 300);
        await player.WaitForMap();
    }

    [Fact]
    public async Task A_small_party_leaves_places_empty_and_no_drops_take_two_taps()
    {
        await using var player = await (Easy with { Party = [1, 3] }).Start();
        Answer(player, new() { UserData = Record(), TUserCharacterInventory = { Grown(3, 1, 30), Grown(1, 2, 0) } });
        await player.Reach(State.Point);
        await player.Wait(6);
        await player.PortrayResult("experience-small");
        Assert.Equal([MasterData.GetMHeroine(1)!.Name, MasterData.GetMHeroine(3)!.Name],
            player.Texts().Intersect(MasterData.GetMHeroineAll().Select(static heroine => heroine.Name)));
        await player.Press(Key.Enter);
        await player.Reach(State.Drop);
        await player.Tap("buttonNext");
        await player.Wait(1);
        await player.PortrayResult("drops-none");
        await player.Tap("buttonNext");
        await player.WaitForMap();
    }

    [Fact]
    public async Task A_helper_is_offered_once_to_be_followed_after_the_tutorial_on_that()
    {
        await using var player = await Easy.Start(static account =>
        {
            Train(account);
            account.User.TutorialFlags |= 1L << (int)eTutorialIds.FRIEND_ASSIST_12;
        });
        var helper = Backstage.Stranger("ユウ");
        (helper.IsFollow, helper.IsRequest) = (0, 1);
        Answer(player, new() { UserData = Record(static user => user.Money++), FriendReward = new FriendResult { Friend = helper } });
        await player.ReachDrops();
        await player.Tap("buttonNext");
        for (var taps = 0; !player.Texts().Contains("ユウ"); taps++)
        {
            Assert.True(taps < 30, "The tutorial does not end.");
            await player.Wait(1);
            await (new[] { "closeButton", "nextButton" }.FirstOrDefault(player.CanTap) is { } button
                ? player.Tap(button)
                : player.TapAt(60, 60));
            await player.Wait(1);
        }
        Assert.True(TutorialFlag.Instance.IsFlag(eTutorialIds.FRIEND_FOLLOW_11));
        await player.Tap("btnCancel");
        await player.WaitForMap();
    }

    [Fact]
    public async Task A_mission_and_a_tier_that_the_battle_has_completed_are_told_and_paid()
    {
        await using var player = await Easy.Start(static account =>
        {
            Train(account);
            (account.User.Tier, account.User.Xp) = (9, 9999);
            account.CountDeed(eMissionCategory.OrderClearQuest, times: 2);
            HudScenes.Taught(account);
        });
        var tickets = Tickets();
        await player.Reach(ResultPresenter.State.Point);
        await player.Read("メインクエストを3回クリアする");
        await player.ReachDrops();
        await player.Tap("buttonNext");
        await player.Read("ノーマル報酬");
        await player.Wait(1.5);
        await player.Read("パスLv. 10");
        await player.Picture("missions/tier-after-battle");
        await player.Tap("close");
        await player.WaitForMap();
        Assert.Equal(tickets + 1, Tickets());

        static int Tickets() =>
            MasterData.GetMGachaTicketAll().Sum(static row => Mirror.GetTUserGachaTicketInventory(row.Id)?.Quantity ?? 0);
    }

    [Fact]
    public async Task A_limited_shop_that_has_closed_by_the_servers_clock_is_not_offered()
    {
        await using var player = await Easy.Start(Train);
        await LeaveWithShop(player, secondsLeft: -1);
        await player.WaitForHome();
    }

    [Fact]
    public async Task A_limited_shop_that_has_opened_comes_before_the_map_and_its_first_rewards()
    {
        await using var player = await Easy.Start(static account =>
        {
            Train(account);
            account.CountForPedlar(LimitedShop.StaminaPerVisit - 1);
        });
        var wire = new Wiretap(player);
        await player.ReachDrops();
        await player.Tap("buttonNext");
        await player.Confirm("本日の開催回数 あと2回");
        await player.WaitFor("immediateEndLimitedShopButton");
        await player.Wait(2);
        (await player.Picture("battle/results/limited-shop")).Dispose();
        Assert.Equal(0, Assert.Single(wire.Sent<Api.Shop.RequestGet>("api/shop/get")).EventId);
        Assert.NotEmpty(Mirror.GetQuestReward());

        await player.Back();
        await player.WaitForMap();
        await player.Read("クリア報酬を入手しました！");
    }

    [Fact]
    public async Task A_limited_shop_whose_goods_do_not_come_leaves_no_empty_screen()
    {
        await using var player = await Easy.Start(Train);
        (await LeaveWithShop(player, secondsLeft: 600)).Refuse("api/shop/get");
        await player.Confirm("本日の開催回数");
        await player.Confirm("ショップを開けませんでした");
        await player.Wait(1);
        await player.WaitForHome();
    }

    static async Task<Wiretap> LeaveWithShop(TestPlayer player, int secondsLeft)
    {
        var user = Record(static user => user.Money++);
        user.OpenLimitedCount = 1;
        user.CloseLimitedAt = TimeEx.NowUnixTime + secondsLeft;
        var wire = Answer(player, new() { UserData = user });
        QuestUtility.Cache.ScenarioData!.sceneType = LevelManager.SceneType.Main;
        await player.ReachDrops();
        await player.Tap("buttonNext");
        return wire;
    }
}
