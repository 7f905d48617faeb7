using Nerith.Download;
using Nerith.Promotion;

namespace Nerith.Game.Tests.Title;

public sealed class MovieTests
{
    static VideoPlayer? Video => Scenes.FindFirst<VideoPlayer>();

    [Fact]
    public async Task The_promotion_plays_rests_with_the_window_and_goes_on_at_its_end()
    {
        await using var player = await Session.AtTitle();
        var calls = 0;
        Promote(new(DownloadTipsPresenter.MOVIE_NAME, () => calls++));
        foreach (var (moment, name) in new[] { (1.8, "prologue"), (3.95, "wipe"), (7.1, "playing"), (15.2, "finale") })
        {
            await player.WaitFor(() => Video?.Position >= moment, "the movie");
            await player.Picture("movie/" + name);
        }
        Input.Feed(new(DeviceEventKind.Minimized));
        await player.Wait(5);
        Assert.True(Video!.IsPaused);
        Input.Feed(new(DeviceEventKind.Restored));
        await player.WaitForScene("Download");
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("missing.mp4")]
    [InlineData("../catalog")]
    public async Task A_promotion_that_cannot_play_goes_on_as_after_its_end(string? file)
    {
        await using var player = await Session.AtTitle();
        Promote(file is null ? null : new(file));
        await player.Read("チュートリアルに使用するリソースのダウンロード");
    }

    [Fact]
    public async Task Tips_turn_by_themselves_and_by_hand_and_take_turns_with_the_movie()
    {
        await using var player = await Session.AtTitle();
        var view = ResourceLoader.Load<Scenode>("ViewNew/UI_view_FirstDownLoad")!
            .Instantiate(UI.UIManager.Instance.GetHeaderTransform().Node)
            .Get<DownloadTipsPresenter>()!;
        view.SetDownloadSize(64_000_000, DownloadTipsPresenter.Mode.Tips);
        view.SetProgress(0.42f);
        var tips = view.Node.Below<TipCarousel>()!;
        await player.Read("光の谷の物語");
        await player.Drag("snapScroll", 500, 0);
        await player.Read("戦いのない日は");
        await player.Wait(1);
        for (var turns = 0; turns < 5; turns++)
        {
            Assert.Equal((4 + turns) % 5, tips.Index);
            await player.Picture($"movie/tip-{tips.Index + 1}");
            await player.Wait(10.3);
        }
        await player.WaitFor(static () => Video is { IsPrepared: true }, "the movie");
        Assert.False(view.CanExit);
        await player.WaitFor("tips");
        Assert.True(view.CanExit);
        Assert.Equal(DownloadTipsPresenter.Mode.Tips, DownloadTipsPresenter.CurrentDownloadUIMode);
    }

    [Fact]
    public async Task Without_a_picture_a_movie_stands_behind_what_the_camera_sees()
    {
        await using var player = await Session.Connected();
        var camera = new Scenode("camera").Add<Camera>();
        new Scenode("movie").Add<UrlMoviePlayer>().Initialize(DownloadTipsPresenter.MOVIE_NAME, camera, null);
        await player.WaitFor(static () => Video?.Frame > 27, "the gem");
        using var picture = await player.Picture("movie/far-plane");
        Assert.True(picture.GetPixel(690, 340) is { Green: > 150, Red: < 130 } && picture.GetPixel(20, 20).Green < 70);
    }

    static void Promote(PromotionData? movie) =>
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Promotion,
            new() { [PromotionSceneManager.KEY_ARGUMENT] = movie });
}
