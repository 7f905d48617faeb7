using Nerith.Robot;
using Nerith.UI;
using Account = Nerith.Server.Player;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>A heroine's notebook and the stories with her.</summary>
[Collection("Game")]
public sealed class NotebookTests
{
    [Theory]
    [InlineData("empty")]
    [InlineData("full")]
    public async Task Its_tabs_tell_what_the_player_knows_and_has(string state)
    {
        await using var player = await Session.AtHome(state == "full" ? AtHeroine.Fill : static _ => { });
        await player.Visit(1);
        await player.Tap("profileButton");
        foreach (var tab in (string[])["profile", "voice", "charm", "memorabilia"])
        {
            await player.Tap($"{tab}Toggle");
            await player.Wait(0.6);
            await player.Picture($"heroine/note-{tab}-{state}");
            Assert.Empty(Legibility.Faults());
        }
        await player.Back();
        await player.WaitForHeroine(1);
        await player.Tap("scenarioButton");
        foreach (var tab in (string[])["heroineScenario", "charaScenario", "cardScenario"])
        {
            await player.Tap($"{tab}Toggle");
            await player.Wait(0.6);
            await player.Picture($"heroine/memories-{tab}-{state}");
            Assert.Empty(Legibility.Faults());
        }
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("full")]
    public async Task Her_places_tell_what_a_day_there_costs_and_their_stories_can_be_seen_again(string state)
    {
        await using var player = await Session.AtHome(state == "full" ? AtHeroine.Fill : static _ => { });
        await player.Visit(1);
        await player.Tap("dateButton");
        await player.WaitFor("scenarioListButton");
        await player.Wait(0.6);
        await player.Picture($"heroine/places-{state}");
        await player.Tap("scenarioListButton");
        await player.Wait(0.6);
        await player.Picture($"heroine/place-stories-{state}");
        Assert.Empty(Legibility.Faults());
    }
}
