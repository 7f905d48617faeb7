/*
 * Plays quests through the server's own calls and checks what a victory pays, which quests it
 * opens and which limits it uses up. A test usually sets a player's progress directly with
 * ClearAllBefore, then begins and ends battles with the helpers of Fighting, and compares the
 * answer, the quest lists or the stored player with the master data. Where time matters, the test
 * moves the clock of the Testbed, which the players of one test share. Chance is met with large
 * samples, ranges, or by comparing only what is certain.
 */
using Nerith.Api.DataResult;
using Nerith.Api.DataUserInventory;
using Nerith.Api.Story;
using static Nerith.General.eQuestRewardReason;
using static Nerith.General.BattleCategory;
using static Nerith.Server.Tests.Fighting;

namespace Nerith.Server.Tests;

/// <summary>What victories bring and open.</summary>
public sealed class QuestTests : IDisposable
{
    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void The_story_opens_quest_by_quest_and_pays_its_first_rewards_once()
    {
        var device = server.NewPlayer();
        var lists = device.Quests();
        // A new player sees just the first quest, without star missions.
        Assert.True(lists.MainQuestNormalProgressList is [{ QuestId: 101, IsNew: 1, IsCleared: 0, BattleMission: null }]);
        Assert.Empty(lists.MainQuestHardProgressList);
        Assert.Equal([201, 501], lists.EventQuestNormalProgressList.Select(static quest => quest.QuestId));
        Assert.Equal([[101], [201], [301], [401]],
            lists.DungeonList.Select(static kind => kind.DungeonQuestList.Select(static quest => quest.Id)));

        // A story that is left half read is not offered again at home.
        device.Begin(MainQuest, 101);
        Assert.Equal(0, device.Home().PlayingBattleCategory);
        // A new player owns 3000 free crystals, and the first clear adds 50. The second victory
        // must leave the sum at 3050.
        Assert.True(device.Win(MainQuest, 101) is { FirstResultList: [{ Quantity: 50 }], UserData.FreeCrystal: 3050 });
        Assert.True(device.Win(MainQuest, 101) is { FirstResultList: [], UserData.FreeCrystal: 3050 });
        Assert.True(device.Quests().MainQuestNormalProgressList
            is [{ IsCleared: 1, IsNew: 0 }, { QuestId: 102, IsNew: 1, BattleMission.MissionList.Count: 3 }]);
    }

    [Fact]
    public void The_last_scene_of_the_story_leaves_its_title_and_nothing_that_would_be_celebrated()
    {
        // Skips ahead in the story so that quest 435 can be begun without playing what comes
        // before it.
        var device = server.NewPlayer(static player => player.ClearUpTo(MainQuest, 433));
        device.Begin(MainQuest, 435);
        Assert.Empty(device.Win(MainQuest, 435).FirstResultList);
        // The title is stored although the answer lists no first reward, so it has to be looked up
        // in the inventory.
        Assert.Contains(GameDefine.ID_TITLE_STORY_END,
            device.Read(static player => player.All<TUserTitleInventory>().Select(static title => title.TitleId).ToList()));
    }

    [Theory]
    [InlineData(MainQuest)]
    [InlineData(EventQuest)]
    [InlineData(Dungeon)]
    [InlineData(Tower)]
    public void Every_quest_of_the_world_can_be_reached_and_its_rewards_handed_out(BattleCategory category)
    {
        // Clears what the category's first quest depends on, and leaves the category itself to be
        // played in order below.
        var device = server.NewPlayer(
            player => player.ClearAllBefore(category, Quest.All(Testbed.Master, category).First().Id));
        foreach (var quest in Quest.All(Testbed.Master, category).Where(static quest => quest.EventId != 3))   // that one is over
        {
            // A day passes before each quest, so tries used up by one are back for the next.
            server.Now += TimeSpan.FromDays(1);
            // Asking for the refusal really sends the start. If there is none, the battle is open
            // and can be ended two lines below.
            var refusal = device.Refusal(Start(category, quest.Id));
            Assert.True(refusal is null, $"{category} {quest.Id} is shut: {refusal?.Message}");
            // Tower battles have no star missions, so their list of met missions stays empty.
            Assert.Null(device.Refusal(device.End(category, BattleEndType.Win, category == Tower ? [] : [1, 1, 1])));
        }
        // Once the tower is climbed to its top, no next floor is named and both values are 0.
        // After the other categories it still stands at its first floor.
        Assert.Equal(category == Tower ? (0, 0) : (1, 1),
            (device.Quests().TowerInfo.Id, device.Quests().TowerInfo.Hierarchy));
    }

