using Nerith.Api.DataUserBattlepass;
using Nerith.Battle;
using static Nerith.Battle.BattleResultUtility;
using static Nerith.Game.Tests.Battle.Winning;

namespace Nerith.Game.Tests.Battle;

/// <summary>Calculations and parts of the results that can be tested without a battle.</summary>
public sealed class ResultFigureTests
{
    [Fact]
    public async Task Money_that_is_listed_is_not_shown_twice()
    {
        await using var player = await Session.LoggedIn();
        int? Unlisted(int rise) => ResultPresenter.ExchageBattleMoneyToDropItem(ResultPresenter.GetBattleMoney(
            Record(user => user.Money += rise), [Drop(eRewardTypes.Money, 0, 200), Drop(eRewardTypes.Item, 1, 7)]))?.Quantity;
        Assert.Equal([100, null], [Unlisted(300), Unlisted(200)]);
    }

    /// <summary>So that all that is shown adds up to what the purse gains.</summary>
    [Fact]
    public async Task Money_that_other_screens_announce_is_not_among_the_drops()
    {
        await using var player = await Session.LoggedIn();
        Api.DataReward.Reward Money(int quantity) => new() { RewardType = (int)eRewardTypes.Money, Quantity = quantity };
        var end = new Api.Story.ResponseEnd
        {
            UserData = Record(static user => user.Money += 12_320),
            BattleResult = new() { ResultList = new() { DisplayList = { Drop(eRewardTypes.Money, 0, 1000) } } },
            FirstResultList = { Money(7500), new Api.DataReward.Reward { RewardType = (int)eRewardTypes.Item, RewardId = 1, Quantity = 7 } },
            HeroineRewardList = { Money(500) },
            TierRewardList = { new TierReward { RewardList = { new Reward { RewardType = (int)eRewardTypes.Money, Quantity = 2000 } } } }
        };
        Assert.Equal(1320, ResultPresenter.GetBattleMoney(end));
    }

    [Fact]
    public async Task Event_medals_beyond_the_battles_worth_are_a_bonus()
    {
        await using var player = await Session.LoggedIn();
        var battle = MasterData.GetMBattleAll().First(static row => row.EventPoint > 0);
        var worth = battle.EventPoint;
        ResumeSettings.Instance.EventID.Value = 9;
        Api.User.UserData Holding(int medals) => Record(user =>
            user.EventStatusList.Add([new() { EventId = 8, EventCurrency = 999 }, new() { EventId = 9, EventCurrency = medals }]));
        (int, string) Gain(int medals, int runs) =>
            ResultPresenter.GetEventMedalDropList(Holding(medals), battle.Id, runs) is [var drop]
                ? (drop.Quantity, drop.Text)
                : (0, "none");

        Assert.Equal((worth + 65, "ボーナス +65"), Gain(worth + 65, runs: 1));
        Mirror.UpdateUser(Holding(50));
        Assert.Equal((worth + 15, "ボーナス +15"), Gain(50 + worth + 15, runs: 1));
        Assert.Equal((3 * worth, ""), Gain(50 + 3 * worth, runs: 3));
        Assert.Equal((0, "none"), Gain(50, runs: 1));
        Assert.Null(ResultPresenter.GetEventMedalDropList(Holding(75), battleId: 202, skipNum: 1));
    }

    [Fact]
    public async Task The_first_victory_of_a_new_season_counts_from_nothing()
    {
        await using var player = await Session.LoggedIn();
        Mirror.UpdateUser(Record(static user => (user.Tier, user.Xp) = (7, 7400)));
        var gain = new DropView.TierData().Set(new() { Xp = 60 });
        Assert.Equal((0, 60, 0f), (gain.BeforeTier, gain.GotXp, gain.BeforeXpGaugeValue));
    }

