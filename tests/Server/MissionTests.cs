/*
 * Plays a player's missions, login stamps, event rewards and battle pass through a test server,
 * and checks what the server answers. A test makes a Device from a Testbed, prepares the player
 * directly with Change or in NewPlayer, sends requests by path, and moves the server's Now to turn
 * days, weeks and event rounds. The tests about event rounds and the end of the season use a
 * second Testbed made with movesEvents: true. Some calls leave a mark on later ones: mission/get
 * decides which event mission/all_receive is about, and the first myhome/get of a day hands out
 * the stamps.
 */
using Nerith.Api.Mission;
using static Nerith.General.eMissionCategory;
using static Nerith.General.eMissionType;
using MissionData = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.Server.Tests;

public sealed class MissionTests : IDisposable
{
    /// <summary>
    /// The first three are mission groups, sent as UserMissionId and read back as MissionGroupNo;
    /// the last three are event ids. A group stays the same while its mission moves on: group 2
    /// goes from mission 201 to 202.
    /// </summary>
    const int DailyQuests = 2, WeeklyQuests = 12, Quests = 23, Stars = 2, Raid = 4, Harvest = 5;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so clock and players start
    /// afresh.
    /// </summary>
    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    static List<MissionData> List(Device device, bool isBeginner = false, int eventId = 0) =>
        [.. device.Call<ResponseGet>("mission/get", new RequestGet { IsBeginner = isBeginner, EventId = eventId }).MissionList];

    /// <summary>
    /// The step is the end of the mission id, so 202 gives 2. Single also checks that a chain shows
    /// one record at a time, not one for each step.
    /// </summary>
    static (int Step, int Value, int IsClear) Chain(Device device, int chain) =>
        List(device).Where(record => record.MissionGroupNo == chain)
            .Select(static at => (at.MissionId % 100, at.Value, at.IsClear)).Single();

    /// <summary>
    /// The request names no event. The server takes the event of the last mission/get, so call List
    /// with the wanted event first.
    /// </summary>
    static RequestAllReceive All(eMissionType type, int panel = 0) => new() { TabType = (int)type, PanelNo = panel };

    /// <summary>
    /// This is more than a read: the first call of a day gives the stamps, and a second one finds
    /// the list empty. Mind where a test calls it.
    /// </summary>
    static Api.Myhome.ResponseGet Home(Device device) =>
        device.Call<Api.Myhome.ResponseGet>("myhome/get", new Api.Myhome.RequestGet());

    /// <summary>Everything that a mission can ask for, by the words that the other features use.</summary>
    static void DoEverything(Player player)
    {
        var master = player.Realm.Master;
        player.User.Level = 100;
        player.User.HighestRank = 20;
        // The cards come before the lines that raise the level and skill of the first one.
        foreach (var card in master.Rows<MCard>())
            player.Give(eRewardTypes.Card, card.Id, 1);
        player.Cards.First().Level = 30;
        player.Cards.First().SkillLevel = 3;
        player.Characters.First().Level = 200;
        player.Characters.First().Rare = 5;
        // The points are set, not added, so repeated calls leave them at 8000.
        foreach (var eventId in master.Rows<MMission>().Select(static row => row.EventId).Distinct())
            player.EventStatus(eventId).EventPoint = 8000;
        // One quest for each event id is enough in each category, which keeps the many repetitions
        // short.
        var quests = ((BattleCategory[])[BattleCategory.MainQuest, BattleCategory.EventQuest, BattleCategory.Dungeon])
            .SelectMany(category => Quest.All(master, category).DistinctBy(static quest => quest.EventId));
        foreach (var quest in quests)
            for (var times = 0; times < 5; times++)
                player.Raise(new QuestCleared(quest, IsFirst: false, Stars: 0));
        Announcement[] deeds =
        [
            new GachaDrawn(1, 10), new GoodsBought(1, 1), new CharacterGrown(1), new CardGrown(1001, 2), new WeaponsMade(1),
            new DeckSaved(1, 0), new WeaponGrown(1, 2), new SpheresUnlocked(1, 5), new OutingEnded(1), new LessonsCompleted(1),
            new MatchPlayed(), new RaidWon(4)
        ];
        foreach (var deed in deeds)
            player.Raise(deed);
    }