    [Theory]
    [InlineData(Dungeon, 101, 202, 10)]
    [InlineData(Tower, 1, 211, 16)]
    public void Only_its_quest_of_the_story_unlocks_a_kind_of_battle(BattleCategory category, int id, int key, int step)
    {
        // Clears the story up to the key quest but not the key quest itself, so the lock is still
        // closed.
        var device = server.NewPlayer(player => player.ClearAllBefore(MainQuest, key));
        // The game may set the tutorial flag of this step by itself, yet the next line shows that
        // this alone unlocks nothing.
        Assert.Null(device.Refusal("user/set_tutorial_flag", new Api.User.RequestSetTutorialFlag { FlagNo = step }));
        Assert.Equal(ErrorCode.InvalidBattleStart, device.Refusal(Start(category, id))?.Code);

        // Removes the flag set above, so that the next check sees only what the victory sets.
        device.Change(static player => player.User.TutorialFlags = 0);
        // The shifts bind tighter than the "or", so two bits are expected: for step 10 that is
        // 1024 + 4 = 1028.
        Assert.Equal(1L << step | 1L << 2, device.Win(MainQuest, key).UserData.TutorialFlags);
        Assert.Null(device.Refusal(Start(category, id)));
    }

    [Fact]
    public void A_dungeon_brings_experience_towards_the_seasons_tiers()
    {
        var device = server.NewPlayer(static player => player.ClearAllBefore(Dungeon, 101));
        device.Win(Dungeon, 101);
        Assert.Equal(10 * QuestOf(Dungeon, 101).Stamina, device.User.Xp);
    }

    [Theory]
    [InlineData(102, 1)]
    [InlineData(105, 2)]
    public void A_weapon_that_is_given_has_different_options_and_all_its_statuses_in_battle(int id, int statuses)
    {
        // Thirty copies are given because options are drawn by lot, and a repeated option might
        // not show in a single weapon.
        var device = server.NewPlayer(player => player.Give(eRewardTypes.Weeapon, id, 30));
        Assert.All(device.Read(player => player.Weapons.Where(weapon => weapon.WeaponId == id).ToList()), weapon =>
        {
            int[] lots = [weapon.WeaponOptionLotId1, weapon.WeaponOptionLotId2, weapon.WeaponOptionLotId3];
            // Counts the filled slots up to the first empty one and drops repeats. Weapon 102 with
            // one status needs 2 different lots, weapon 105 with two needs 3; a duplicate or a gap
            // would make the count too small.
            Assert.Equal(statuses + 1, lots.TakeWhile(static lot => lot != 0).Distinct().Count());
            Assert.Equal((1, 1), (weapon.WeaponOptionRank1, weapon.WeaponOptionRank2));
        });
    }

