namespace Nerith.Game.Tests;

/// <summary>The tours of the commands for stage, camera, pictures and things; their sheets are in build/pictures/scenario.</summary>
public class StageTourTests
{
    [Theory]
    [InlineData(90200, "camera", 8)]
    [InlineData(90201, "stage", 16)]
    [InlineData(90203, "things", 7)]
    [InlineData(90204, "grain", 8)]
    [InlineData(90205, "facet", 8)]
    public async Task A_tour_plays_to_its_end(int scenario, string name, int lines)
    {
        await using var player = await Story.Play(scenario);
        Assert.Equal(lines, (await player.ReadToEnd($"scenario/{name}")).Count);
    }

    [Fact]
    public async Task The_tour_of_pictures_ends_with_a_movie_that_waits_while_the_player_is_asked_to_skip_it()
    {
        await using var player = await Story.Play(90202);
        using var sheet = new PictureGrid(9, columns: 3, width: 667, height: 375);
        for (var line = 0; line < 8; line++)
        {
            await player.WaitForLine();
            await Look();
            await player.TapPicture();
        }
        await player.WaitFor(() => Scenes.FindFirst<VideoPlayer>() is { IsPlaying: true }, "the movie");
        var movie = Scenes.FindFirst<VideoPlayer>()!;
        await player.Wait(3);
        await Look();
        sheet.Save("scenario/pictures");

        await player.TapPicture();
        await player.Read("現在視聴中のムービーをスキップしますか");
        Assert.True(movie.IsPaused);
        await player.Back();
        await player.WaitFor(() => movie.IsPlaying, "the movie to go on");
        await player.TapInMenu("btnLog");
        await player.WaitFor(() => movie.IsPaused, "the movie to wait for the backlog");
        await player.Wait(0.5);
        await player.Back();
        await player.Wait(1);
        await player.TapPicture();
        await player.Tap("btnOk");
        Assert.Equal(["映像のあと。"], await player.ReadToEnd());
        Assert.True(movie.IsGone());

        async Task Look()
        {
            using var look = await player.Look();
            sheet.Add(look);
        }
    }
}