    [Fact]
    public void Every_mission_of_the_world_can_be_cleared_and_received_exactly_once()
    {
        // Clears the whole mission table by brute repetition, then collects it group by group.
        var device = server.NewPlayer();
        // These days end on a Sunday, so that a whole week is over.
        for (var day = 0; day < 102; day++)
        {
            // The clock moves before the deeds, so that they count for the new day and are still
            // there when the loop ends.
            server.Now += TimeSpan.FromDays(1);
            device.Change(DoEverything);
        }
        // Three more rounds without moving the clock give the last day four in all, for daily
        // missions that need more than one round brings.
        for (var round = 0; round < 3; round++)
            device.Change(DoEverything);

        // The key holds what one mission/all_receive covers: a set, an event and a panel.
        foreach (var set in Testbed.Master.Rows<MMission>().GroupBy(static row => (row.Set, row.EventId, row.PanelNo)))
        {
            // Makes this event the one that the next request is about.
            List(device, set.Key.Set == Beginer, set.Key.EventId);
            var answer = device.Call<ResponseAllReceive>("mission/all_receive", All(set.Key.Set, set.Key.PanelNo));
            // A chain's record moves on in place, so the last mission, the one without a
            // successor, is what remains to be seen as received.
            Assert.All(set.Where(static row => row.NextMissionId == 0),
                row => Assert.Contains(answer.MissionList, record => record.MissionId == row.Id && record.IsReceipt == 1));
            // Nothing may be left for a second try, neither for the whole panel nor for a single
            // group.
            Assert.NotNull(device.Refusal("mission/all_receive", All(set.Key.Set, set.Key.PanelNo)));
            Assert.NotNull(device.Refusal("mission/receive", new RequestReceive { UserMissionId = set.First().GroupNo }));
        }
        Assert.Equal(0, Home(device).IsDispBeginnerMission);
    }

    [Fact]
    public void Receiving_a_panel_leaves_those_of_other_events_alone()
    {
        var device = server.NewPlayer(static player => player.ClearUpTo(BattleCategory.MainQuest, 214));
        device.Change(DoEverything);
        List(device, eventId: Raid);
        var untouched = List(device, eventId: Stars);
        var atHome = Home(device).ReceiveLimitedMissionCount;
        // The count at home is made of the receivable missions of Stars and Harvest. Those of Raid
        // are not in the sum, so receiving them below must not change it.
        Assert.Equal(untouched.Concat(List(device, eventId: Harvest)).Count(static record => record.IsReceivable), atHome);

        // Harvest was listed last, so Raid has to be listed again before its panel is received.
        List(device, eventId: Raid);
        var answer = device.Call<ResponseAllReceive>("mission/all_receive", All(low, panel: 1));
        Assert.All(answer.MissionList, static record => Assert.Equal(Raid, Testbed.Master.Row<MMission>(record.MissionId)!.EventId));
        Assert.Equal(untouched, List(device, eventId: Stars));
        Assert.Equal(atHome, Home(device).ReceiveLimitedMissionCount);
    }

    [Fact]
    public void No_two_missions_that_run_together_say_the_same()
    {
        // Builds the tables as they stand at a given time, without a server or a player.
        var authored = new EventCalendar(Testbed.Master);
        for (var round = 0; round < 3; round++)
        {
            // The rounds begin on 10 June, 1 July and 22 July, one event period of 21 days apart.
            var now = new DateTime(2026, 6, 10) + round * TimeSpan.FromDays(21);
            var tables = authored.At(now);
            // Missions without an event run at any time, the others while their event is open.
            // Those that complete a panel are left out of the comparison.
            var running = tables.Rows<MMission>().Where(row => row.Task != PanelComplete
                && (row.EventId == 0 || tables.Row<MEvent>(row.EventId) is var held && now.IsWithin(held.StartAt, held.EndAt)));
            // Line breaks are taken out first, so that texts which differ only in them count as
            // the same. Comparing with an empty list makes a failure print the text and the ids
            // that share it.
            Assert.Equal([], running.GroupBy(static row => row.Description.Replace("<CR>", "")).Where(static same => same.Count() > 1)
                .Select(static same => $"{same.Key}: {string.Join(' ', same.Select(static row => row.Id))}"));
        }
    }