    [Fact]
    public void A_victory_brings_money_experience_and_what_lay_in_the_boxes()
    {
        var device = server.NewPlayer(static player =>
        {
            player.ClearAllBefore(MainQuest, 314);
            // Grows the first character with more experience than she can take, so she stops at
            // level 40 and shows that a victory adds nothing beyond the cap.
            var veteran = player.Characters.First();
            (veteran.Level, veteran.Exp) = Testbed.Master.Curve(eExpType.Character)
                .Grow(1, 0, int.MaxValue, maxLevel: 40);
        });
        var battle = QuestOf(MainQuest, 314).Battle!;
        // Must be copied before the battle, since the drops are later checked against these
        // quantities.
        var held = device.Read(static player => player.Items.ToList());
        var waves = device.Begin(MainQuest, 314).WaveList;
        var end = device.Call<ResponseEnd>(device.End(MainQuest, BattleEndType.Win));
        var drops = end.BattleResult.ResultList.DisplayList;

        // The player starts with 10000 money, so the rest is the quest's payment.
        Assert.Equal((10000 + battle.Money, battle.PlayerExp, 4),
            (end.UserData.Money, end.UserData.Exp, end.UserData.Level));
        var capped = Testbed.Master.Curve(eExpType.Character).Stage(40)!.Exp;
        // Three of the party gain the quest's experience, while the veteran stays at the value of
        // level 40. Sorting puts her last, and filtering out zero drops those who did not fight.
        Assert.Equal([battle.CharacterExp, battle.CharacterExp, battle.CharacterExp, capped],
            end.TUserCharacterInventory.Select(static owned => owned.Exp).Where(static exp => exp > 0).Order());
        Assert.Equal(Enumerable.Repeat(battle.HeroineExp, 4),
            end.TUserHeroineInventory.Select(static owned => owned.Exp).Where(static exp => exp > 0));
        // The box counts sent with the last wave must agree with the boxes shown in the result,
        // kind by kind, or the game would show boxes that do not match the loot.
        Assert.Equal((waves[^1].BronzeTreasure, waves[^1].SilverTreasure, waves[^1].GoldTreasure),
            (Count(drops, BronzeTreasure), Count(drops, SilverTreasure), Count(drops, GoldTreasure)));
        Assert.NotEmpty(drops);
        // The new stack must be what was held before plus this one drop. It adds only the entry's
        // own quantity, so it holds while an item appears once in the list.
        Assert.All(drops.Select(static drop => drop.ResultData), drop => Assert.Equal(
            drop.Quantity + held.Where(item => item.ItemId == drop.RewardId).Sum(static item => item.Quantity),
            end.TUserItemInventory.Single(item => item.ItemId == drop.RewardId).Quantity));
    }

    [Theory]
    [InlineData(100)]
    [InlineData(150)]
    public void Drops_come_at_their_rates_and_a_campaign_raises_their_amounts(int percent)
    {
        const int battles = 2000;
        var battle = QuestOf(MainQuest, 252).Battle!;
        // Draws straight from the loot code, without a player, and sums the quantities by drop
        // rate, so kinds that share a rate land in one group.
        var drops = Enumerable.Range(0, battles).SelectMany(_ => Drops.Draw(server.Dispatcher.Realm, battle, [new(), new()], percent))
            .GroupBy(static drop => drop.ResultData.DropRate, static drop => drop.ResultData.Quantity).ToList();
        Assert.Equal(5, drops.Count);
        // Divides the sum by what the rate promises at one piece per drop. At a rate of 50 and 150
        // percent that is 2000 * 0.5 * 1.5 = 1500 pieces, and 15 percent either way is accepted as
        // chance.
        Assert.All(drops, kind => Assert.InRange(kind.Sum() / (battles * kind.Key / 100.0 * percent / 100), 0.85, 1.15));
    }

