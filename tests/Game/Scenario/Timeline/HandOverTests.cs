using Nerith.ADV;
using Nerith.Scenario;
using Nerith.Scenario.Timeline;

namespace Nerith.Game.Tests;

/// <summary>A script enters a timeline scene and gets the screen back.</summary>
public class HandOverTests
{
    const int Tour = 90300;
    const string TourScene = "AssetBundle/Scenario/Scenes/tourHandOver";

    static Presenter Scene => Reader.Timeline!;

    static IEnumerable<string> Backlog => Story.Host.CommonUI.LogManager.Datas.Select(static entry => entry.text);

    [Theory]
    [InlineData("丘", "丘ですね", "川ですね")]
    [InlineData("川", "川ですね", "丘ですね")]
    public async Task Each_answer_has_its_branch_and_the_script_goes_on_as_it_stood(string answer, string heard, string unheard)
    {
        await using var player = await Story.Play(Tour);
        await player.WaitForLine();
        var before = Stage();
        await player.Picture("scenario/timeline/before");
        await player.TapPicture();

        await player.ReadTo("星の多い夜");
        await player.Picture("scenario/timeline/subtitle");
        await player.ReadTo($"{ADVSceneManager.PlayerName}さん、どちらの道");
        await player.Wait(1.1);
        await player.Picture("scenario/timeline/talk");
        Assert.NotEqual(before.Camera, Stage().Camera);
        Assert.NotEqual(before.Light, Stage().Light);
        await player.TapPicture();
        await player.WaitFor(() => player.CanTap("choice1"), "the choice");
        await player.Picture("scenario/timeline/choice");
        Assert.Empty(Legibility.Faults());
        await player.ChooseAnswer(answer);
        Assert.StartsWith(heard, await player.ReadOn());
        await player.ChooseAnswer("うなずく");
        await player.ReadTo("おかえり");
        await player.Picture("scenario/timeline/after");

        Assert.Equal(before, Stage());
        Assert.Equal(7, Backlog.Count());
        Assert.DoesNotContain(Backlog, text => text.Contains(unheard));
        await player.TapPicture();
        await player.WaitForEnd();
    }