    [Fact]
    public async Task New_offers_are_noted_after_the_last_run_only()
    {
        await using var player = await Session.LoggedIn();
        var (resume, now) = (ResumeSettings.Instance, TimeEx.NowUnixTime);
        resume.ValidSpecialOfferIdList.Add(now + 100);
        foreach (var end in new[] { now - 5, now + 100, now + 200 })
            Mirror.ValidSpecialOfferIdList.Add(end);
        resume.remainAutoQuestTimes.Value = 2;
        ResultPresenter.RegisterOfferAttention();
        Assert.Empty(Mirror.GetOfferLimitAtList());
        resume.remainAutoQuestTimes.Value = 1;
        ResultPresenter.RegisterOfferAttention();
        Assert.Equal([now + 200], Mirror.GetOfferLimitAtList());
        Assert.Empty(resume.ValidSpecialOfferIdList);
    }

    [Fact]
    public async Task A_streaks_bonus_is_split_off_the_medals_of_a_match()
    {
        await using var player = await Session.LoggedIn();
        ResumeSettings.Instance.RivalRank.Value = 4;
        (int Wins, int Streak, int Medals, int Bonus) After(BattleEndType end, int streak, int highBounty = 0)
        {
            Mirror.UpdateContinuityWins(streak);
            Mirror.SaveBeforePvP();
            var outcome = new MatchOutcome(end,
                new() { UserData = Record(static user => user.Medal = 480), IsHighBountyChallenge = highBounty });
            return (outcome.TotalWins.Now, outcome.ContinuityWins.Now, outcome.Medals, outcome.StreakBonus);
        }

        Assert.Equal((1, 3, 400, 80), After(BattleEndType.Win, streak: 2));
        Assert.Equal((1, 1, 480, 0), After(BattleEndType.Win, streak: 0));
        Assert.Equal((0, 0, 480, 0), After(BattleEndType.Lose, streak: 2));
        Assert.Equal((0, 2, 480, 0), After(BattleEndType.Win, streak: 2, highBounty: 1));
    }

    [Fact]
    public async Task A_reward_whose_box_has_no_picture_opens_all_the_same()
    {
        await using var player = await Session.LoggedIn();
        var panel = Assets.Load<Scenode>("Prefabs/Battle/Results/Drops")!.Instantiate(Canvas.Create("canvas").Node);
        var icon = panel.FindBelow("template")!.Clone().Get<DropIconNode>()!;
        using var missing = new TreasureTextureSet((DropRarity)9);
        icon.SetItemData(new(eRewardTypes.Money, 0, 5), missing, index: 2);
        await player.Wait(0.5);
        Assert.DoesNotContain("× 5", player.Texts());
        await player.Read("× 5");
    }

    [Fact]
    public async Task Box_pictures_are_given_back_with_their_owner()
    {
        await using var player = await Session.LoggedIn();
        var boxes = new TreasureTexture();
        var gold = boxes.GetTresureTexture(GetDropRarity(9))!;
        await player.WaitFor(() => gold.IsSettled, "the pictures");
        Assert.Equal(("AssetBundle/UI/UI_battleResult/3_o.png", true), (gold.Open.Path, gold.Open.Texture is not null));
        boxes.Dispose();
        Assert.Null(gold.Open.Texture);
    }

    [Fact]
    public async Task The_devices_own_tier_rises_with_every_tenth_step()
    {
        await using var player = await Session.LoggedIn();
        var view = Assets.Load<Scenode>("Prefabs/Battle/Results/Tier")!.Instantiate(Canvas.Create("canvas").Node).Get<TierView>()!;
        view.Initialize();
        view.Open();
        await player.Read("Exp が1 → 2になりました あと8でTierがあがります");
        for (var call = 2; call <= 9; call++)
            view.Initialize();
        await player.Read("Tier が1 → 2になりました");
        Assert.Equal((2, 0), (TierView.TierLevel, Preferences.Game.GetInt(TierView.TierExpPrefsKey, -1)));
    }
}