    [Fact]
    public void Stars_add_up_over_battles_and_each_pays_once()
    {
        var device = server.NewPlayer(static player => player.ClearAllBefore(MainQuest, 102));
        // The second mission is not met, so only the first and third pay, and the bonus for all
        // three has to wait.
        Assert.Equal([BattleMission1, BattleMission3], Paid(1, -1, 1));
        Assert.Equal([1, 0, 1],
            device.Quests().MainQuestNormalProgressList[1].BattleMission.MissionList.Select(static mission => mission.IsCleared));
        // Neither the 2 in second place nor the two surplus entries count as a star, and the stars
        // already won pay nothing more.
        Assert.Equal([], Paid(1, 2, 1, 1, 1));
        // Meeting only the missing mission completes the set, since the other two are remembered
        // from the first battle.
        Assert.Equal([BattleMission2, BattleMissionAll], Paid(-1, 1, -1));
        Assert.Equal([], Paid(1, 1, 1));
        Assert.Equal(3020, device.User.FreeCrystal);

        // Wins once with the given missions and returns only the star rewards. This relies on the
        // enum's order: reasons from BattleMission1 upwards are kept, so ordinary drops fall out.
        List<eQuestRewardReason> Paid(params int[] met) =>
        [
            .. device.Win(MainQuest, 102, met).BattleResult.ResultList.DisplayList
                .Select(static shown => (eQuestRewardReason)shown.ReasonType).Where(static reason => reason >= BattleMission1)
        ];
    }

    [Theory]
    [InlineData(false, 1, 1020, 3000)]
    [InlineData(true, 3, 1050, 8000)]
    public void Levels_and_tiers_bring_their_rewards(bool hasGoldPass, int tierRewards, int xp, int money)
    {
        var device = server.NewPlayer(player =>
        {
            player.ClearAllBefore(MainQuest, 102);
            // Puts the player just short of the first tier. The victory adds 30 experience, or 60
            // with the pass, giving 1020 or 1050.
            player.User.Xp = 990;
            // The pass is valid while its limit lies in the future: one second ahead is enough,
            // and a limit equal to now has already run out.
            player.User.BattleLimitAt = player.Realm.Now + (hasGoldPass ? 1 : 0);
            // One point short of level 3, so any experience from the battle reaches it.
            player.Heroines.First().Exp = Testbed.Master.Curve(eExpType.Heroine).Stage(3)!.Exp - 1;
        });
        var end = device.Win(MainQuest, 102);
        Assert.Equal((1, xp), (end.UserData.Tier, end.UserData.Xp));
        Assert.Equal((1, tierRewards), (end.TierRewardList.Single().Tier, end.TierRewardList.Single().RewardList.Count));
        Assert.Equal(10000 + QuestOf(MainQuest, 102).Earnings.Money + money, end.UserData.Money);
        Assert.Equal([eRewardTypes.Item, eRewardTypes.Scenario],
            end.HeroineRewardList.Select(static reward => (eRewardTypes)reward.RewardType));
        Assert.Single(device.Read(static player => player.All<Api.DataUserInventory.TUserScenarioInventory>()));
        // A second victory crosses no further tier or level and must not repeat the rewards.
        Assert.True(device.Win(MainQuest, 102) is { TierRewardList: [], HeroineRewardList: [] });
    }

    [Fact]
    public void An_events_points_grow_with_the_partys_bonus_and_climb_its_ladder_and_its_board()
    {
        const int stars = 2;
        // A rate of 150 turns the quest's 50 points into 75.
        var special = Testbed.Master.Rows<MCharacter>()
            .First(static row => row is { SpecialEventId: stars, SpecialRate: 150 });
        var plain = server.NewPlayer(static player => player.ClearAllBefore(EventQuest, 202));
        var favoured = server.NewPlayer(player =>
        {
            player.ClearAllBefore(EventQuest, 202);
            player.Give(eRewardTypes.Character, special.Id, 1);
            // The bonus must count for a sub character as well, not just for a main one.
            player.Decks[1, 0].SubCharacterId1 = special.Id;
        });
        Assert.True(plain.Win(EventQuest, 202).UserData.EventStatusList is [{ EventId: stars, EventPoint: 50, EventCurrency: 50 }]);
        // The favoured player's points go 75, 150, 225. The ladder's reward lies above 75 and at
        // most at 150, so only the second victory shows it.
        Assert.Equal([0, 1, 0],
            Enumerable.Range(0, 3).Select(_ => Count(favoured.Win(EventQuest, 202).BattleResult.ResultList.DisplayList, QuestClear)));
        // The board ranks by the total: three victories at 75 make 225, ahead of the 50 from one
        // plain victory.
        Assert.Equal([new(1, favoured.User.FollowCode, 225), new(2, plain.User.FollowCode, 50)],
            plain.Read(static player => player.Realm.EventScores(stars).Top(9)));

        // A borrowed character brings her bonus, too.
        favoured.Change(player => player.User.FriendCharacterId = special.Id);
        plain.Call<Api.Friend.ResponseFollow>("friend/follow",
            new Api.Friend.RequestFollow { FollowCode = favoured.User.FollowCode });
        plain.Begin(EventQuest, 202, helper: favoured.User.FollowCode);
        var helped = plain.Call<Api.Story.ResponseEnd>(plain.End(EventQuest, BattleEndType.Win));
        // The plain party earns 75 instead of 50 in its second battle, thanks to the helper alone.
        Assert.Equal(50 + 75, helped.UserData.EventStatusList.Single().EventPoint);
    }

