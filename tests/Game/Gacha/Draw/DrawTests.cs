using System.Numerics;
using Nerith.Api.Gacha;
using Nerith.Gacha;
using static Nerith.Game.Tests.Gacha.Audience;

namespace Nerith.Game.Tests.Gacha;

public sealed class DrawTests
{
    [Fact]
    public async Task Skipping_stops_only_at_the_rarest_who_can_be_skipped_too()
    {
        await using var player = await Session.LoggedIn();
        var audience = new Audience(player,
            Draw(Prize(1), Prize(2, isNew: true), Prize(41), Prize(49), Prize(1001, isCard: true), Prize(50, isNew: true),
                Prize(3, isNew: true)));
        await audience.Until(0.5);

        await audience.Leave(() => player.Tap("skipButton"));
        Assert.False(audience.View.BackgroundWhite.Find("lastPicture")!.ActiveSelf);
        // That press was still meant for the prizes before.
        await player.Tap("skipButton");
        await player.Wait(0.3);
        Assert.InRange(audience.Time, 0, 1);
        await player.Wait(audience.Duration + 1);
        Assert.Contains("黎明の剣姫", player.Texts());
        Assert.DoesNotContain("NEW", player.Texts());
        Assert.Equal("night", Atmosphere.Current!.Mood);

        await audience.Leave(audience.Tap);
        await audience.Until(1.1);
        await audience.Leave(() => player.Tap("skipButton"));
        Assert.True(audience.IsOver);
        Assert.Empty(Scenes.List);
    }

    [Fact]
    public async Task A_tap_always_moves_on_but_never_past_a_name()
    {
        await using var player = await Session.LoggedIn();
        var audience = new Audience(player, Draw(Prize(1010, isCard: true), Prize(42), Prize(50, rolls: 99)));
        var volume = Scenes.FindNode("LumoPostProcessVolume")!.Get<Volume>()!;
        await audience.Hurry();

        Assert.Equal(0, volume.Weight);
        await audience.Leave(TapTwice);
        Assert.Equal(1, volume.Weight);
        Assert.Equal("noon", Atmosphere.Current!.Mood);
        await TapTwice();
        await player.Wait(0.4);
        Assert.Contains("花摘みの聖歌", player.Texts());
        await audience.Leave(static () => Task.CompletedTask);

        // The rarest prize: first the heroine's line, then her name, and there it waits whatever was tapped before.
        await audience.Until(1.1);
        await audience.Tap();
        await player.Wait(0.6);
        Assert.Equal([MasterData.GetMGachaVoiceMessage(50)!.Message, "SKIP"], player.Texts());
        await player.Wait(0.5);
        await TapTwice();
        await player.Wait(3);
        Assert.Contains("星映す水鏡", player.Texts());

        async Task TapTwice()
        {
            await audience.Tap();
            await player.Frames(2);
            await audience.Tap();
        }
    }

    [Fact]
    public async Task A_prize_without_a_piece_is_passed_over()
    {
        await using var player = await Session.LoggedIn();
        var audience = new Audience(player, Draw(Prize(1234), Prize(3)));

        await audience.Hurry();

        await player.Read("琥珀の狩人");
        await audience.Until(audience.Duration);
        await audience.Leave(audience.Tap);
        Assert.True(audience.IsOver);
    }

    [Fact]
    public async Task A_prize_that_is_read_ahead_leaves_the_present_one_whole_and_is_loaded_once()
    {
        await using var player = await Session.LoggedIn();
        var loads = new List<string>();
        ResourceLoader.OnStart += loads.Add;
        using var listening = R3.Disposable.Create(() => ResourceLoader.OnStart -= loads.Add);
        var audience = new Audience(player, Draw(Prize(2), Prize(3)), readsAhead: true);
        await audience.Hurry();
        var touch = audience.Production.Run(audience.Production.WaitTouch());

        await audience.Until(audience.Duration);
        Assert.Contains("湖上の調べ", player.Texts());
        Assert.Contains(loads, IsNext);
        Assert.False(touch.IsDone);

        await audience.Leave(audience.Tap);
        await player.Read("琥珀の狩人");
        Assert.Single(loads, IsNext);
        Assert.True(touch.IsDone);

        static bool IsNext(string path) => path.Contains(DrawNames.Pieces.Character(3));
    }

    [Theory]
    [InlineData(QualityLevels.MEDIUM, false)]
    [InlineData(QualityLevels.HIGH, true)]
    public async Task A_reveal_has_depth_of_field_only_where_the_quality_affords_it(QualityLevels level, bool isOn)
    {
        await using var player = await Session.LoggedIn();
        GameQualitySettings.Instance.SetQuality(level);
        var audience = new Audience(player, Draw(Prize(41)));
        await audience.Hurry();

        await audience.Until(audience.Duration - 0.3);

        Assert.Equal(isOn, Scenes.FindNode("volume_effect")!.Get<Volume>()!.Profile!.Get<DepthOfField>()!.IsOn);
    }

