/*
 * Plays limited events from the quest portal to their map and back. Before gives the account its
 * progress, the tests tap through the screens, and LookOf, the texts and the server's account tell
 * what came of it. Two tests move the session's clock past the event's end while a screen is open.
 * The awaited texts are the game's own wording, so a changed text fails a test or leaves it
 * waiting.
 */
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Travel;
using static Nerith.UI.QuestNode;

namespace Nerith.Game.Tests.Quests;

public sealed class EventMapTests
{
    /// <summary>
    /// Ids of two events. The quests of an event start with its id, as 202 for event 2 and 502 for
    /// event 5.
    /// </summary>
    const int Stars = 2, Harvest = 5;

    /// <summary>
    /// Computed anew at each access from the event's end and the present time, so a clock advanced
    /// by this and two seconds stands just past the end.
    /// </summary>
    static TimeSpan TimeLeft => TimeUtility.GetDateTimeFromString(MasterData.GetMEvent(Stars)!.EndAt) - TimeEx.NowDateTime;

    [Fact]
    public async Task An_event_begins_with_its_first_scene_and_then_explains_its_map()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(205));
        await player.Read("残11日");
        await player.Tap("limitedQuestButton");
        Assert.Equal(20201, (await player.ReadScenario()).id);
        await player.Read("クリア報酬を入手しました！");
        await player.Read("期間限定イベント");
        await player.HearGuide();
        // Reading the opening scene has cleared 201 and thereby opened 202, while 203 still waits.
        Assert.Equal((Cleared, New, Locked), (LookOf(201), LookOf(202), LookOf(203)));
        await player.Tap("extraToggle");
        await player.Read("NORMAL全クリアで解放");

        await player.Tap("backButton");
        await player.Tap("limitedQuestButton");
        await player.WaitForFront<LimitedQuestSelectView>();
        // On a second visit neither scene nor guide may come. The second gives a stray dialog time
        // to open before the count is compared with zero.
        await player.Wait(1);
        Assert.Equal((0, New), (Dialog.Instance.DialogCount, LookOf(202)));
    }

    [Fact]
    public async Task A_battle_of_an_event_brings_its_points_and_opens_the_next_place_on_its_map()
    {
        await using var player = await Outset.InEvent(Stars, Before(203, BattleCategory.EventQuest));
        await player.OpenParty(203);
        await player.Win();
        await player.ObeyGuide(static () => Battle.Fighting.Manager is null, tapsOn: true);
        await player.WaitForFront<LimitedQuestSelectView>();
        await player.WaitFor(static () => LookOf(204) == New, "the next place");
        // The amount won is not fixed here, so it is taken from the server and must be above zero
        // before the map's text is held against it.
        var points = Backstage.Own(static account => account.EventPoints(Stars));
        Assert.True(points > 0);
        // Three of seven places are cleared, which is 42.857 percent, cut after two decimals and
        // not rounded to 42.86.
        Assert.Equal((Cleared, $"{points}", "42.85"),
            (LookOf(203), Outset.Says("eventPointNumText"), Outset.Says("progressNumText")));
    }

    [Fact]
    public async Task An_event_that_ends_under_its_popup_refuses_the_start_and_leaves_the_map_usable()
    {
        await using var player = await OnEventMap(Stars, Before(205) + Before(204, BattleCategory.EventQuest));
        await player.Tap("204");
        await player.WaitForFront<ScenarioStartView>();
        // The popup is already open when the event ends, so the refusal has to come at the
        // confirmation and not at the tap on the map.
        Session.Clock.Advance(TimeLeft + TimeSpan.FromSeconds(2));
        await player.Tap("confirmButton");
        await player.HearGuide("このクエストには現在挑戦できません", "イベントの開催期間が終了しました");
        await player.Screenshot("quests/event-ended");
        Assert.Null(Strip.Find(204));
        Assert.False(Backstage.Own(static account => account.HasCleared(BattleCategory.EventQuest, 204)));
        // Opening and closing the rewards proves that the map still answers. The portal behind it
        // then no longer lets the event be entered.
        await player.Tap("rewardListButton");
        await player.Tap("okButton");
        await player.Tap("backButton");
        await player.WaitForFront<QuestPortalView>();
        Assert.False(player.CanTap("limitedQuestButton"));
    }

    [Fact]
    public async Task An_event_that_ends_on_its_open_map_says_so_and_after_the_next_start_the_other_one_runs()
    {
        // Quest 501 is entered as cleared for the later event, whose map therefore opens at 502
        // without its first scene.
        await using var player = await OnEventMap(Stars, Before(205) + Before(203, BattleCategory.EventQuest)
            + (static account => account.Enter(
                Server.Quest.Of(account.Realm.Master, BattleCategory.EventQuest, 501)).Clears = 1));
        Session.Clock.Advance(TimeLeft + TimeSpan.FromHours(1));
        await player.Confirm("イベントの開催期間が終了しました");

        // Stands in for a new start: the master data is dropped and loaded again under the
        // advanced clock before the quest scene is entered.
        MasterData.Instance.Reset();
        await player.WaitFor(MasterData.Instance.Load(), "the master data");
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        await player.Read("残20日");
        await player.Tap("limitedQuestButton");
        await player.Read("期間限定イベント");
        await player.HearGuide();
        await player.Screenshot("quests/event-harvest");
        Assert.Equal((Harvest, New), (ResumeSettings.Instance.EventID.Value, LookOf(502)));
    }

    [Fact]
    public async Task A_memory_is_read_without_a_trace_and_leads_back_to_its_event()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(205),
            static arguments => arguments.AddMemory());
        Assert.False(player.CanTap($"event{Stars}"));
        await player.Tap("event3");
        await player.Tap("302");
        await player.Tap("costumeChange");
        await player.Tap("confirmButton");
        var story = await player.ReadScenario();
        // The costume choice reaches the scenario as the text "True", not as a boolean.
        Assert.Equal((20302, "True"), (story.id, story.flashParameters!["$enable_costume_change$"]));
        await player.WaitForFront<QuestMemorySelectView>();
        Assert.Contains("足跡のない贈り主", player.Texts());
        Assert.False(Backstage.Own(static account => account.HasCleared(BattleCategory.EventQuest, 302)));
    }

    /// <summary>
    /// Units are cut, never rounded up: 29 hours count as one day, and a minute short of 24 hours
    /// gives 23 hours. Zero has a word of its own.
    /// </summary>
    [Theory]
    [InlineData(29 * 60, "残1日")]
    [InlineData(24 * 60 - 1, "残23時間")]
    [InlineData(59, "残59分")]
    [InlineData(0, "終了")]
    public void What_is_left_of_an_event_reads_in_its_largest_whole_unit(int minutes, string text) =>
        Assert.Equal(text, LimitedQuestButtonObject.Remaining(TimeSpan.FromMinutes(minutes)));
}
