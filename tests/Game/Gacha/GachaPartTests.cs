/*
 * Checks how offers from the server become banners, how a looping movie handles repeated and
 * missing paths, and how pictures and held details behave. The banner test feeds offers straight
 * to the GachaData singleton; the others build small scenes from markup or call a loader directly.
 * Each test opens the kind of session it needs, from logged in down to offline, before it touches
 * the game.
 */
using Nerith.Api.Gacha;
using Nerith.Gacha;
using Nerith.UI;
using Nerith.UI.Gacha;
using Offer = Nerith.Api.Gacha.Gacha;

namespace Nerith.Game.Tests.Gacha;

public sealed class GachaPartTests
{
    [Fact]
    public async Task Banners_are_grouped_sorted_and_found()
    {
        await using var player = await Session.LoggedIn();
        // Of these five, 999 is dropped from gacha 2, and gacha 6, priced in a ticket that this
        // player has not been given, gets no banner. Gacha 5 appears though nobody offered it, and
        // is disabled.
        Offer[] offers = [Of(2, 21), Of(4, 42), Of(2, 22), Of(2, 999), Of(6, 9)];
        offers[^1].PriceType = (int)CostType.Ticket;
        offers[^1].GachaTicketId = 3;

        Assert.Equal("4:42 2:21,22 5:8 at 0", Show(offers, []));
        // Reads what the Show call just above left in the singleton, so no other Show may come
        // between them.
        Assert.True(GachaData.Instance.Banners[^1].ApiGachas[0].IsDisable);
        Assert.EndsWith("at 1", Show(offers, new() { ["GachaFirstViewData"] = 2 }));
        Assert.EndsWith("not found", Show(offers, new() { ["GachaFirstViewData"] = 3 }));
        Assert.EndsWith("not found", Show(offers, new() { ["GachaFirstViewData"] = "two" }));
        // The key alone counts, even with a null value: the unknown gacha 3 then falls back to the
        // first banner.
        Assert.EndsWith("at 0", Show(offers, new() { ["GachaFirstViewData"] = 3, ["NotFindPermission"] = null }));
        // An offer of gacha 1 displaces the other banners, and the link to gacha 3 is no longer
        // reported as missing.
        Assert.Equal("1:1 at 0", Show([.. offers, Of(1, 1)], new() { ["GachaFirstViewData"] = 3 }));

        static Offer Of(int gacha, int sell) => new() { GachaId = gacha, GachaSellId = sell };

        static string Show(Offer[] offers, Dictionary<string, object?> arguments)
        {
            // Destroyed before Instance is read again, so that banners and flags of the previous
            // call cannot colour this one.
            GachaData.Instance.Node.DestroyNow();
            var data = GachaData.Instance;
            data.CreateBannerData(new ResponseGet { GachaList = { offers } }, arguments);
            var banners = data.Banners.Select(static banner =>
                $"{banner.GachaId}:{string.Join(',', banner.ApiGachas.Select(static entry => entry.GachaSellId))}");
            return $"{string.Join(' ', banners)} {(data.GachaNotFound ? "not found" : $"at {data.DrawIndex}")}";
        }
    }

    [Fact]
    public async Task A_movie_has_one_player_however_often_it_is_asked_for_and_a_missing_one_has_none()
    {
        const string known = "Assets/AssetBundle/Graphics/Movie/Training/Unset/unset.mp4";
        await using var player = await Session.LoggedIn();
        var movie = Snippet.Read("<Canvas><LoopingMovie/></Canvas>").Instantiate().Below<LoopingMovie>()!;
        movie.Play(known);
        movie.Play(known);
        await player.WaitFor(() => movie.Node.Below<VideoPlayer>() is { IsPlaying: true }, "the movie");
        Assert.Single(movie.Node.AllBelow<VideoPlayer>());
        movie.Play(AssetPath.ToSkillMoviePath(0));
        await player.Frames(2);
        Assert.Empty(movie.Node.AllBelow<VideoPlayer>());

        // One that arrives while another screen lies over it plays when that has gone.
        movie.Node.ActiveSelf = false;
        movie.Play(known);
        // The search has to include inactive nodes, because the movie's own node is switched off
        // here.
        await player.WaitFor(() => movie.Node.Below<VideoPlayer>(inactive: true) is not null, "the movie under another screen");
        movie.Node.ActiveSelf = true;
        await player.WaitFor(() => movie.Node.Below<VideoPlayer>() is { Position: > 0 }, "the movie");
    }

    [Fact]
    public async Task A_picture_that_the_web_lacks_arrives_as_none()
    {
        await using var player = await Session.Connected();
        Assert.Null(await player.WaitFor(TopViewBanner.LoadNewImage($"{Session.Server.Address}files/none.png"), "the answer"));
    }

    [Fact]
    public async Task A_detail_shows_only_while_its_element_is_held_and_a_turned_picture_is_mirrored()
    {
        await using var player = await Session.Offline();
        var page = Snippet.Read("""
            <Canvas>
              <HitArea name="element" size="200" with="CharacterDetailPresenters"><Node name="detailObj" active="false"/></HitArea>
              <RawImage name="card" with="AutoRearImage" rawImage="." isTarget="false" angles="0 100 0"/>
            </Canvas>
            """).Instantiate();
        var detail = page.FindChildByName("detailObj")!;
        // Counted per frame, since the detail is gone again by the time Hold returns and a single
        // look afterwards would miss it.
        var framesShown = 0;
        GameFrames.Every.Subscribe(_ => framesShown += detail.ActiveSelf ? 1 : 0).AddTo(page);
        await player.Hold("element", 0.2);
        await player.Wait(0.5);
        Assert.Equal(0, framesShown);
        await player.Hold("element", 0.5);
        await player.Frames(2);
        Assert.True(framesShown > 0 && !detail.ActiveSelf);
        // At 100 degrees about the vertical axis the card is past 90 and shows its back, so its
        // texture is read with a width of -1.
        Assert.Equal(-1, page.Below<AutoRearImage>()!.Node.Get<RawImage>()!.TextureArea.Width);
    }
}