    [Fact]
    public async Task Only_known_cards_and_characters_are_presented_and_featured_by_their_kind()
    {
        await using var player = await Session.LoggedIn();
        var featured = MasterData.GetMGachaFeaturedAll().First(static row => row.Type == (int)GachaItemType.Character);
        var answer = new ResponseDraw();
        (eRewardTypes, int, int)[] prizes =
        [
            (eRewardTypes.Item, 1, 0), (eRewardTypes.Character, featured.PickupTargetId, 0),
            (eRewardTypes.Card, 99999, 1), (eRewardTypes.Card, 1009, 1)
        ];
        foreach (var (type, id, isNew) in prizes)
            answer.ResultList.Add(new Api.DataResult.Result
            {
                DisplayList =
                {
                    new Api.DataResult.DisplayData { ResultData = new() { RewardType = (int)type, RewardId = id },
                        IsNew = isNew }
                }
            });

        var draw = GachaProduction.CreateCardDatas(answer, featured.GachaId, static () => 0);

        Assert.Equal([(featured.PickupTargetId, true, false), (1009, false, true)],
            draw.Units.Select(static unit => (unit.Id, unit.IsPickUp, unit.NewCard)));
    }

    [Fact]
    public async Task The_stage_makes_the_last_figure_that_was_asked_for_and_none_after_it_was_cleared()
    {
        await using var player = await Session.LoggedIn();
        var (stage, place, made) = (Gacha3DManager.Instance, new Scenode("place"), new List<int>());
        stage.Init(place.Transform, place.Transform, new Scenode("camera").Add<Camera>());

        await Ask(1, 2, 3);
        Assert.Equal(Vector3.Zero, place.Transform.LocalScale);
        Assert.NotNull(stage.Character.Animator!.BodyClip);
        await Ask(3);
        await Ask(4, 4);
        var cancelled = Ask(5);
        stage.DestroyCharacter();
        await cancelled;
        await player.Frames(2);

        Assert.Equal([3, 4], made);
        Assert.Empty(place.Children);

        Task Ask(params int[] armors)
        {
            foreach (var armor in armors)
                stage.CreateCharacter(new()
                {
                    ArmorId = armor, IsUseSimpleAnimatorController = true, Ended = () => made.Add(armor)
                });
            return player.WaitFor(() => !stage.Character.IsLoading, "the figure");
        }
    }

    [Fact]
    public async Task Markers_tell_their_piece_how_far_it_is_and_hold_it_until_the_screen_is_touched()
    {
        await using var player = await Session.Offline();
        var scene = Snippet.Read("""
            <Canvas with="ProductionSceneManager">
              <HitArea name="fullScreen" with="ButtonEx" isSePlay="false" fill="0"/>
              <Node name="piece" with="Director GachaProductionObject GachaTagMarkerReceiver NewCostumeMarkerReceiver WaitTouchMarkerReceiver"
                    director="."/>
            </Canvas>
            """).Instantiate();
        var piece = scene.Below<GachaProductionObject>()!;
        await player.Frames(2);

        TrackMarker[] markers =
            [new GachaTagMarker { GachaTag = GachaProductionObject.STATE_TIMELINE.StillEnd }, new NewCostumeMarker(),
                new WaitTouchMarker()];
        foreach (var marker in markers)
            foreach (var receiver in piece.Node.AllBelow<GachaMarkerReceiver>().Cast<IMarkerReceiver>())
                receiver.OnMarker(marker);

        Assert.Equal((GachaProductionObject.STATE_TIMELINE.StillEnd, true), (piece.State, piece.ShowsNewCostume));
        Assert.Equal(0, piece.Director.Speed);
        await player.Tap("fullScreen");
        Assert.Equal(1, piece.Director.Speed);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.25, 0.5)]
    [InlineData(1, 1)]
    [InlineData(1.75, 0.5)]
    [InlineData(3.5, 1)]   // a clip without fades, which had no say before its time
    public async Task A_line_fades_between_nothing_and_all(double time, float alpha)
    {
        await using var player = await Session.Offline();
        var sheet = Snippet.Read("""
            <Canvas with="Director">
              <asset>
                <TypesettingTrack on="line">
                  <TypesettingClip duration="2"><fadeIn frame="15"/><fadeOut frame="15"/></TypesettingClip>
                  <TypesettingClip start="3"/>
                </TypesettingTrack>
              </asset>
              <Node name="line" size="100"><Text>あ</Text></Node>
            </Canvas>
            """).Instantiate();

        sheet.Get<Director>()!.Time = time;
        sheet.Get<Director>()!.Evaluate();

        Assert.Equal(alpha, sheet.Below<Text>()!.Alpha, 3);
    }
}
