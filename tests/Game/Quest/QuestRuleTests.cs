using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Quests;

public sealed class QuestRuleTests
{
    [Fact]
    public async Task Events_are_judged_by_the_servers_clock_and_only_those_that_it_has_named()
    {
        await using var player = await Session.LoggedIn();
        var stars = MasterData.GetMEvent(2)!;
        var (start, end) = (TimeUtility.GetDateTimeFromString(stars.StartAt), TimeUtility.GetDateTimeFromString(stars.EndAt));
        LocalUser.Instance.UpdateEventList([999, 7, 2]);
        Assert.Equal([false, true, true, false], new[] { start.AddSeconds(-1), start, end.AddSeconds(-1), end }
            .Select(static time => QuestUtility.IsExistValidEvent(eEventTypes.MarathonA, time)));
        Assert.Equal((2, -1), (QuestUtility.GetOpenEventIdFromEventType(eEventTypes.MarathonA),
            QuestUtility.GetOpenEventIdFromEventType(eEventTypes.Tarsk)));
        Assert.Equal([QuestType.MainQuest], Enum.GetValues<QuestType>().Where(QuestUtility.IsCampaign));

        Assert.True(QuestUtility.IsEventHolding(stars.StartAt, stars.EndAt));
        TimeEx.SetServerTime(TimeEx.NowUnixTime + (long)TimeSpan.FromDays(30).TotalSeconds);
        Assert.False(QuestUtility.IsEventHolding(stars.StartAt, stars.EndAt));
    }

    [Theory]
    [InlineData(QuestType.MainQuest, "はじまり", "はじまり", "メインクエスト")]
    [InlineData(QuestType.MainQuest, "", "", "メインクエスト")]
    [InlineData(QuestType.EventQuest, "QUEST 1-2", "灯籠祭", "QUEST 1-2")]
    [InlineData(QuestType.EventQuest, "", "", "イベントクエスト")]
    [InlineData(QuestType.Dungeon, "", "", "強化クエスト")]
    public void A_battle_of_which_nothing_is_known_is_called_by_its_kind(QuestType kind, string number, string title, string heading) =>
        Assert.Equal(heading, QuestKind.Of(kind).HeadingOf(new() { QuestNo = number, Title = title }));

    [Fact]
    public async Task Point_rewards_rise_with_their_points_and_equal_ones_with_their_ids()
    {
        await using var player = await Session.LoggedIn();
        var ladder = MasterData.Tables.PointRewardsOf(2).ToList();
        (ladder[0].EventPoint, ladder[5].EventPoint) = (ladder[2].EventPoint, ladder[2].EventPoint);
        Assert.Equal([ladder[1], ladder[0], ladder[2], ladder[5], ladder[3]], MasterData.Tables.PointRewardsOf(2).Take(5));
        Assert.Equal(new LimitedQuestRewardPresenter.Context(MasterData.Tables.RaidPointRewardsOf(4), 0).Rewards[1].Reward,
            new LimitedQuestRewardPresenter.Context(ladder, 0).Rewards[1].Reward);
    }

    [Fact]
    public async Task A_record_without_a_row_and_a_name_with_braces_do_not_harm_a_map()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Travel.Before(104));
        MasterData.GetMMainStoryQuest(103)!.Name = "{0}の声";
        var lists = ((QuestPortalView)MainCanvas.Instance.CurrentView!).Context;
        MainCanvas.AddQuestSelectView(
            new(0, [new() { QuestId = 999 }, .. lists.NormalQuestList.SkipLast(1), new() { QuestId = 104 }], []));
        await player.Read("{0}の声");
        await player.Tap("104");
        await player.Confirm("バトルデータがありません");
        await player.WaitForFront<QuestSelectView>();
    }
}