    [Theory]
    [InlineData(Raid, Stars)]
    [InlineData(Stars, Raid)]
    public void An_events_missions_count_its_own_quests_and_points(int eventId, int other)
    {
        var device = server.NewPlayer(static player => player.ClearUpTo(BattleCategory.MainQuest, 214));
        // The raid event gets its progress from points and a won raid, the other one from two won
        // event quests.
        if (eventId == Raid)
            device.Change(static player =>
            {
                player.GainEventPoints(Raid, points: 1125, medals: 0);
                player.Raise(new RaidWon(Raid));
            });
        else
        {
            device.Win(BattleCategory.EventQuest, 201);
            device.Win(BattleCategory.EventQuest, 202);
        }
        // Both counters have moved for the played event, and both are still zero for the other, so
        // neither deed leaks across.
        Assert.DoesNotContain(0, Progress(eventId));
        Assert.Equal([0, 0], Progress(other));

        // A panel's first two missions are about the event's quests and its points.
        int[] Progress(int id) => [.. List(device, eventId: id).Take(2).Select(static record => record.Value)];
    }

    [Fact]
    public void A_chain_keeps_its_count_moves_on_in_place_and_is_told_once_for_each_step()
    {
        // Starts with two quests counted, one short of what the first daily step asks for.
        var device = server.NewPlayer(static player =>
        {
            player.ClearAllBefore(BattleCategory.MainQuest, 102);
            player.CountDeed(OrderClearQuest, 2);
        });
        Assert.NotNull(device.Refusal("mission/receive", new RequestReceive { UserMissionId = DailyQuests }));
        // The third quest clears mission 201 and the win reports it. The next win must not report
        // it again, although it is still waiting to be received.
        Assert.Contains(device.Win(BattleCategory.MainQuest, 102).MissionList,
            static record => record is { MissionId: 201, IsClear: 1 });
        Assert.DoesNotContain(device.Win(BattleCategory.MainQuest, 102).MissionList,
            static record => record.MissionId == 201);

        var xp = device.User.Xp;
        var answer = device.Call<ResponseReceive>("mission/receive", new RequestReceive { UserMissionId = DailyQuests });
        // The group keeps its id but now holds mission 202. Its value is 2 + 1 + 1 = 4: the quest
        // won after the first step was cleared is not lost.
        Assert.Contains(answer.MissionList,
            static record => record is { UserMissionId: DailyQuests, MissionId: 202, Value: 4, IsClear: 0 });
        Assert.Equal((xp + 100, 1), (answer.UserData.Xp, answer.TUserItemInventoryList.Count));
    }

    [Theory]
    [InlineData("2026-06-11 04:59:59", 3, 20)]
    [InlineData("2026-06-11 05:00:00", 0, 20)]
    [InlineData("2026-06-15 04:59:59", 0, 20)]
    [InlineData("2026-06-15 05:00:00", 0, 0)]
    public void Days_turn_at_five_and_weeks_on_Monday(string date, int daily, int weekly)
    {
        // Twenty quests at once are enough for the first two daily steps, so a count of zero can
        // come only from the turn of the day or week.
        var device = server.NewPlayer(static player => player.CountDeed(OrderClearQuest, 20));
        // The hour is meant in Tokyo time, so the offset is given explicitly.
        server.Now = new(GameCalendar.Parse(date)!.Value, TimeSpan.FromHours(GameDefine.TIMEZONE_TOKYO));
        // Before five the receive succeeds and moves the chain to its second step; after it the
        // count is gone and the request is refused.
        Assert.Equal(daily == 0,
            device.Refusal("mission/receive", new RequestReceive { UserMissionId = DailyQuests }) is not null);
        // The second step shows 10 for the 20 quests, as a value stops at what its step asks for.
        Assert.Equal(daily == 0 ? (1, 0, 0) : (2, 10, 1), Chain(device, DailyQuests));
        // The weekly count outlives the daily turn and ends on Monday the 15th at five. The chain
        // without a period shows 5 in each case, again the limit of its step.
        Assert.Equal((weekly, 5), (Chain(device, WeeklyQuests).Value, Chain(device, Quests).Value));
    }