    [Theory]
    [InlineData(Dungeon, 101, 3)]
    [InlineData(MainQuest, 252, GameDefine.HARD_QUEST_CHALLENGE_RIGHTS)]
    public void Victories_use_up_the_days_tries_which_come_back_at_five(BattleCategory category, int id, int tries)
    {
        var device = server.NewPlayer(player =>
        {
            player.ClearAllBefore(category, id);
            // Plenty of stamina makes sure that the starts fail for lack of tries and not for lack
            // of stamina.
            player.AddStamina(500);
        });
        device.Begin(category, id);
        // A defeat uses up no try: the full number of victories is still possible afterwards.
        Assert.Null(device.Refusal(device.End(category, BattleEndType.Lose)));
        for (var i = 0; i < tries; i++)
            device.Win(category, id);
        // The test's clock starts 17 hours before the daily change, so this is the last second of
        // the old day.
        server.Now += TimeSpan.FromHours(17) - TimeSpan.FromSeconds(1);
        Assert.Contains("挑戦回数", device.Refusal(Start(category, id))?.Message);
        server.Now += TimeSpan.FromSeconds(1);
        Assert.Null(device.Refusal(Start(category, id)));
    }

    [Fact]
    public void The_growth_pass_adds_hard_tries_while_it_lasts()
    {
        var device = server.NewPlayer(static player =>
        {
            player.User.HardQuestRights = 4;
            player.User.AccelerationLimitAt = player.Realm.Now + 60;
            player.User.PaidCrystal = 5000;
        });
        // The pass adds ten tries to the stored 4 and ten to the maximum. They are added only
        // while it lasts, as the values after its minute show.
        Assert.Equal((14, 20), (device.User.HardQuestRights, device.User.HardQuestRightsMax));
        server.Now += TimeSpan.FromMinutes(1);
        Assert.Equal((4, 10), (device.User.HardQuestRights, device.User.HardQuestRightsMax));

        const int Pass = 2;
        var bought = device.Call<Api.Shop.ResponseBuy>("shop/buy",
            new Api.Shop.RequestBuy { ShopId = Pass, BuyCount = 1 }).UserData;
        // Buying the pass shows the ten extra tries in the shop's own answer, without another
        // request.
        Assert.Equal((14, 20), (bought.HardQuestRights, bought.HardQuestRightsMax));
    }

