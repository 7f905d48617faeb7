/*
 * Takes screenshots of the quest maps, their popups, the portal and the memories. Each test gives
 * the account a certain progress, opens the screen and saves it under a name that tells the state.
 * Apart from one text in the event's rewards, a test fails here just when a screen or button is
 * not reached.
 */
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Travel;

namespace Nerith.Game.Tests.Quests;

/// <summary>They are in build/pictures/quests.</summary>
public sealed class MapPictures
{
    /// <summary>
    /// The number is the quest that the account stands before, so 401 with chapter 3 shows that
    /// chapter finished.
    /// </summary>
    [Theory]
    [InlineData("prologue", 104, 0)]
    [InlineData("new", 201, 0)]
    [InlineData("half", 209, 0)]
    [InlineData("complete", 401, 3)]
    [InlineData("last", End, 4)]
    public async Task The_story_map(string state, int next, int chapter)
    {
        await using var player = await OnStoryMap(Before(next), chapter);
        await player.Screenshot($"quests/story-{state}");
    }

    [Fact]
    public async Task The_hard_map_and_the_popups()
    {
        await using var player = await OnStoryMap(Before(256, isHard: true), chapter: 2);
        await player.Tap("hardToggle");
        await player.Screenshot("quests/story-hard");
        await player.Tap("normalToggle");
        await player.Wait(0.2);
        // The strip is moved first, because the tap needs 205 on the screen.
        Strip.ScrollTo(205);
        await player.Tap("205");
        await player.Screenshot("quests/scenario-popup");
        await player.Back();
        await player.WaitForFront<QuestSelectView>();
        MainCanvas.AddChallengeAnimView();
        await player.Wait(0.8);
        await player.Screenshot("quests/challenge-added");
    }

    [Fact]
    public async Task The_portal_of_a_newcomer_and_of_a_veteran()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest);
        await player.Screenshot("quests/portal-new");
        await player.Become(Before(310));
        // The session goes on under a new progress, so the quest data held locally must be cleared
        // and the scene entered again before the portal can show it.
        LocalUser.Instance.ClearQuestDatas();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        await player.Read("鏡の湖");
        await player.WaitForFront<QuestPortalView>();
        await player.Screenshot("quests/portal");
    }

    [Theory]
    [InlineData("new", 202)]
    [InlineData("half", 205)]
    [InlineData("complete", 208)]
    public async Task The_event_map(string state, int next)
    {
        // The points grow with the cleared places after 201: none at 202, 2,700 and 930 at 205,
        // 5,400 and 1,860 at 208. The text checked in the rewards depends on these amounts.
        await using var player = await OnEventMap(2, Before(205) + Before(next, BattleCategory.EventQuest)
            + (account => account.GainEventPoints(2, (next - 202) * 900, (next - 202) * 310)));
        await player.Screenshot($"quests/event-{state}");
        // The rewards are pictured for one state, since their file name does not carry the state.
        if (state != "half")
            return;
        await player.Tap("rewardListButton");
        await player.Screenshot("quests/event-rewards");
        Assert.Contains("あと 300", player.Texts());
    }

    [Fact]
    public async Task The_memories()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(205),
            static arguments => arguments.AddMemory());
        await player.Screenshot("quests/memories");
        await player.Tap("event5");
        await player.Screenshot("quests/memory-scenes");
    }
}