    [Fact]
    public void The_second_beginners_panel_waits_for_the_prize_of_the_first_and_an_events_for_its_turn()
    {
        using var moving = new Testbed(movesEvents: true);
        var device = moving.NewPlayer(DoEverything);
        // The deeds for the second panel are done already; what is missing is the prize of the
        // first.
        Assert.NotNull(device.Refusal("mission/all_receive", All(Beginer, 2)));
        Assert.Equal(10, Home(device).ReceiveBeginnerMissionCount);
        device.Call<ResponseAllReceive>("mission/all_receive", All(Beginer, 1));
        // Refusal gives null when the server accepts the request, so this call really receives the
        // second panel.
        Assert.Null(device.Refusal("mission/all_receive", All(Beginer, 2)));

        var cleared = List(device, eventId: Stars).First(static record => record.IsReceivable);
        // After 21 days another event has its turn. A prize that was ready can then no longer be
        // received by its id.
        moving.Now += TimeSpan.FromDays(21);
        Assert.Empty(List(device, eventId: Stars));
        Assert.NotNull(device.Refusal("mission/receive", new RequestReceive { UserMissionId = cleared.UserMissionId }));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]    // the player stays away until the event is back
    public void An_events_next_round_has_new_missions_and_stamps_and_what_was_left_of_the_last_comes_once_as_presents(bool comesBetween)
    {
        using var moving = new Testbed(movesEvents: true);
        var device = moving.NewPlayer(DoEverything);
        // Without these two tutorial steps the home screen gives no stamps on event cards.
        device.Change(static player =>
        {
            player.Pass(TutorialDefine.eTutorialIds.HOME_7);
            player.Pass(TutorialDefine.eTutorialIds.COMMUNICATION_13);
        });
        // Takes a stamp in the first round, so that a later 1 proves a new card.
        Home(device);
        List(device, eventId: Stars);
        device.Call<ResponseAllReceive>("mission/all_receive", All(low, 1));
        // Panel 1 has been received, so these are the cleared missions of the other panels. They
        // must not be empty, or the comparison with the presents would prove nothing.
        var left = List(device, eventId: Stars).Where(static record => record.IsReceivable)
            .Select(static at => at.MissionId).ToList();
        Assert.NotEmpty(left);

        moving.Now += TimeSpan.FromDays(21);
        if (comesBetween)
            Assert.DoesNotContain(Home(device).LoginBonusList, static card => card.EventId == Stars);
        moving.Now += TimeSpan.FromDays(21);
        // The event is back after 42 days and its card begins at day 1 again.
        Assert.Equal(1, Home(device).LoginBonusList.Single(static card => card.EventId == Stars).Days);
        // A present for a mission carries the mission's id as its reason. Equal lists mean that
        // nothing is missing and nothing came twice, whether or not the player looked in between.
        Assert.Equal(left, device.Read(static player => player.State<PresentBox>().Waiting
            .Where(static present => present.ReasonType == (int)ePresentReasonType.MissionClear)
            .Select(static present => present.ReasonId).Where(static id => Testbed.Master.Get<MMission>(id).EventId == Stars).ToList()));

        // DoEverything had set 8000 points. The mission showing 150, not 8150, proves that the new
        // round counts from zero.
        device.Change(static player => player.EventStatus(Stars).EventPoint += 150);
        Assert.DoesNotContain(List(device, eventId: Stars), static record => record.IsReceipt == 1);
        Assert.Equal([0, 150, 1], List(device, eventId: Stars).Take(3).Select(static record => record.Value));
    }

