using Nerith.Balance;

namespace Nerith.Server.Tests;

/// <summary>How hard the world is. "./bench balance" prints the numbers behind a failure.</summary>
public sealed class BalanceTests
{
    const int FirstChapter = 2, HardBattles = 250, LaterHardBattles = 350, Few = 20, Players = 24, LossesAChapter = 3;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_first_chapter_is_won_without_a_thought(int luck)
    {
        var battles = Playthrough.Play(Testbed.Master, luck, thinks: false, rehearsals: 10)
            .TakeWhile(static battle => IsEarly(battle.Quest)).ToList();
        Assert.Equal(Testbed.Master.Story().Quests.Count(static quest => quest is { BattleId: > 0, IsHard: 0 } && IsEarly(quest)), battles.Count);
        Assert.All(battles, static battle => Assert.True(battle is { Losses: 0, Odds.Wins: > .9f }, $"{battle}"));
    }

    /// <summary>Whether it belongs to the prologue or to the first chapter, whose id is 2.</summary>
    static bool IsEarly(MMainStoryQuest quest) => int.Parse(quest.MainStoryChapterId) <= FirstChapter;

    /// <summary>Luck in the draws makes it longer or shorter, but must not decide it.</summary>
    [Fact]
    public void Whoever_grows_reaches_the_last_scene_within_days_without_paying_or_waiting_for_stamina()
    {
        var last = Testbed.Master.Story().Quests.Last(static row => row is { IsHard: 0, BattleId: > 0 });
        var chaptersAfterThePrologue = Testbed.Master.Rows<MMainStoryChapter>().Count - 1;
        var players = Enumerable.Range(1, Players).AsParallel()
            .Select(static luck => Playthrough.Play(Testbed.Master, luck, thinks: true, rehearsals: 1).ToList());
        Assert.All(players, battles =>
        {
            Assert.Equal(last, battles[^1].Quest);
            Assert.InRange(battles.Sum(static battle => battle.Losses), 0, LossesAChapter * chaptersAfterThePrologue);
            Assert.InRange(battles[^1].Clock, TimeSpan.Zero, TimeSpan.FromDays(1 + chaptersAfterThePrologue));
            Assert.Equal(TimeSpan.Zero, battles[^1].Waited);
        });
    }

    /// <summary>After a change to units, skills or battles, "./bench balance write" makes it true again.</summary>
    [Fact]
    public void The_recommended_power_is_what_a_battle_takes()
    {
        var untrue =
            from challenge in Challenge.All(Testbed.Master).AsParallel()
            let odds = challenge.Try(1, challenge.Element, Few)
            where odds.Wins < .7f
            select $"{challenge.Id} {challenge.Name}: with {challenge.Power}, only {odds.Wins:P0} win";
        Assert.Empty(untrue);
    }

    [Fact]
    public void Later_bosses_of_the_story_want_the_right_element_and_some_growing()
    {
        var bosses = Challenge.All(Testbed.Master).Where(static each => each.Id is > HardBattles and < LaterHardBattles
            && each.Element != eElementType.Normal);
        Assert.All(bosses, static boss =>
        {
            Assert.InRange(boss.Try(1, boss.Element, Few).Wins, .7f, 1);
            Assert.InRange(boss.Try(1, eElementType.Normal, Few).Wins, 0, .6f);
            Assert.InRange(boss.Try(.7f, boss.Element, Few).Wins, 0, .4f);
        });
    }
}
