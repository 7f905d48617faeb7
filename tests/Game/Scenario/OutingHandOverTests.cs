/*
 * Plays the opening and ending stories of three outings and checks the stage that each leaves: the
 * heroine, one map and sound that still plays.
 */
using Nerith.ADV;

namespace Nerith.Game.Tests;

/// <summary>The stage that the stories of an outing leave behind.</summary>
public class OutingHandOverTests
{
    [Theory]
    [InlineData(11)]
    [InlineData(52)]
    [InlineData(83)]
    public async Task The_first_and_last_story_of_an_outing_leave_only_the_heroine_on_one_stage(int outing)
    {
        await using var player = await Story.Play("NOP");
        var row = MasterData.GetMDating(outing)!;
        var her = Utility.GetCharacterCID($"{row.HeroineId}", out _);
        foreach (var scenario in new[] { row.OpeningScenarioId, row.EndingScenarioId })
        {
            await player.WaitForEnd();
            Story.Begin(scenario);
            // ReadToEnd remembers the story that is running when it is called, so the new one has
            // to be under way first.
            await player.WaitForLine();
            await player.ReadToEnd();
            await player.Wait(1);
            // Single also fails if a second figure is visible.
            Assert.Equal(her, Assert.Single(Story.Host.CharacterModel.VisibleCast()).Key);
            Assert.Single(Story.Host.MapModel.VisibleCast());
            Assert.True(Auralis.SoundManager.Instance.AudioPlayer.IsPlaying());
            await player.Picture($"story/handOver/{scenario}");
        }
    }
}
