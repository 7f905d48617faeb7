using Nerith.Robot;

namespace Nerith.Game.Tests;

/// <summary>The stories that players read, with a picture of every line.</summary>
[Collection("Game")]
public sealed class StorySheets
{
    [Theory]
    [InlineData(10000, "その人の、名前は？")]
    [InlineData(10001, "会って、言うことにしよう。")]
    public async Task An_opening_scene_is_read_to_its_last_line(int scenario, string ending)
    {
        await using var player = await Story.Play(scenario);
        Assert.EndsWith(ending, (await player.ReadToEnd($"story/{scenario}"))[^1]);
    }
}
