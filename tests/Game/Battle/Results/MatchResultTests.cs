using Nerith.Api.Pvp;
using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Winning;
using static Nerith.General.ResumeSettings;
using State = Nerith.Battle.ResultPresenter.State;

namespace Nerith.Game.Tests.Battle;

/// <summary>The result panels after a match, with answers that the test writes.</summary>
public sealed class MatchResultTests
{
    const string End = "api/pvp/end", Yell = "api/pvp/yell_send";

    static readonly Fight Won = Easy with { Type = BattleType.PvP, Party = [49, 50, 51, 52], Level = 60, Waves = [[1]] };

    static Wiretap Answer(TestPlayer player, QuestType kind, ResponseEnd end)
    {
        var (wire, resume) = (new Wiretap(player), ResumeSettings.Instance);
        resume.questType.Value = kind;
        resume.RivalName.Value = "ユウ";
        resume.RivalFollowCode.Value = "rival";
        resume.RivalRank.Value = 4;
        wire.Answer(End, () => end);
        return wire;
    }

    [Fact]
    public async Task A_new_highest_rank_follows_the_cheer_and_shows_its_rewards_before_the_way_out()
    {
        await using var player = await Won.Start(static account =>
            (account.User.Rank, account.User.HighestRank, account.User.TotalWins, account.User.ContinuityWins) = (4, 4, 6, 1));
        var after = Record(static user => (user.Rank, user.HighestRank, user.Medal, user.Money) = (5, 5, 730, user.Money + 12000));
        var prize = Drop(eRewardTypes.RankMedal, 0, 250).ResultData;
        var wire = Answer(player, QuestType.PvP, new() { UserData = after, RewardList = { prize } });
        wire.Answer(Yell, () => new ResponseYellSend { UserData = new(after) { Medal = 740 } });
        await player.Reach(State.Yell);
        await player.Wait(2);
        await player.PortrayResult("yell");
        await Task.WhenAll(player.Tap("Stamp03"), player.Tap("Stamp06"));
        await player.Reach(State.YellSendAnimation);
        await player.Read("ランクメダル 10を入手しました。");
        await player.PortrayResult("yell-sent");
        Assert.Equal("rival", Assert.Single(wire.Sent<RequestYellSend>(Yell)).TargetFollowCode);

        await player.TapAt(300, 300);
        await player.Reach(State.PvPResult);
        await player.Wait(1);
        await player.PortrayResult("rank-counting");
        await player.Tap("pvpResultView/nextButton");
        await player.Tap("pvpResultView/nextButton");
        await player.Reach(State.PvPRewardAnimation);
        await player.Wait(1);
        await player.PortrayResult("rank-rewards");
        await player.TapAt(300, 300);
        await player.Reach(State.PvPResult);
        await player.ReadAll("410", "80", "12,000", "RANK UP");
        await player.PortrayResult("rank-up");
        Assert.Equal((5, 740), (Mirror.Rank.CurrentValue, Mirror.Medal.CurrentValue));
        await player.Tap("pvpResultView/nextButton");
        await player.WaitForMap();
    }

    [Fact]
    public async Task A_lost_match_is_told_as_lost_and_ends_the_streak()
    {
        await using var player = await (Won with { Party = [1], Waves = [[49, 50, 51, 52]] }).Start(static account =>
            (account.User.Rank, account.User.TotalWins, account.User.ContinuityWins) = (9, 19, 2));
        var wire = Answer(player, QuestType.PvP, new() { UserData = Record(static user => user.Medal = 20) });
        await player.Reach(State.Yell);
        await player.Tap("yellCancelObject");
        await player.Reach(State.PvPResult);
        await player.Wait(3);
        await player.ReadAll("LOSE", "20", "あと3連勝");
        await player.PortrayResult("rank-lost");
        Assert.Equal((int)BattleEndType.Lose, Assert.Single(wire.Sent<Api.Rank.RequestEnd>(End)).EndType);
    }

    [Fact]
    public async Task The_highest_rank_asks_for_nothing_more()
    {
        await using var player = await Won.Start(static account => account.User.Rank = account.User.HighestRank = 20);
        Answer(player, QuestType.PvP, new() { UserData = Record(static user => (user.Medal, user.Money) = (2000, 1_244_567)) });
        await player.Until(static () => Presenter?.Step == State.Yell, "the cheers");
        // Meant for the banner before.
        await player.Back();
        Assert.False(Scenes.FindFirst<YellView>()!.IsSelectStamp);
        await player.Reach(State.Yell);
        await player.Back();
        await player.ReadAll("最高ランクに到達しています", "1,234,567");
        await player.PortrayResult("rank-highest");
        Assert.DoesNotContain(player.Texts(), static text => text.StartsWith("あと") || text == "RANK UP");
    }

    [Fact]
    public async Task A_cheer_that_the_server_refuses_does_not_count_as_sent()
    {
        await using var player = await Won.Start();
        Answer(player, QuestType.PvP, new() { UserData = Record() }).Refuse(Yell);
        await player.Reach(State.Yell);
        await player.Tap("Stamp01");
        await player.Read(Wiretap.Refusal);
        Assert.Equal((State.Yell, 0), (Presenter!.Step, Scenes.FindFirst<YellView>()!.StampId));
    }

    [Fact]
    public async Task An_event_match_waits_for_its_answer_and_counts_place_and_points()
    {
        await using var player = await Won.Start();
        Answer(player, QuestType.EventPvP, new() { UserData = Record(), EventRank = 12, GetEventPoint = 150, TotalEventPoint = 1200 });
        await player.ReachResult();
        Presenter!.Node.FindBelow("yellCancelObject")!.Get<Button>()!.Click();
        await player.Reach(State.EventPvPResult);
        await player.TapAt(300, 300);
        await player.Frames(2);
        Assert.Superset(new HashSet<string> { "12 位", "150 pt", "1,200 pt" }, player.Texts().ToHashSet());
        await player.PortrayResult("event-rank");
        await player.Back();
        await player.WaitForMap();
    }
}