    [Theory]
    [InlineData(MainQuest, 202)]
    [InlineData(EventQuest, 202)]
    [InlineData(Dungeon, 101)]
    public void A_skip_costs_and_brings_what_as_many_victories_would_and_a_ticket_each(BattleCategory category, int id)
    {
        const int runs = 3;
        var fighter = server.NewPlayer(Prepare);
        var skipper = server.NewPlayer(Prepare);
        for (var run = 0; run < runs; run++)
            fighter.Win(category, id, 1, 1, 1);
        var request = Skip(category, id, runs);
        // Kept for both calls below, because the server knows a repeated request by its visit. A
        // new visit would be a second skip and cost three more tickets.
        var visit = skipper.Visit();
        var answer = skipper.Call<Api.Dungeon.ResponseSkip>(request.Path, request.Body, visit);
        // An answer that was lost is asked for again.
        Assert.Equal(answer, skipper.Call<Api.Dungeon.ResponseSkip>(request.Path, request.Body, visit));

        // Three battles and one skip of three must leave the same values wherever luck plays no
        // part.
        Assert.Equal(fighter.Read(Certain), skipper.Read(Certain));
        Assert.Equal(10 - runs, skipper.Read(static player => player.Quantity(GameDefine.SKIP_TICKET_ITEM_ID)));
        Assert.Equal([3, 2, 1, 7], answer.TUserCharacterInventory.Take(4).Select(static record => record.CharacterId));
        Assert.Empty(answer.FirstResultList);
        var drops = answer.BattleResult.ResultList.DisplayList;
        // The drops of the three runs are merged: one reason and reward may appear only once, with
        // the quantities added up.
        Assert.Distinct(
            drops.Select(static drop => (drop.ReasonType, drop.ResultData.RewardType, drop.ResultData.RewardId)));
        // Serves as the baseline of what a player owns from the start.
        var newcomer = server.NewPlayer();
        var items = drops.Select(static drop => drop.ResultData)
            .Where(static drop => drop.RewardType == (int)eRewardTypes.Item);
        Assert.NotEmpty(items);
        // The skipper's gain over a newcomer must at least cover the shown drops. It may be
        // larger, since preparing the player can bring items too.
        Assert.All(items.GroupBy(static drop => drop.RewardId), same => Assert.InRange(same.Sum(static drop => drop.Quantity),
            1, skipper.Read(player => player.Quantity(same.Key)) - newcomer.Read(player => player.Quantity(same.Key))));

        void Prepare(Player player) => player.MakeSkippable(category, id);

        // All that is not left to chance.
        static object Certain(Player player) => (player.User.Exp, player.User.Xp, player.User.Stamina.Stamina_,
            player.Character(1)!.Exp, player.Heroines.First().Exp, player.EventPoints(2), player.UsedToday(1).Challenges);
    }

    [Fact]
    public void A_followed_helper_brings_friend_points_once_a_day()
    {
        var device = server.NewPlayer(static player => player.ClearAllBefore(MainQuest, 102));
        // Level 33 serves as a mark by which the borrowed character is recognised when the battle
        // begins.
        var helper = server.NewPlayer(static player => player.Characters.First().Level = 33).User.FollowCode;
        // Before following, the helper brings no points, and the result offers to send a request
        // instead.
        Assert.True(WinWithHelper() is { FriendPoint: 0, Friend: { IsFollow: 0, IsRequest: 1, TodayAssistCount: 1 } });
        Assert.Null(device.Refusal("friend/follow", new Api.Friend.RequestFollow { FollowCode = helper }));
        server.Now += TimeSpan.FromDays(1);
        // The list runs from left to right, so the first victory of the new day is paid and the
        // second is not.
        Assert.Equal([Assists.FriendPoints, 0], [WinWithHelper().FriendPoint, WinWithHelper().FriendPoint]);
        Assert.Equal(Assists.FriendPoints, device.User.FriendPoint);
        Assert.True(device.Read(static player => player.State<Friends.Presence>().DeckScore) > 0);

        // Begins with the helper and ends with a victory, and checks on the way that the helper's
        // own character was lent.
        Api.DataUserFriend.FriendResult WinWithHelper()
        {
            Assert.Equal(33, device.Begin(MainQuest, 102, helper).FriendData.Level);
            return device.Call<ResponseEnd>(device.End(MainQuest, BattleEndType.Win)).FriendReward;
        }
    }

    static int Count(IEnumerable<DisplayData> shown, eQuestRewardReason reason) =>
        shown.Count(entry => entry.ReasonType == (int)reason);
}