    [Theory]
    [InlineData(2)]    // a story
    [InlineData(4)]    // raids
    [InlineData(6)]    // ranked matches
    public void An_events_rewards_can_be_earned_in_every_round(int eventId)
    {
        using var moving = new Testbed(movesEvents: true);
        var device = moving.NewPlayer();
        // Gives the number of rewards that 500 points bring.
        int Earn() => device.Read(player => player.GainEventPoints(eventId, points: 500, medals: 3).Count);
        while (!device.Read(player => player.Realm.EventIds.Contains(eventId)))
            moving.Now += TimeSpan.FromDays(21);
        var first = Earn();
        Assert.NotEqual(0, first);
        moving.Now += TimeSpan.FromDays(42);
        // Earn has to stay first in the tuple, as the other two read what it leaves. Points start
        // again and stand at 500, while medals are kept: 3 + 3 = 6.
        Assert.Equal((first, 500, 6),
            (Earn(), device.Read(player => player.EventPoints(eventId)), device.Read(player => player.EventStatus(eventId).EventCurrency)));
    }

    [Fact]
    public void What_does_not_fit_goes_to_the_present_box()
    {
        var tea = Testbed.Master.Get<MMission>(101).RewardId;
        // Brings the tea to two above the limit, whatever the player had: those two go to the box,
        // and the mission's own one follows.
        var device = server.NewPlayer(player =>
            player.Give(eRewardTypes.Item, tea, GameDefine.ITEM_LIMIT_CAPACITY - player.Quantity(tea) + 2));
        Assert.True(device.Call<ResponseAllReceive>("mission/all_receive", All(Daily)).IsAddPresentBox);
        Assert.Equal([2, 1], device.Read(static player =>
            player.State<PresentBox>().Waiting.Select(static present => present.RewardList.Quantity)));
        Assert.Equal(GameDefine.ITEM_LIMIT_CAPACITY, device.Read(player => player.Quantity(tea)));
    }

    [Fact]
    public void A_day_brings_a_stamp_on_the_regular_card_and_on_one_of_an_open_event_however_long_the_player_was_away()
    {
        // Without tutorial flags there are no stamps; the first step opens the regular card, the
        // second the event cards.
        var device = server.NewPlayer(static player => player.User.TutorialFlags = 0);
        Assert.Empty(Home(device).LoginBonusList);
        device.Change(static player => player.Pass(TutorialDefine.eTutorialIds.HOME_7));
        Assert.Equal([0], Home(device).LoginBonusList.Select(static card => card.EventId));
        device.Change(static player => player.Pass(TutorialDefine.eTutorialIds.COMMUNICATION_13));
        server.Now += TimeSpan.FromDays(1);
        // The day is raised before the clock moves, so the gaps are 2, 3, 4 days and so on.
        for (var day = 1; day <= 15; day++, server.Now += TimeSpan.FromDays(day))
        {
            var home = Home(device);
            (int, int)[] events = day switch { <= 7 => [(Stars, day)], <= 14 => [(Harvest, day - 7)], _ => [] };
            // Cards follow visits, not dates: seven for Stars, seven for Harvest, then none. The
            // regular card already has one stamp, so visit 1 shows 2, visit 6 shows 7 and visit 7
            // starts again at 1.
            Assert.Equal([.. events, (0, day % 7 + 1)],
                home.LoginBonusList.Select(static card => (card.EventId, card.Days)));
            Assert.All(home.LoginBonusList,
                static card => Assert.Equal(card.Days, card.BonusList.Sum(static bonus => bonus.IsReceipt)));
            // Sets are compared because both cards may give the same item on one day.
            Assert.Equal(home.LoginBonusList.Select(static card => card.BonusList[card.Days - 1])
                    .Where(static bonus => bonus.ItemType == (int)eRewardTypes.Item).Select(static bonus => bonus.ItemId).ToHashSet(),
                home.TUserItemInventoryList.Select(static item => item.ItemId).ToHashSet());
            Assert.True(Home(device) is { LoginBonusList: [], TUserItemInventoryList: [] });
        }
        // The first visit and the fifteen of the loop.
        Assert.Equal(16, device.User.LoginDays);
        Assert.Equal(9, Home(device).ReceivePresentCount);
    }

