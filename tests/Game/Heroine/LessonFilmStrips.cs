namespace Nerith.Game.Tests.Heroine;

/// <summary>The films of the lessons, to be looked at.</summary>
public sealed class LessonFilmStrips
{
    const int Moments = 8, Width = 400;

    [Fact]
    public async Task Every_heroine_has_a_film_of_her_lessons_and_one_of_her_rest()
    {
        await using var player = await Session.LoggedIn();
        var heroines = MasterData.GetMHeroineAll().Select(static heroine => heroine.Id).ToList();
        string[] films =
        [
            .. heroines.Select(static id => $"InTraining/in_training_{id}"),
            .. heroines.Select(static id => $"IsEmptyEnergy/is_empty_energy_{id}"), "Unset/unset"
        ];
        using var sheet = new PictureGrid(films.Length * Moments, Moments, Width, Width * 9 / 16);
        var video = new Scenode("Video").Add<VideoPlayer>();
        foreach (var film in films)
        {
            var clip = await player.WaitFor(
                ResourceLoader.AssetBundleLoadAsync<MovieClip>(ADV.AssetPath.ToMoviePath($"Training/{film}.mp4")), film);
            Assert.InRange(clip!.Length, 2.5, 7);
            video.Open(clip).Play();
            await player.WaitFor(() => video.Frame >= 0, "its first frame");
            for (var moment = 0; moment < Moments; moment++)
            {
                sheet.Add(video.Texture.Image, moment == 0 ? Path.GetFileName(film) : null);
                await player.Wait((clip.Length - 0.3) / Moments);
            }
            ResourceLoader.Release(clip);
        }
        sheet.Save("units/lesson/films");
    }
}
