using Nerith.Auralis;
using Nerith.UI;
using static Nerith.Server.Inventory;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>A heroine's notebook and the stories with her.</summary>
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

    [Fact]
    public async Task A_character_of_whom_the_player_only_has_pieces_is_not_listed_as_owned()
    {
        const int Unmet = 41;
        await using var player = await Session.AtHome(static account => account.Give(eRewardTypes.Fragment, Unmet, 5));
        Assert.NotNull(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(Unmet));
        await player.Visit(1);
        await player.Tap("profileButton");
        await player.Tap("voiceToggle");
        await player.WaitFor("unit[0]/elementButton");
        var shown = Scenes.FindAll<MasterUnitDataListElement>().Where(static cell => cell.IsActive);
        Assert.Equal([1], shown.Select(static cell => cell.SelectId));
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
        player.Patience = 2 * SoundSettings.Instance.NeglectVoiceDuration;
        await player.WaitFor("voiceText");
        await player.Wait(0.4);
        await player.Picture($"heroine/places-waiting-{state}");
        Assert.Empty(Legibility.Faults());
        await player.WaitUntilGone("voiceText");
        await player.Tap("scenarioListButton");
        await player.Wait(0.6);
        await player.Picture($"heroine/place-stories-{state}");
        Assert.Empty(Legibility.Faults());
    }

    [Fact]
    public async Task A_voice_is_heard_and_a_story_leads_back_to_where_it_was_chosen()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        await player.Visit(2);
        await player.Tap("profileButton");
        await player.Tap("voiceToggle");
        await player.Tap("unit[0]/elementButton");
        await player.Tap("line[0]/elementButton");
        await player.WaitFor(static () => SoundManager.Instance.VoicePlayer.IsPlaying(), "her voice");
        await player.Picture("heroine/voices");
        Assert.Empty(Legibility.Faults());
        await player.Back();
        await player.WaitUntilGone("line[0]");
        await player.Back();
        await player.WaitForHeroine(2);

        await player.Tap("scenarioButton");
        await player.Tap("cardScenarioToggle");
        await player.Tap("unit[0]/elementButton");
        await player.WaitFor("story[0]");
        await player.Wait(0.5);
        await player.Picture("heroine/stories");
        Assert.Empty(Legibility.Faults());
        await player.Tap("story[1]/elementButton");
        await player.Tap("confirmButton");
        await player.SkipScenario();
        await player.WaitForFront<HeroineProfileContentsView>();
        Assert.Equal((0, 1), (Watched(0), Watched(1)));
        Assert.Equal(2, AtHeroine.Place!.Figure!.HeroineId);
        await player.Picture("heroine/stories-after");

        static int Watched(int index) => LocalUser.Instance.GetTUserScenarioInventoryAll()
            .Where(static story => story is { HeroineId: 2, Type: 3 }).ElementAt(index).WatchCnt;
    }

    [Fact]
    public async Task The_story_of_an_outing_leads_back_to_the_list_of_them()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        await player.Visit(3);
        await player.Tap("dateButton");
        await player.Tap("scenarioListButton");
        await player.Tap("story[0]/button");
        await player.Tap("confirmButton");
        await player.SkipScenario();
        await player.WaitFor(() => !Loading.IsShown && player.CanTap("story[0]/button"), "the list of stories");
        await player.Picture("heroine/place-stories-after");
        Assert.Equal(3, AtHeroine.Place!.Figure!.HeroineId);
    }

    [Fact]
    public async Task From_the_enhancement_a_cards_story_plays_over_the_scene_and_the_list_is_there_again()
    {
        await using var player = await Session.In(SceneType.Formation, AtHeroine.Fill,
            static arguments => arguments[SendParameter.FORMATION_MAIN_KEY] = "growUp");
        var card = MasterData.GetMCardAll().First(HeroineProfileUtility.IsHaveCardScenario);
        var returns = 0;
        MainCanvas.AddHeroineContents(new(Contents.CardScenario, card.Id, () => returns++));
        await player.Tap("story[0]/elementButton");
        await player.Tap("confirmButton");
        await player.SkipScenario();
        await player.WaitFor(() => returns == 1 && !Loading.IsShown, "the end of the story");
        await player.WaitForFront<HeroineProfileContentsView>();
        Assert.Equal("Formation", Scenes.Active.Name);
    }
}