    [Fact]
    public void Tiers_are_sold_for_crystals_up_to_the_last_and_bring_their_rewards()
    {
        var device = server.NewPlayer(static player =>
        {
            player.User.FreeCrystal = 500;
            player.User.PaidCrystal = 40_000;
            player.GainTierXp(700);
        });
        static Api.Battlepass.RequestBuyXp Buy(int tiers) => new() { BuyQuantity = tiers };
        var bought = device.Call<Api.Battlepass.ResponseBuyXp>("battlepass/buy_xp", Buy(2));
        Assert.Equal([(1, 1), (2, 1)], bought.TierRewardList.Select(static tier => (tier.Tier, tier.RewardList.Count)));
        // Two tiers add 2000 to the 700 points. They cost 600 crystals: the 500 free ones go
        // first, then 100 paid ones.
        Assert.Equal((2, 2700, 39_900), (bought.UserData.Tier, bought.UserData.Xp, bought.UserData.PaidCrystal));
        // From tier 2, 99 more would pass the last tier, 100. The crystals would be enough, so the
        // refusal is about the limit.
        Assert.Contains("これ以上", device.Refusal("battlepass/buy_xp", Buy(99))?.Message);
        Assert.Equal(100, device.Call<Api.Battlepass.ResponseBuyXp>("battlepass/buy_xp", Buy(98)).UserData.Tier);
        Assert.NotNull(device.Refusal("battlepass/buy_xp", Buy(1)));
    }

    [Fact]
    public void The_gold_pass_is_sold_once_for_paid_crystals_and_ends_with_the_tiers_of_its_season()
    {
        using var moving = new Testbed(movesEvents: true);
        var buy = new Api.Battlepass.RequestBuyPass();
        var device = moving.NewPlayer(static player =>
        {
            // One crystal less than the price of 1500.
            player.User.PaidCrystal = 1499;
            player.GainTierXp(2500);
        });
        Assert.Equal(ErrorCode.ChargedStonesAreRunningShort, device.Refusal("battlepass/buy_pass", buy)?.Code);
        device.Change(static player => player.User.PaidCrystal = 3000);
        var bought = device.Call<Api.Battlepass.ResponseBuyPass>("battlepass/buy_pass", buy);
        // The two tiers reached before the purchase bring their gold rewards at once.
        Assert.Equal([(1, 2), (2, 2)], bought.TierRewardList.Select(static tier => (tier.Tier, tier.RewardList.Count)));
        Assert.Equal(1500, bought.UserData.PaidCrystal);
        Assert.NotNull(device.Refusal("battlepass/buy_pass", buy));

        var track = device.Call<Api.Battlepass.ResponseReward>("battlepass/reward", new Api.Battlepass.RequestReward());
        Assert.Equal(("2026-07-01 05:00:00", 100), (track.SeasonFinishAt, track.RewardList.Count));
        // The limit itself is already outside the season: one second before it the tier stands, at
        // it tier and points are zero.
        moving.Now = DateTimeOffset.FromUnixTimeSeconds(bought.UserData.BattleLimitAt - 1);
        Assert.Equal(2, device.User.Tier);
        moving.Now += TimeSpan.FromSeconds(1);
        Assert.Equal((0, 0), (device.User.Tier, device.User.Xp));
        // The pass ended too, so it can be bought again with the 1500 crystals left. At tier 0
        // there is nothing to hand over.
        Assert.Empty(device.Call<Api.Battlepass.ResponseBuyPass>("battlepass/buy_pass", buy).TierRewardList);
    }
}
