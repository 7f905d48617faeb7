using Nerith.Balance;

namespace Nerith.Server.Tests;

/// <summary>How hard the world is. "./bench balance" prints the numbers behind a failure.</summary>
public sealed class BalanceTests
{
    const int Few = 20, Players = 12, LossesAChapter = 3;

    /// <summary>The battles of the story with those who really come: new players who spend what they earn.</summary>
    static readonly Lazy<List<Challenge>> story = new(static () => [.. Challenge.Story(Testbed.Master, Players)]);

    [Fact]
    public void The_prologue_cannot_be_lost()
    {
        var prologue = story.Value.Where(static battle => battle.Chapter == 1).ToList();
        Assert.NotEmpty(prologue);
        Assert.All(prologue, static battle => Assert.True(battle.Try(Command.Auto, each: 4) is { Wins: 1, Fallen: 0 }, battle.Name));
    }

    /// <summary>
    /// Whoever thinks wins; AUTO mostly wins too, but the enemies get to act, and no more than half of them are broken
    /// before.
    /// </summary>
    [Fact]
    public void Ordinary_stages_are_short_and_take_something() => Hold(
        story.Value.Where(static battle => battle is { Chapter: > 1, Boss: null }), static battle =>
        {
            var (auto, thinking) = (battle.Try(Command.Auto, each: 2), battle.Try(Command.Thinking, each: 2));
            return auto is { Wins: > .85f, Damage: > .05f, Turns: < 11 }
                && thinking is { Wins: > .95f, Turns: > 3 and < 8, HardestBlow: < .6f, Silenced: < .5f }
                ? null
                : $"AUTO {auto}, thinking {thinking}";
        });

    [Fact]
    public void A_boss_lasts_long_enough_to_show_what_it_can_and_falls_to_those_who_think()
    {
        var bosses = story.Value.Where(static battle => battle.Boss is not null).ToList();
        Hold(bosses, static battle =>
        {
            var odds = battle.Try(Command.Thinking, each: 4);
            return odds is { Wins: > .7f, Turns: > 7 and < 16, BossActions: >= 4, BossSkills: > .6f, Tricks: > 1, HardestHit: < .35f }
                ? null : $"{odds}";
        });
        // AUTO is no way through all of them.
        Assert.InRange(bosses.Count(static battle => battle.Try(Command.Auto, each: 2).Wins < .75f), 3, bosses.Count);
    }

    /// <summary>Luck in the draws makes it longer or shorter, but must not decide it.</summary>
    [Fact]
    public void Whoever_thinks_reaches_the_last_scene_within_days_without_paying_or_waiting_for_stamina()
    {
        var last = Testbed.Master.Story().Quests.Last(static row => row is { IsHard: 0, BattleId: > 0 });
        var chaptersAfterThePrologue = Testbed.Master.Rows<MMainStoryChapter>().Count - 1;
        var players = Enumerable.Range(1, 2 * Players).AsParallel()
            .Select(static luck => Playthrough.Play(Testbed.Master, luck, Command.Thinking, rehearsals: 1).ToList());
        Assert.All(players, battles =>
        {
            Assert.Equal(last, battles[^1].Quest);
            Assert.InRange(battles.Sum(static battle => battle.Losses), 0, LossesAChapter * chaptersAfterThePrologue);
            Assert.InRange(battles[^1].Clock, TimeSpan.Zero, TimeSpan.FromDays(1 + chaptersAfterThePrologue));
            Assert.Equal(TimeSpan.Zero, battles[^1].Waited);
        });
    }

    /// <summary>"./bench balance advise" makes it true again. Some bosses ask for more than AUTO, whatever new players bring.</summary>
    [Fact]
    public void In_the_story_AUTO_wins_with_the_recommended_power_or_it_is_all_that_new_players_usually_bring()
    {
        Hold(story.Value, static battle => battle.Power >= .95f * battle.UsualPower || battle.WinsByAuto(battle.Power, each: 4) is > .82f
            ? null : $"does not suffice: {battle.Power}");
        // Nobody who has only followed the tutorials is told to be too weak for what comes right after them.
        var first = story.Value.First(static battle => battle.Chapter > 1);
        Assert.All(first.Careless, newcomer => Assert.InRange(newcomer.Power, first.Power, int.MaxValue));
    }

    /// <summary>After a change to units, skills or battles, "./bench balance write" makes it true again.</summary>
    [Fact]
    public void The_recommended_power_is_what_a_fair_fight_takes() => Hold(Challenge.Others(Testbed.Master), static battle =>
        battle.Try(Command.Thinking, 1, battle.Element, Few) is { Wins: >= .7f } ? null : $"does not suffice: {battle.Power}");

    [Fact]
    public void The_hardest_battles_want_the_best_party()
    {
        const int Best = 107_000;
        var others = Challenge.Others(Testbed.Master).ToList();
        Assert.All([Tower(50), 481, 9006], id => Assert.InRange(others.Find(battle => battle.Id == id)!.Power, .95f * Best, 1.1f * Best));

        static int Tower(int floor) => 30000 + floor;
    }

    static void Hold(IEnumerable<Challenge> battles, Func<Challenge, string?> fault) => Assert.Empty(
        from battle in battles.AsParallel()
        let what = fault(battle)
        where what is not null
        select $"{battle.Id} {battle.Name}: {what}");
}