    [Fact]
    public async Task A_name_goes_with_its_words()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: true));
        await player.ReadTo("どちらの道");
        var window = Scene.TextEscapementer.Node.Above<EventTalkView>()!;
        Assert.Contains(window.Node.AllBelow<Text>(), static text => text.Value == "リーゼ");
        await player.TapPicture();
        await player.WaitFor(static () => Scene.TextEscapementer.Text == "", "the window to be empty");
        Assert.DoesNotContain(window.Node.AllBelow<Text>(), static text => text.Value == "リーゼ");
    }

    [Fact]
    public async Task Backlog_hiding_and_the_question_to_skip_hold_the_scene_at_any_moment()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: true));
        await player.ReadOn();
        await player.WaitFor(static () => Reader.Timeline?.Director.Time > 0.3, "the scene to run");
        await Interrupt("running");
        await player.ReadTo("どちらの道");
        await Interrupt("line");
        await player.TapPicture();
        await player.WaitFor(() => player.CanTap("choice1"), "the choice");
        await Interrupt("choice");
        await player.ChooseAnswer("川");
        Assert.StartsWith("川ですね", await player.ReadOn());

        async Task Interrupt(string moment)
        {
            var ways = new (string Button, Func<Task> Leave)[]
            {
                ("btnLog", player.Back), ("btnHide", player.TapPicture), ("btnSkip", player.Back),
            };
            foreach (var (button, leave) in ways)
            {
                if (moment == "running")
                    Scene.Director.Time = 0;
                // As in a script, the back key only opens and closes the menu until something else is open.
                await player.Back();
                await player.TapInMenu(button);
                var held = (Scene.Director.Time, Scene.CurrentState, Scene.TextEscapementer.Text);
                await player.Wait(1);
                Assert.True(Scene.IsScenarioPaused);
                Assert.False(player.CanTap("choice0") || player.CanTap("menuToggle"));
                Assert.Equal(held, (Scene.Director.Time, Scene.CurrentState, Scene.TextEscapementer.Text));
                if (moment == "choice")
                    await player.Picture($"scenario/timeline/choice-{button}");
                await leave();
                await player.WaitFor(() => player.CanTap("menuToggle"), "the windows to come back");
                Assert.Equal(held.CurrentState, Scene.CurrentState);
                Assert.Equal("前", Scene.LogManager.Datas[0].text);
            }
        }
    }

    [Theory]
    [InlineData("btnAuto", ReadingPace.Auto, 1)]
    [InlineData("btnFast", ReadingPace.Tap, 3)]    // fast reading ends with its story
    public async Task A_pace_goes_into_the_scene_and_comes_out_of_it_but_never_chooses(string button, ReadingPace pace, float speed)
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: true));
        await player.TapInMenu(button);
        await player.WaitFor(() => player.CanTap("choice1"), "the choice, without a tap");
        await player.Wait(3);
        Assert.Equal((Presenter.State.Choice, speed), (Scene.CurrentState, Time.Scale));
        await player.Picture($"scenario/timeline/{button}");

        await player.TapInMenu(button);
        await player.ChooseAnswer("丘");
        await player.WaitForLine();
        await player.Wait(6);
        Assert.Equal((Presenter.State.Pause, 1), (Scene.CurrentState, Time.Scale));

        await player.TapInMenu(button);
        await player.ChooseAnswer("うなずく");
        await player.WaitForEnd();
        // Fast ends with its story.
        Assert.Equal(pace is ReadingPace.Fast ? ReadingPace.Tap : pace, ScenarioDeviceSettings.Pace);
    }

    [Theory]
    [InlineData(true, "どちらの道")]
    [InlineData(true, null)]
    [InlineData(false, null)]
    public async Task Skipping_leaves_the_scene_or_the_whole_story(bool skipsBack, string? atLine)
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack));
        await player.WaitForLine();
        var before = Stage();
        await player.ReadTo("どちらの道");
        if (atLine is null)
        {
            await player.TapPicture();
            await player.WaitFor(() => player.CanTap("choice1"), "the choice");
        }
        await player.SkipScenario();
        if (skipsBack)
        {
            await player.ReadTo("後");
            Assert.Contains(Story.Host.CommonUI.LogManager.Datas, static entry =>
                entry is { chara: "1", tag: FacialDefine.eFacialTags.Smile } && entry.text == $"いい夜ですね、{ADVSceneManager.PlayerName}さん。");
            await player.TapPicture();
        }
        await player.WaitForEnd();
        Assert.Equal(before.Scenes, Stage().Scenes);
    }

    [Fact]
    public async Task Time_that_a_script_holds_runs_in_the_scene_and_is_held_again_after_it()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: true));
        await player.WaitForLine();
        Story.Host.FlashVariable.CommandTimeScale = 0;
        await player.TapPicture();
        await player.ReadTo("どちらの道");
        await player.SkipScenario();
        await player.WaitFor(static () => Reader.Line == "後", "the script");
        await player.Frames(30);
        Assert.Equal(0, Time.Scale);
        Assert.True(player.CanTap("menuToggle"));
    }

    [Fact]
    public async Task A_scene_has_music_after_a_loading_screen_keeps_to_no_voices_and_leaves_fade_and_pace_alone()
    {
        await using var player = await Story.Play($"""
            SET_PARAM |FLASH|$enable_voice$|False
            LOADING |0|Tips
            FO |ALL|1||false
            LOADING_HIDE ||Tips
            WAIT |240
            SCENE |{TourScene}|TRUE
            END |SCENE
            WAIT |6000
            """);
        await player.TapInMenu("btnAuto");
        await player.TapInMenu("btnHide");
        await player.ChooseAnswer("丘");
        await player.WaitForLine();
        Assert.DoesNotContain(Scene.LogManager.Datas, static line => line.mSoundData is not null);
        var music = SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0043_fm_date_sp01)!;
        await player.WaitFor(() => music.Status == SoundStatus.Play, "the music");

        await player.TapInMenu("btnSkip");
        await player.Read("いいえ");
        await player.Tap("btnOk");
        await player.WaitFor(static () => !Story.Host.IsInTimeline, "the script");
        Assert.Equal((ReadingPace.Auto, 1), (ScenarioDeviceSettings.Pace, Story.Host.CommonUI.FadeAll.Opacity));
    }

    [Fact]
    public async Task An_error_on_the_way_into_a_scene_leaves_no_cover_over_the_title()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: false));
        await player.ReadOn();
        await player.WaitFor(static () => Reader.Timeline is not null, "the scene");
        LevelManager.Instance.ResetToFirstScene();
        await player.WaitForScene(nameof(LevelManager.SceneType.Title));
        await player.WaitFor(static () => Fade.Instance.Node.Below<CanvasGroup>() is { Alpha: 0, BlocksTouches: false }, "the title");
    }

    [Fact]
    public async Task A_scene_that_is_missing_or_cannot_play_is_left_out()
    {
        await using var player = await Story.Play("NOP");
        foreach (var (scene, fault) in new[] { ("nowhere", "no timeline scene"), ("AssetBundle/Graphics/Scenes/Bmap_00_B", "lacks") })
        {
            await player.WaitForEnd();
            Story.Begin(Around(scene, skipsBack: false));
            await player.WaitForLine();
            var before = Stage();
            await player.ReadTo("後");
            Assert.Contains(fault, Assert.Single(Logged.TakeErrors()));
            Assert.Equal(before, Stage());
            await player.WaitFor(() => player.CanTap("menuToggle"), "the menu");
            await player.TapPicture();
        }
    }

    [Fact]
    public async Task A_scene_plays_through_without_its_stage_its_labels_and_its_end()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: false));
        Scenes.Loaded += (_, _) => Break(Reader.Timeline?.Director.Asset);
        await player.ReadOn();
        var lines = await player.ReadToEnd();

        Assert.Equal(6, lines.Count);

        static void Break(DirectorAsset? timeline)
        {
            if (timeline?.Find("Label") is not { } labels)
                return;
            timeline.Remove(labels);
            SetStage("nowhere");
        }
    }

    [Fact]
    public async Task A_scene_that_fails_to_begin_gives_the_screen_back()
    {
        await using var player = await Story.Play(Around(TourScene, skipsBack: false));
        Scenes.Loaded += static (_, _) => Reader.Timeline?.Director.Asset = null;
        await player.ReadTo("後");
        Assert.NotEmpty(Logged.TakeErrors());
    }

    [Fact]
    public async Task A_scene_on_the_very_stage_of_its_script_leaves_that_one_alone()
    {
        await using var player = await Story.Play($"""
            SCENARIO | START | | 3D
            STAGE name=1 | main | 0,0,0
            FI | ALL | 0
            MOVE_CAMERA_A | | 0 | 0,1.4,3 | 3,180,0
            STAY name=3 position=0,0,0
            {Around(TourScene, skipsBack: true)}
            """);
        await player.WaitForLine();
        var before = Stage();
        Scenes.Loaded += (_, _) => SetStage(before.Active.Name);
        using var strip = new PictureGrid(24, columns: 6, width: 334, height: 188);
        await player.TapPicture();
        await Film();
        await player.ReadTo("いい夜");
        await player.SkipScenario();
        await Film();
        strip.Save("scenario/timeline/in-and-out");
        Assert.Equal("後", await player.WaitForLine());
        Assert.Equal(before, Stage());

        async Task Film()
        {
            for (var i = 0; i < 12; i++)
            {
                using var look = await player.Look();
                strip.Add(look);
                await player.Frames(1);
            }
        }
    }

    static void SetStage(string name) =>
        (Reader.Timeline?.Director.Asset!.Find("Additive Scene Track")!.Clips[0] as AdditiveSceneClip)?.SceneName = name;

    static string Around(string scene, bool skipsBack) => $"""
        TALK name=3 | | | | 前
        SCENE | {scene} | {(skipsBack ? "TRUE" : "FALSE")}
        WAIT | soon
        WAIT | 60
        WAIT | 60
        TALK name=1 | | Smile | | いい夜ですね、$主人公$さん。
        FO | ALL | 30
        END | SCENE
        TALK name=3 | | | | 後
        """;

    static (Camera? Camera, Atmosphere? Light, float Speed, Scene Active, string Scenes) Stage() =>
        (Camera.Main, Atmosphere.Current, Time.Scale, Scenes.Active, string.Join(' ', Scenes.List.Select(static scene => scene.Name)));
}
